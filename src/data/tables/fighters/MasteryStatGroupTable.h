#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/fighters/MasteryStatGroupProto.h"

namespace TableData {
// Lists the stats of the mastery tiers.
struct MasteryStatGroupTable : BaseTableList<MasteryStatGroupTable, MasteryStatGroupProto> {
    static std::vector<const Row*> FindGroup(int32_t groupIndex)
    {
        return FindAll([&](const Row& row) { return row.masteryStatGroupIndex == groupIndex; });
    }
};
} // namespace TableData
