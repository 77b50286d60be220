#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/events/LocalPushProto.h"

namespace TableData {
// Lists the texts of the notifications that the device shows by itself.
struct LocalPushTable : BaseTableList<LocalPushTable, LocalPushProto> {};
} // namespace TableData
