#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/items/InventoryCategoryProto.h"

namespace TableData {
// Lists the categories inside the inventory's tabs. Nothing reads this table yet.
struct InventoryCategoryTable : BaseTableList<InventoryCategoryTable, InventoryCategoryProto> {
    static std::vector<const Row*> ListByTabIndex(int32_t inventoryTabIndex)
    {
        return FindAll([&](const Row& row) { return row.inventoryTabIndex == inventoryTabIndex; });
    }

    // Returns the categories that belong to any tab.
    static std::vector<const Row*> ListByTabIndex()
    {
        return FindAll([](const Row& row) { return row.inventoryTabIndex != 0; });
    }

    // Returns the index after the largest one, and at least 1.
    static int32_t LastIndex() { return Iter().empty() ? 1 : std::max(Iter().back().index(), 0) + 1; }
};
} // namespace TableData
