#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/items/InventoryTabProto.h"

namespace TableData {
// Lists the tabs of the inventory.
struct InventoryTabTable : BaseTableList<InventoryTabTable, InventoryTabProto> {};
} // namespace TableData
