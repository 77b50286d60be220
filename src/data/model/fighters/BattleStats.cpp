#include "data/model/fighters/BattleStats.h"

#include "battle/combat/stats/BattleStatsCalculator.h"
#include "core/text/Format.h"

void BattleStats::Merge(IBattleStatsData& destination) const
{
    for (size_t slot = 0; slot < m_appendStats.size(); ++slot)
        BattleStatsCalculator::AddValue(destination, static_cast<BattleStat>(slot), m_appendStats[slot]);
}

float BattleStats::GetFloat(BattleStat stat, GetStatType type) const
{
    return BattleStatsCalculator::GetFloat(this, stat, type);
}

std::string BattleStats::GetString(BattleStat stat, GetStatType type) const
{
    const Fixed64 value = BattleStatsCalculator::Get(this, stat, type);
    if (BattleStatsCalculator::IsFloatStat(stat))
        return core::FormatForPlayer("{0:f02}%", (static_cast<core::Decimal>(value) * 100).Round(2));
    return core::FormatForPlayer("{0}", BattleStatsCalculator::Ceil(value, stat));
}
