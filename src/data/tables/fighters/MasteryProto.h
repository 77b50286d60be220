#pragma once
#include "core/ids.h"

namespace TAV::Table::Protocol {
// A tier of a fighter's mastery.
struct MasteryProto {
    int32_t masteryMainIndex = 0;
    int32_t unused = 0;
    int32_t masteryGroup = 0;
    AccountTierGrade masteryTier{};
    int32_t masteryStatGroup = 0;

    int32_t index() const { return masteryMainIndex; }

    FIELDS(MasteryProto, (2, masteryMainIndex), (3, unused), (4, masteryGroup), (5, masteryTier), (6, masteryStatGroup))
};
} // namespace TAV::Table::Protocol
