#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/fighters/MasteryProto.h"

namespace TableData {
// Picks the group of stats for each tier of a fighter's mastery.
struct MasteryTable : BaseTableList<MasteryTable, MasteryProto> {
    static const Row* FindGroup(int32_t groupIndex, AccountTierGrade grade)
    {
        return Find([&](const Row& row) { return row.masteryGroup == groupIndex && row.masteryTier == grade; });
    }
};
} // namespace TableData
