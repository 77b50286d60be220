#include "data/model/mastery/FighterMasteryStatData.h"

#include "core/ids/fighters.h"
#include "core/text/Global.h"
#include "core/text/StringFormatter.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/tables/fighters/MasteryCostTable.h"
#include "data/tables/fighters/MasteryRateTable.h"
#include "data/tables/fighters/MasteryStatGroupProto.h"
#include "data/tables/fighters/MasteryStatInfoGroupTable.h"
#include "data/tables/fighters/SkillTable.h"

#include <algorithm>

static constexpr std::string_view MaxLevelTag = "System.Mastery_StatLevelMax.Name";

// Each active skill slot with the stat that raises its damage.
static constexpr std::pair<SkillSlotType, FighterMasteryStatSlotType> SkillDamageStats[] = {
    {SkillSlotType::ActiveSkill_1, FighterMasteryStatSlotType::Damage_Skill01},
    {SkillSlotType::ActiveSkill_2, FighterMasteryStatSlotType::Damage_Skill02},
    {SkillSlotType::ActiveSkill_3, FighterMasteryStatSlotType::Damage_Skill03},
};

FighterMasteryStatData::FighterMasteryStatData(::CharacterData::Character* characterData,
                                               const MasteryStatGroupProto* table, int32_t level)
    : CharacterData(characterData), Table(table), m_controlMaxLevel(table->statLevelMax)
{
    UpdateData(level);
    if (const SkillSlotType slot = GetSkillSlotType(StatType()); slot != SkillSlotType::None)
        SkillTable = TableData::SkillTable::Find(characterData->GetSkillIndex(slot));
}

void FighterMasteryStatData::UpdateData(int32_t level)
{
    using TableData::MasteryStatInfoGroupTable;
    Level = std::max(Table->statLevelMin, level);
    InfoTable = MasteryStatInfoGroupTable::FindGroup(Table->statInfoGroup, Level);
    NextInfoTable = Level < INT32_MAX ? MasteryStatInfoGroupTable::FindGroup(Table->statInfoGroup, Level + 1) : nullptr;
    CostTable = TableData::MasteryCostTable::FindGroup(Table->masteryCostGroup, Level);
    RateTable = TableData::MasteryRateTable::FindGroup(Table->masteryRateGroup, Level);
    IsMaxLevel = Level >= Table->statLevelMax || !NextInfoTable;
}

std::vector<FighterMasteryEnchantData> FighterMasteryStatData::EnchantdataList() const
{
    if (!CostTable)
        return {};
    const MasteryCostProto& cost = *CostTable;
    const int32_t fighter = CharacterData->CharacterCardIndex();
    return {
        {cost.normalMaterial01Type, cost.normalMaterial01Index, cost.normalMaterial01Count, fighter, 1},
        {cost.normalMaterial02Type, cost.normalMaterial02Index, cost.normalMaterial02Count, fighter, 2},
        {cost.normalMaterial03Type, cost.normalMaterial03Index, cost.normalMaterial03Count, fighter, 3},
    };
}

FighterMasteryStatSlotType FighterMasteryStatData::StatType() const
{
    return Table->statMainType;
}

FighterMasteryStatApplyType FighterMasteryStatData::StatApplyType() const
{
    return static_cast<FighterMasteryStatApplyType>(Table->statType);
}

BattleStat FighterMasteryStatData::BattleStatType() const
{
    const bool isFlat = StatApplyType() == FighterMasteryStatApplyType::Addition;
    switch (StatType()) {
    case FighterMasteryStatSlotType::Attack: return isFlat ? BattleStat::AttackV : BattleStat::AttackR;
    case FighterMasteryStatSlotType::Hp: return isFlat ? BattleStat::MaxHPV : BattleStat::MaxHPR;
    case FighterMasteryStatSlotType::Defense: return isFlat ? BattleStat::DefenceV : BattleStat::DefenceR;
    default: return BattleStat::None;
    }
}

