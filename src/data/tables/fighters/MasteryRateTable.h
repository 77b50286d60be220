#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/fighters/MasteryRateProto.h"

namespace TableData {
// Lists the chances of raising a mastery stat from each level.
struct MasteryRateTable : BaseTableList<MasteryRateTable, MasteryRateProto> {
    static const Row* FindGroup(int32_t groupIndex, int32_t level)
    {
        return Find(
            [&](const Row& row) { return row.masteryRateGroupIndex == groupIndex && row.statRateLevel == level; });
    }
};
} // namespace TableData
