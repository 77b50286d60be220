#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/events/AchievementGroupProto.h"

namespace TableData {
// Lists the groups of achievements.
struct AchievementGroupTable : BaseTableList<AchievementGroupTable, AchievementGroupProto> {
    // Returns the groups on a category's page. Those of events are left out.
    static std::vector<const Row*> GetDataList(AchievementCategory category)
    {
        return FindAll([&](const Row& row) { return row.achievementCategoryIndex == category && !row.IsEventData(); });
    }

    // Returns null when the group doesn't belong to an event.
    static const Row* GetEventGroupData(int32_t groupIndex)
    {
        return Find([&](const Row& row) { return row.IsEventData() && row.index() == groupIndex; });
    }
};
} // namespace TableData
