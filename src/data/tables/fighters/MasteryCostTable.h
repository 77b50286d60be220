#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/fighters/MasteryCostProto.h"

namespace TableData {
// Lists what it costs to raise a mastery stat from each level.
struct MasteryCostTable : BaseTableList<MasteryCostTable, MasteryCostProto> {
    static const Row* FindGroup(int32_t groupIndex, int32_t level)
    {
        return Find(
            [&](const Row& row) { return row.masteryCostGroupIndex == groupIndex && row.statCostLevel == level; });
    }
};
} // namespace TableData
