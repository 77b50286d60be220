#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/events/PassMainProto.h"

namespace TableData {
// Lists the battle passes.
struct PassMainTable : BaseTableList<PassMainTable, PassMainProto> {};
} // namespace TableData
