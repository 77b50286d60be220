#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/battle/PassiveBuffGroupProto.h"

namespace TableData {
// Lists the buffs of the passive groups.
struct PassiveBuffGroupTable : BaseTableList<PassiveBuffGroupTable, PassiveBuffGroupProto> {};
} // namespace TableData
