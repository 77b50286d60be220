#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/events/EventAchievementProto.h"

namespace TableData {
// Lists the events that ask for achievements.
struct EventAchievementTable : BaseTableList<EventAchievementTable, EventAchievementProto> {};
} // namespace TableData
