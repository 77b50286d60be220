#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/items/JewelLevelProto.h"

namespace TableData {
// Lists the levels of every type of jewel.
struct JewelLevelTable : BaseTableList<JewelLevelTable, JewelLevelProto> {
    // Returns null when the type has no such level.
    static const Row* GetJewelLevelTable(JewelType type, int32_t level)
    {
        return Find([&](const Row& row) { return row.jewelType == type && row.level == level; });
    }

    // Returns the level of the type's last row, or 0 when the type has no rows.
    static int32_t GetJewelMaxLevel(JewelType type)
    {
        const Row* last = FindLast([&](const Row& row) { return row.jewelType == type; });
        return last ? last->level : 0;
    }
};
} // namespace TableData
