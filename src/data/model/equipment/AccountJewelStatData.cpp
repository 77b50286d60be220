#include "data/model/equipment/AccountJewelStatData.h"

#include "data/tables/fighters/AccountJewelStatGroupTable.h"
#include "data/tables/fighters/AccountJewelStatTable.h"

#include <cmath>

// Converts the table's ten-thousandths to percent, with three decimal places.
static float JewelStatPercent(Fixed64 value)
{
    const float percent = static_cast<float>(value) * 0.01f;
    return static_cast<float>(std::nearbyint(percent * 1000.0) / 1000);
}

GameData::AccountJewelStatData::AccountJewelStatData(AccountJewelStatType type, int32_t level)
    : Type(type), Level(level)
{
    const AccountJewelStatGroupProto* group = TableData::AccountJewelStatGroupTable::GetJewelStatGroupTable(type);
    if (!group)
        return;
    StatGroup = group->accountJewelStatGroup;
    const Fixed64 value = TableData::AccountJewelStatTable::GetAccountJewelStatValue(StatGroup, level);
    StatRate = value * 0.0001f;
    StatRateDisplay = JewelStatPercent(value);
    Desc = group->Desc(StatRateDisplay);
    if (level < INT32_MAX)
        NextStatRateDisplay =
            JewelStatPercent(TableData::AccountJewelStatTable::GetAccountJewelStatValue(StatGroup, level + 1));
}
