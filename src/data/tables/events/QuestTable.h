#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/events/QuestProto.h"

namespace TableData {
// Lists the quests and missions.
struct QuestTable : BaseTableList<QuestTable, QuestProto> {};
} // namespace TableData
