#include "battle/combat/stats/BattleStatsCalculator.h"

#include "core/ids/fighters.h"
#include "core/math/FloatCompare.h"
#include "core/text/Format.h"

template <BattleStat... Stats>
static bool IsStatAmong(BattleStat stat)
{
    return ((stat == Stats) || ...);
}

bool BattleStatsCalculator::IsIntStat(BattleStat stat)
{
    using enum BattleStat;
    return IsStatAmong<TotalPower, Attack, AttackV, Defence, DefenceV, GuardPenV, GuardDefV>(stat);
}

bool BattleStatsCalculator::IsInt64Stat(BattleStat stat)
{
    using enum BattleStat;
    return IsStatAmong<MaxHP, MaxHPV>(stat);
}

bool BattleStatsCalculator::IsFloatStat(BattleStat stat)
{
    using enum BattleStat;
    return IsStatAmong<MaxHPR, AttackR, DefenceR, CriRate, CriRateV, CriRateR, CriDmgRate, CriDmgRateV, CriDmgRateR,
                       AttackBalance, AttackBalanceMax, MoveR>(stat);
}

Fixed64 IBattleStatsData::Item(BattleStat stat) const
{
    return BattleStatsCalculator::Get(this, stat, GetStatType::Both);
}

// Each layer is rounded by itself.
static Fixed64 SumStatLayers(const IBattleStatsData& data, BattleStat stat, GetStatType type)
{
    Fixed64 sum;
    if (type == GetStatType::Both || type == GetStatType::Base)
        sum += BattleStatsCalculator::Ceil(data.GetBase(stat), stat);
    if (type == GetStatType::Both || type == GetStatType::Append)
        sum += BattleStatsCalculator::Ceil(data.GetAppend(stat), stat);
    return sum;
}

// The detour through a float loses digits, and both clients of a duel must lose the same ones.
static Fixed64 NotBelowZero(Fixed64 value)
{
    return std::max(static_cast<float>(value), 0.0f);
}

Fixed64 BattleStatsCalculator::Get(const IBattleStatsData* data, BattleStat stat, GetStatType type)
{
    using enum BattleStat;
    if (!data)
        return Fixed64::Zero;
    switch (stat) {
    case TotalPower: return Fixed64::Zero;
    case MaxHP: return NotBelowZero(CalculateStatValue(data, MaxHPV, MaxHPR, type));
    case Attack: {
        const Fixed64 attack = CalculateStatValue(data, AttackV, AttackR, type);
        return attack <= Fixed64::Zero ? Fixed64::Zero : Fixed64::Round(attack);
    }
    case Defence: return NotBelowZero(CalculateStatValue(data, DefenceV, DefenceR, type));
    case CriRate: return CalculateStatValue(data, CriRateV, CriRateR, type);
    case CriDmgRate: return CalculateStatValue(data, CriDmgRateV, CriDmgRateR, type);
    case Move: return CalculateStatValue(data, MoveV, MoveR, type);
    case SkillCooltimeDecrease: return CalculateStatValue(data, SkillCooltimeDecreaseV, SkillCooltimeDecreaseR, type);
    default: return SumStatLayers(*data, stat, type);
    }
}

Fixed64 BattleStatsCalculator::CalculateStatValue(const IBattleStatsData* data, BattleStat flat, BattleStat ratio,
                                                  GetStatType type)
{
    return Get(data, flat, type) * (Fixed64::One + Get(data, ratio, type));
}

Fixed64 BattleStatsCalculator::Ceil(Fixed64 value, BattleStat stat)
{
    if (IsIntStat(stat) || IsInt64Stat(stat))
        return Fixed64::Ceiling(value);
    if (IsFloatStat(stat))
        return Fixed64::Ceiling(value * 10000.0f) * 0.0001f;
    return value;
}

void BattleStatsCalculator::AddValue(IBattleStatsData& data, BattleStat stat, Fixed64 value)
{
    data.SetAppend(stat, data.GetAppend(stat) + value);
}

float BattleStatsCalculator::GetFloat(const IBattleStatsData* data, BattleStat stat, GetStatType type)
{
    const Fixed64 value = Get(data, stat, type);
    if (IsFloatStat(stat))
        return static_cast<float>(Fixed64::Round(value * 100.0f / 0.1f) * 0.1f);
    return static_cast<float>(Ceil(value, stat));
}

// --- Nothing calls these yet ---

std::string BattleStatsCalculator::GetString(const IBattleStatsData* data, BattleStat stat, GetStatType type)
{
    return ValueToString(stat, static_cast<float>(Get(data, stat, type)));
}

std::string BattleStatsCalculator::ValueToString(BattleStat stat, float value)
{
    if (IsIntStat(stat))
        return std::to_string(ToInt32(std::ceil(value)));
    if (IsInt64Stat(stat))
        return std::to_string(ToInt64(std::ceil(value)));
    if (IsFloatStat(stat))
        return core::FormatForPlayer("{0:F1}%", std::ceil(value * 1000) / 1000 * 100);
    return core::FormatForPlayer("{0}", value);
}
