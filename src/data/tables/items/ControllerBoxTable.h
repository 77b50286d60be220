#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/items/ControllerBoxProto.h"

namespace TableData {
// Lists the boxes that hold a controller.
struct ControllerBoxTable : BaseTableList<ControllerBoxTable, ControllerBoxProto> {};
} // namespace TableData
