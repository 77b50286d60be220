#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/items/JewelProto.h"

namespace TableData {
// Lists the kinds of jewels for controllers.
struct JewelTable : BaseTableList<JewelTable, JewelProto> {};
} // namespace TableData
