#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A page of the achievement list.
struct AchievementCategoryProto {
    int32_t achievementCategoryIndex = 0;
    int32_t unused = 0;
    std::string achievementCategoryName;
    int32_t order = 0;
    int32_t hideAfterAllComplete = 0;

    int32_t index() const { return achievementCategoryIndex; }

    FIELDS(AchievementCategoryProto, (2, achievementCategoryIndex), (3, unused), (4, achievementCategoryName),
           (5, order), (6, hideAfterAllComplete))
};
} // namespace TAV::Table::Protocol
