#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/events/DailyAttendanceProto.h"

namespace TableData {
// Lists the boards of daily gifts. Nothing reads this table yet.
struct DailyAttendanceTable : BaseTableList<DailyAttendanceTable, DailyAttendanceProto> {};
} // namespace TableData
