// These stand in until the fighter cards and goods, which the real bodies need, are there.
#include "core/diagnostics/NotBuilt.h"
#include "data/model/mastery/FighterMasteryData.h"
#include "data/model/mastery/JewelIngameData.h"

FighterMasteryData::FighterMasteryData(::CharacterData::Character* characterData) : CharacterData(characterData)
{
    NotBuilt("FighterMasteryData::FighterMasteryData");
}

void FighterMasteryData::UpdateData(int32_t, int32_t, int32_t)
{
    return NotBuilt("FighterMasteryData::UpdateData");
}

void FighterMasteryData::UpdateData(int32_t)
{
    return NotBuilt("FighterMasteryData::UpdateData");
}

void FighterMasteryData::UpdateData(AccountTierGrade, FighterMasteryStatSlotType, int32_t)
{
    return NotBuilt("FighterMasteryData::UpdateData");
}

void FighterMasteryData::UpdateLinkMaxLevel()
{
    return NotBuilt("FighterMasteryData::UpdateLinkMaxLevel");
}

void FighterMasteryData::UpdatePassiveData()
{
    return NotBuilt("FighterMasteryData::UpdatePassiveData");
}

bool FighterMasteryData::CheckPassiveUnlock(bool)
{
    return NotBuilt("FighterMasteryData::CheckPassiveUnlock", false);
}

JewelStatData::JewelStatData(FighterMasteryStatSlotType statType, AccountJewelStatType, int32_t) : StatType(statType)
{
    NotBuilt("JewelStatData::JewelStatData");
}
