#pragma once
#include "app/scenes/SceneParam.h"
#include "core/ids.h"

// Where the achievement screen starts.
struct SceneParamAchievement : SceneParam {
    SceneParamAchievement(AchievementCategory category, int32_t groupIndex, int32_t index)
        : Category(category), GroupIndex(groupIndex), Index(index)
    {}

    AchievementCategory Category;

    // The group to open at once, or 0.
    int32_t GroupIndex;

    // The achievement in it, or 0. Nothing reads it yet: the group opens at its top.
    int32_t Index;
};
