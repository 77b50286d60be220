#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/events/AchievementProto.h"

namespace TableData {
// Lists all achievements.
struct AchievementTable : BaseTableList<AchievementTable, AchievementProto> {
    static std::vector<const Row*> FindGroup(int32_t groupIndex)
    {
        return FindAll([&](const Row& row) { return row.achievementGroupIndex == groupIndex; });
    }
};
} // namespace TableData
