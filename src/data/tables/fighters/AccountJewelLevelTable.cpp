#include "data/tables/fighters/AccountJewelLevelTable.h"

namespace TableData {
int32_t AccountJewelLevelTable::GetUnlockMainJewelMasteryLevel(int32_t jewelLevel)
{
    if (const Row* next = FindNextLevel(jewelLevel))
        return next->unlockMasteryTotalLevel;
    return Iter().empty() ? INT32_MAX : Iter().back().unlockMasteryTotalLevel;
}

int32_t AccountJewelLevelTable::GetMainJewelNextLevel(int32_t jewelLevel)
{
    const Row* row = FindNextLevel(jewelLevel);
    return row ? row->statLevel : jewelLevel;
}
} // namespace TableData
