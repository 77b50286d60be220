#pragma once
#include "core/math/Percent.h"
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// How likely the step up from a mastery level succeeds. Nothing reads failRate, failRate2 and levelDown.
struct MasteryRateProto {
    int32_t masteryRateIndex = 0;
    int32_t unused = 0;
    int32_t masteryRateGroupIndex = 0;
    int32_t statRateLevel = 0;
    int32_t successRate = 0; // 10000 = always
    int32_t failRate = 0;
    int32_t failRate2 = 0;
    int32_t levelDown = 0;

    int32_t index() const { return masteryRateIndex; }

    // Returns the chance of success in percent.
    float SuccessRate() const { return ToPercent(successRate); }

    FIELDS(MasteryRateProto, (2, masteryRateIndex), (3, unused), (4, masteryRateGroupIndex), (5, statRateLevel),
           (6, successRate), (7, failRate), (8, failRate2), (9, levelDown))
};
} // namespace TAV::Table::Protocol
