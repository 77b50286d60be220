#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/items/JewelLevelProto.h"

namespace TableData {
struct JewelLevelTable : BaseTableList<JewelLevelTable, JewelLevelProto> {
    static const Row* GetJewelLevelTable(JewelType type, int32_t level)
    {
        return Find([&](const Row& row) { return row.jewelType == type && row.level == level; });
    }

    static int32_t GetJewelMaxLevel(JewelType type)
    {
        const Row* last = FindLast([&](const Row& row) { return row.jewelType == type; });
        return last ? last->level : 0;
    }
};
} // namespace TableData
