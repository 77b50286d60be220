#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/events/EventAttendanceProto.h"

namespace TableData {
// Lists the attendance boards of events. Nothing reads this table yet.
struct EventAttendanceTable : BaseTableList<EventAttendanceTable, EventAttendanceProto> {};
} // namespace TableData
