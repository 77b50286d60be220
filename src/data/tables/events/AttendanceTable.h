#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/events/AttendanceProto.h"

namespace TableData {
// Lists the attendance boards.
struct AttendanceTable : BaseTableList<AttendanceTable, AttendanceProto> {};
} // namespace TableData
