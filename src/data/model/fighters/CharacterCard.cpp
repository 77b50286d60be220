#include "data/model/fighters/CharacterCard.h"

#include "core/ids/core.h"
#include "core/ids/fighters.h"
#include "core/math/FloatCompare.h"
#include "data/model/mastery/FighterMasteryData.h"
#include "data/tables/fighters/CharacterGradeTable.h"
#include "data/tables/fighters/CharacterGrowthTable.h"
#include "data/tables/fighters/CharacterRevisionTable.h"
#include "data/tables/fighters/CharacterSkillSetTable.h"
#include "data/tables/fighters/CharacterTable.h"
#include "data/tables/system/ConfigTable.h"

namespace CharacterData {
namespace {
constexpr BattleStat GrowthStats[] = {
    BattleStat::AttackV,  BattleStat::AttackBalance, BattleStat::AttackBalanceMax,
    BattleStat::CriRateV, BattleStat::CriDmgRateV,   BattleStat::DefenceV,
    BattleStat::MaxHPV,   BattleStat::GuardPenV,     BattleStat::GuardDefV,
};

SkillIndexArray SkillIndexesIn(const CharacterSkillSetProto* skillSet)
{
    SkillIndexArray indexes{};
    if (skillSet)
        for (size_t i = 0; i < indexes.size(); ++i)
            indexes[i] = skillSet->GetSkillIndex(static_cast<SkillSlotType>(i + 1));
    return indexes;
}
} // namespace

Character::Character(int32_t characterIndex, int32_t revision)
{
    Initialize(TableData::CharacterTable::Find(characterIndex), revision);
}

Character::Character(const CharacterProto* tableData)
{
    Initialize(tableData, LatestRevision);
}

void Character::Initialize(const CharacterProto* row, int32_t revision)
{
    if (!row)
        return;
    CharacterTableData = row;
    AssignGrowthTable(revision);
    m_characterGradeData = TableData::CharacterGradeTable::Find(row->characterGradeIndex);
    CharacterType = row->FighterType();
    MasteryData = std::make_shared<FighterMasteryData>(this);
    FatigueData = std::make_shared<::FatigueData>(TableData::ConfigTable::FighterFatigueMax(),
                                                  TableData::ConfigTable::FighterExtraFatigueMax());
    InitializeStat();
}

bool Character::AssignGrowthTable(int32_t revision)
{
    const CharacterRevisionProto* row = TableData::CharacterRevisionTable::GetData(CharacterCardIndex(), revision);
    m_characterGrowthData =
        row ? TableData::CharacterGrowthTable::GetCharacterGrowth(row->characterGrowthGroup, Level()) : nullptr;
    return m_characterGrowthData != nullptr;
}

void Character::InitializeStat()
{
    Stats.Clear();
    IsLock = false;
    if (!CharacterTableData)
        return;
    if (m_characterGrowthData)
        for (const BattleStat stat : GrowthStats)
            Stats.SetBase(stat, m_characterGrowthData->CalculateBaseStats(stat));
    Stats.SetBase(BattleStat::MoveV, CharacterTableData->move);
    Stats.SetBase(BattleStat::SkillCooltimeDecreaseV, Fixed64::One);
}

int32_t Character::CharacterCardIndex() const
{
    return CharacterTableData ? CharacterTableData->index() : 0;
}

std::string Character::CharacterCardIndexString() const
{
    return CharacterTableData ? CharacterTableData->characterIndexString : "";
}

std::string Character::Name() const
{
    return CharacterTableData ? CharacterTableData->name() : "";
}

std::string Character::ShortName() const
{
    return CharacterTableData ? CharacterTableData->shortName() : "";
}

std::string Character::ThumbnailBig() const
{
    return CharacterTableData ? CharacterTableData->ThumbnailBig() : "";
}

std::string Character::ThumbnailMiddle() const
{
    return CharacterTableData ? CharacterTableData->ThumbnailMiddle() : "";
}

CharacterSize Character::CharacterSizeType() const
{
    return CharacterTableData ? CharacterTableData->characterSize : CharacterSize::None;
}

int32_t Character::YearIndex() const
{
    return CharacterTableData ? CharacterTableData->yearIndex : 0;
}

int32_t Character::LookPreset() const
{
    return CharacterTableData ? CharacterTableData->characterLookPreset : 0;
}

int32_t Character::CharacterEventGroupIndex() const
{
    return CharacterTableData ? CharacterTableData->characterEventGroupIndex : 0;
}

// Despite their names, the three "enable" columns switch their feature off.
bool Character::EnableReaction() const
{
    return CharacterTableData && CharacterTableData->characterEnableReaction < 1;
}

bool Character::EnablePush() const
{
    return CharacterTableData && CharacterTableData->characterEnablePush < 1;
}

bool Character::EnableKnockBackDead() const
{
    return CharacterTableData && CharacterTableData->enableKnockBackDead < 1;
}

float Character::RunSpeed() const
{
    return CharacterTableData ? CharacterTableData->move : 0;
}

int32_t Character::Grade() const
{
    return m_characterGradeData ? m_characterGradeData->grade : 0;
}

bool Character::CheckAttribute(std::string_view attribute) const
{
    return CharacterTableData && std::ranges::count(CharacterTableData->attributes(), attribute) > 0;
}

const CharacterSkillSetProto* Character::SkillSet() const
{
    if (!m_skillSet && CharacterTableData)
        m_skillSet = TableData::CharacterSkillSetTable::Find(CharacterTableData->characterSkillSetIndex);
    return m_skillSet;
}

SkillIndexArray Character::SkillIndexes() const
{
    if (!m_skillIndexes && SkillSet())
        m_skillIndexes = SkillIndexesIn(SkillSet());
    return m_skillIndexes.value_or(SkillIndexArray{});
}

int32_t Character::GetSkillIndex(SkillSlotType slotType) const
{
    const SkillIndexArray indexes = SkillIndexes();
    const int32_t slot = static_cast<int32_t>(slotType);
    return slot >= 1 && slot <= std::ssize(indexes) ? indexes[slot - 1] : 0;
}

SkillIndexArray SkillIndexesOf(int32_t characterIndex)
{
    const CharacterProto* row = TableData::CharacterTable::Find(characterIndex);
    return SkillIndexesIn(row ? TableData::CharacterSkillSetTable::Find(row->characterSkillSetIndex) : nullptr);
}

int32_t FindSlotOf(const CardList& cards, int32_t characterIndex)
{
    const auto found = std::ranges::find_if(
        cards, [&](const CardPtr& card) { return card && card->CharacterCardIndex() == characterIndex; });
    return found == cards.end() ? -1 : static_cast<int32_t>(found - cards.begin());
}

void WearSecondLooks(const CardList& left, const CardList& right)
{
    for (const CardPtr& card : right)
        if (card && FindSlotOf(left, card->CharacterCardIndex()) >= 0)
            card->ModelPresetIndex = 1;
}

int32_t FindEmptySlot(const CardList& cards)
{
    const auto found = std::ranges::find(cards, CardPtr());
    return found == cards.end() ? -1 : static_cast<int32_t>(found - cards.begin());
}

// --- Nothing calls these yet ---

std::string Character::ThumbnailMicro() const
{
    return CharacterTableData ? CharacterTableData->ThumbnailMicro() : "";
}

int32_t Character::CharacterStartGrade() const
{
    return CharacterTableData ? CharacterTableData->characterStartGrade : 0;
}

int32_t Character::Cost() const
{
    return m_characterGrowthData ? m_characterGrowthData->characterCost : 0;
}

int32_t Character::TotalPower() const
{
    return ToInt32(FloatConvert::ToFourPlaces(Stats.GetFloat(BattleStat::TotalPower)));
}
} // namespace CharacterData
