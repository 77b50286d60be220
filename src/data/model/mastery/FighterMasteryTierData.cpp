#include "data/model/mastery/FighterMasteryTierData.h"

#include "data/model/FindShared.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/mastery/FighterMasteryStatData.h"
#include "data/tables/fighters/CharacterProto.h"
#include "data/tables/fighters/MasteryStatGroupTable.h"
#include "data/tables/fighters/MasteryTable.h"

FighterMasteryTierData::FighterMasteryTierData(CharacterData::Character* characterData, AccountTierGrade grade)
    : Grade(grade)
{
    const CharacterProto* fighter = characterData->CharacterTableData;
    const MasteryProto* tier = TableData::MasteryTable::FindGroup(fighter ? fighter->masteryGroupIndex : 0, grade);
    if (!tier)
        return;

    auto rows = TableData::MasteryStatGroupTable::FindGroup(tier->masteryStatGroup);
    std::ranges::stable_sort(rows, {}, &MasteryStatGroupProto::statMainType);
    for (const MasteryStatGroupProto* row : rows)
        StatDataList.push_back(std::make_shared<FighterMasteryStatData>(characterData, row, 0));
    SetLinkData();
}

std::shared_ptr<FighterMasteryStatData> FighterMasteryTierData::GetStatData(FighterMasteryStatSlotType type) const
{
    return FindShared(StatDataList, type, &FighterMasteryStatData::StatType);
}

int32_t FighterMasteryTierData::TotalLevel() const
{
    int32_t total = 0;
    for (const auto& stat : StatDataList)
        total += stat->Level;
    return total;
}

void FighterMasteryTierData::UpdateData(FighterMasteryStatSlotType type, int32_t level)
{
    if (const auto stat = GetStatData(type))
        stat->UpdateData(level);
}

void FighterMasteryTierData::SetLinkData()
{
    for (const auto& stat : StatDataList) {
        stat->LinkDataList.clear();
        for (FighterMasteryStatSlotType type : stat->Table->ContolTypeList())
            if (const auto linked = GetStatData(type); linked && type != stat->StatType())
                stat->AddLinkData(linked);
        stat->UpdateLinkMaxLevel();
    }
}

void FighterMasteryTierData::UpdateLinkMaxLevel()
{
    for (const auto& stat : StatDataList)
        stat->UpdateLinkMaxLevel();
}

// --- Nothing calls these yet ---

Fixed64 FighterMasteryTierData::GetTotalValue(FighterMasteryStatSlotType type) const
{
    const auto stat = GetStatData(type);
    return stat ? stat->StatValue() : Fixed64::Zero;
}
