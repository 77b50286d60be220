#include "core/diagnostics/NotBuilt.h"
#include "data/model/mastery/FighterMasteryIngameData.h"

Fixed64 FighterMasteryApplyStatData::GetApplyRaioValue(const Character&, Fixed64) const
{
    return NotBuilt("FighterMasteryApplyStatData::GetApplyRaioValue", Fixed64::Zero);
}

void FighterMasteryIngameData::SetStat(Character&, BattleStat, Fixed64)
{
    return NotBuilt("FighterMasteryIngameData::SetStat");
}

void FighterMasteryIngameData::ApplyJewelStat(Character&, const JewelStatData*) const
{
    return NotBuilt("FighterMasteryIngameData::ApplyJewelStat");
}

void FighterMasteryIngameData::ApplyStat(Character&) const
{
    return NotBuilt("FighterMasteryIngameData::ApplyStat");
}

void FighterMasteryIngameData::ApplyPassiveStat(Character&) const
{
    return NotBuilt("FighterMasteryIngameData::ApplyPassiveStat");
}

void FighterMasteryIngameData::ApplyProperty(Character&) const
{
    return NotBuilt("FighterMasteryIngameData::ApplyProperty");
}

void FighterMasteryIngameData::ApplyPassiveProperty(Character&) const
{
    return NotBuilt("FighterMasteryIngameData::ApplyPassiveProperty");
}
