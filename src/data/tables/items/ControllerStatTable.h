#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/items/ControllerStatProto.h"

namespace TableData {
// Lists the stats of controllers. Nothing reads this table yet.
struct ControllerStatTable : BaseTableList<ControllerStatTable, ControllerStatProto> {};
} // namespace TableData
