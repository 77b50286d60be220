#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/items/DurabilityProto.h"

namespace TableData {
// Lists how durability changes what a controller earns.
struct DurabilityTable : BaseTableList<DurabilityTable, DurabilityProto> {};
} // namespace TableData
