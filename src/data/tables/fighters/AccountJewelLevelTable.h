#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/fighters/AccountJewelLevelProto.h"

namespace TableData {
// Lists the levels of the account's main jewel.
struct AccountJewelLevelTable : BaseTableList<AccountJewelLevelTable, AccountJewelLevelProto> {
    // Returns the total mastery level that unlocks the level after `jewelLevel`, or the last level when none follows.
    // With an empty table nothing ever unlocks.
    static int32_t GetUnlockMainJewelMasteryLevel(int32_t jewelLevel);

    // Returns `jewelLevel` itself when no level follows.
    static int32_t GetMainJewelNextLevel(int32_t jewelLevel);

    static bool IsMainJewelMaxLevel(int32_t jewelLevel) { return !FindNextLevel(jewelLevel); }

    static const Row* FindNextLevel(int32_t jewelLevel)
    {
        return Find([&](const Row& row) { return row.statLevel > jewelLevel; });
    }
};
} // namespace TableData
