#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/events/EventFighterMasteryProto.h"

namespace TableData {
// Lists the events that reward mastery.
struct EventFighterMasteryTable : BaseTableList<EventFighterMasteryTable, EventFighterMasteryProto> {};
} // namespace TableData
