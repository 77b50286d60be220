#pragma once
#include "core/ids.h"

namespace TAV::Table::Protocol {
// What the step up from a controller's level costs, and how long it takes.
struct ControllerLevelProto {
    int32_t controllerLevelIndex = 0;
    int32_t unused = 0;
    ControllerGradeType controllerGrade{};
    int32_t level = 0;
    int32_t lvUpCurrencyIndex = 0;
    float lvUpCurrencyValue = 0; // the price of the next level
    int32_t giveStatPoint = 0;
    int32_t lvUpNeedTimeMinute = 0;
    int32_t lvUpForceCompleteCurrencyIndex = 0;
    float lvUpForceCompleteCurrencyValue = 0; // for each minute that is left

    int32_t index() const { return controllerLevelIndex; }

    bool Used() const { return unused == 0; }

    FIELDS(ControllerLevelProto, (2, controllerLevelIndex), (3, unused), (4, controllerGrade), (5, level),
           (6, lvUpCurrencyIndex), (7, lvUpCurrencyValue), (11, giveStatPoint), (13, lvUpNeedTimeMinute),
           (14, lvUpForceCompleteCurrencyIndex), (15, lvUpForceCompleteCurrencyValue))
};
} // namespace TAV::Table::Protocol
