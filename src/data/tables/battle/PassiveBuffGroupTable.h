#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/battle/PassiveBuffGroupProto.h"

namespace TableData {
// Lists the buffs of the passive groups. Nothing reads this table yet.
struct PassiveBuffGroupTable : BaseTableList<PassiveBuffGroupTable, PassiveBuffGroupProto> {};
} // namespace TableData
