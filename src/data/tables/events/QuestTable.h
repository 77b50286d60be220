#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/events/QuestProto.h"

namespace TableData {
// Lists the quests and missions. Nothing reads this table yet.
struct QuestTable : BaseTableList<QuestTable, QuestProto> {};
} // namespace TableData