Fixed64 FighterMasteryStatData::StatValue() const
{
    const bool isPercentage = IsDamageStat(StatType()) || StatApplyType() == FighterMasteryStatApplyType::Multiply;
    return isPercentage ? DisplayStatValue() * 0.01f : DisplayStatValue();
}

Fixed64 FighterMasteryStatData::DisplayStatValue() const
{
    return InfoTable ? InfoTable->StatValue() : Fixed64::Zero;
}

int32_t FighterMasteryStatData::MaxLevelTable() const
{
    return Table->statLevelMax;
}

int32_t FighterMasteryStatData::MaxLevel() const
{
    return std::min(m_controlMaxLevel, MaxLevelTable());
}

int32_t FighterMasteryStatData::LowestLinkedLevel() const
{
    int32_t lowest = INT32_MAX;
    for (const auto& link : LinkDataList)
        if (const auto linked = link.lock())
            lowest = std::min(lowest, linked->Level);
    return lowest;
}

bool FighterMasteryStatData::IsLockEnchant() const
{
    return IsMaxLevel || Level >= LowestLinkedLevel();
}

void FighterMasteryStatData::UpdateLinkMaxLevel()
{
    m_controlMaxLevel = std::min(MaxLevelTable(), LowestLinkedLevel());
}

SkillSlotType FighterMasteryStatData::GetSkillSlotType(FighterMasteryStatSlotType type)
{
    for (const auto& [slot, stat] : SkillDamageStats)
        if (stat == type)
            return slot;
    return SkillSlotType::None;
}

FighterMasteryStatSlotType FighterMasteryStatData::GetStatSlotType(SkillSlotType type)
{
    for (const auto& [slot, stat] : SkillDamageStats)
        if (slot == type)
            return stat;
    return FighterMasteryStatSlotType::None;
}

bool FighterMasteryStatData::IsDamageStat(FighterMasteryStatSlotType type)
{
    return type == FighterMasteryStatSlotType::Damage_Combo || GetSkillSlotType(type) != SkillSlotType::None;
}

std::string FighterMasteryStatData::StatName() const
{
    return FormatTag(Table->statNameString);
}

std::string FighterMasteryStatData::StatString() const
{
    return ValueString(InfoTable);
}

std::string FighterMasteryStatData::NextStatString() const
{
    return ValueString(NextInfoTable);
}

std::string FighterMasteryStatData::ValueString(const MasteryStatInfoGroupProto* info) const
{
    if (!info && IsMaxLevel)
        return FormatTag(MaxLevelTag);
    float value = 0;
    if (info)
        Ombrine::Global::TryParseFloat(info->statInfoCount, value);
    if (IsDamageStat(StatType()) || StatApplyType() == FighterMasteryStatApplyType::Multiply)
        return core::FormatForPlayer("+{0}%", value);
    return StatApplyType() == FighterMasteryStatApplyType::Addition ? core::FormatForPlayer("+{0}", value) : "";
}

std::string FighterMasteryStatData::NextLevelString() const
{
    return IsMaxLevel ? FormatTag(MaxLevelTag) : std::to_string(NextInfoTable->statInfoLevel);
}

std::string FighterMasteryStatData::SuccessRateString() const
{
    if (IsMaxLevel)
        return "-%";
    return RateTable ? core::FormatForPlayer("{0}%", RateTable->SuccessRate()) : "%";
}

std::string FighterMasteryStatData::LevelString() const
{
    // The limit is 0 until the linked stat has been raised.
    const bool hasLimit = Table->IsControlStatType() && MaxLevel() > 0;
    return hasLimit ? core::FormatForPlayer("{0}/{1}", Level, MaxLevel()) : std::to_string(Level);
}

std::string FighterMasteryStatData::SkillThumbnail() const
{
    return SkillTable ? SkillTable->iconPath : "";
}
