#pragma once
#include "core/ids.h"

namespace TAV::Table::Protocol {
// Achievements that belong together.
struct AchievementGroupProto {
    int32_t achievementGroupIndex = 0;
    int32_t unused = 0;
    AchievementCategory achievementCategoryIndex{};
    std::string achievementGroupName;
    std::string achievementGroupIcon;
    int32_t order = 0;
    AchievementOpenType openType{};
    int32_t openTypeIndex = 0;
    int32_t openTypeCount = 0;
    int32_t isEvent = 0; // 1 = of an event, not of a category

    int32_t index() const { return achievementGroupIndex; }

    bool IsEventData() const { return isEvent == 1; }

    FIELDS(AchievementGroupProto, (2, achievementGroupIndex), (3, unused), (4, achievementCategoryIndex),
           (5, achievementGroupName), (6, achievementGroupIcon), (7, order), (8, openType), (9, openTypeIndex),
           (10, openTypeCount), (11, isEvent))
};
} // namespace TAV::Table::Protocol
