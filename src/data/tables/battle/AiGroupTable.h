#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/battle/AiGroupProto.h"

namespace TableData {
// Lists the behaviours of computer fighters by group and grade. Nothing reads this table yet.
struct AiGroupTable : BaseTableList<AiGroupTable, AiGroupProto> {
    using BaseTableList::Find;

    // Looks up by group, not by index: the group's row for the player's grade, or its first row while the player has
    // none.
    static const Row* Find(int32_t group);
};
} // namespace TableData
