#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/fighters/MasteryStatInfoGroupProto.h"

namespace TableData {
// Lists the value of each mastery stat, level by level.
struct MasteryStatInfoGroupTable : BaseTableList<MasteryStatInfoGroupTable, MasteryStatInfoGroupProto> {
    static const Row* FindGroup(int32_t groupIndex, int32_t level)
    {
        return Find(
            [&](const Row& row) { return row.masteryStatInfoGroupIndex == groupIndex && row.statInfoLevel == level; });
    }
};
} // namespace TableData
