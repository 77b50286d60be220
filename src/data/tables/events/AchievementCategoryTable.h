#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/events/AchievementCategoryProto.h"

namespace TableData {
// Lists the pages of the achievement list.
struct AchievementCategoryTable : BaseTableList<AchievementCategoryTable, AchievementCategoryProto> {};
} // namespace TableData
