#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/shop/GachaLineUpScheduleProto.h"

namespace TableData {
// Lists when the pick-up goods of a line-up apply, by the line-up's group.
struct GachaLineUpScheduleTable : BaseTableList<GachaLineUpScheduleTable, GachaLineUpScheduleProto> {};
} // namespace TableData
