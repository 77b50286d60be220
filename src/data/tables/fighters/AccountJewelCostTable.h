#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/fighters/AccountJewelCostProto.h"

namespace TableData {
// Lists what it costs to raise an account jewel from each level.
struct AccountJewelCostTable : BaseTableList<AccountJewelCostTable, AccountJewelCostProto> {
    static const Row* GetJewelCostTable(int32_t level)
    {
        return Find([&](const Row& row) { return row.statLevel == level; });
    }
};
} // namespace TableData
