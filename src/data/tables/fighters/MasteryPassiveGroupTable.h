#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/fighters/MasteryPassiveGroupProto.h"

namespace TableData {
// Lists the passives that the fighters' mastery unlocks.
struct MasteryPassiveGroupTable : BaseTableList<MasteryPassiveGroupTable, MasteryPassiveGroupProto> {
    static std::vector<const Row*> FindGroup(int32_t groupIndex)
    {
        return FindAll([&](const Row& row) { return row.masteryPassiveGroupIndex == groupIndex; });
    }
};
} // namespace TableData
