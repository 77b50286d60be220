#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// How likely the step up from an account jewel's level succeeds. Nothing reads failRate and failRateDown.
struct AccountJewelRateProto {
    int32_t accountJewelRateIndex = 0;
    int32_t unused = 0;
    int32_t statLevel = 0;
    int32_t successRate = 0; // 10000 = always
    int32_t failRate = 0;
    int32_t failRateDown = 0;

    int32_t index() const { return accountJewelRateIndex; }

    bool Used() const { return unused == 0; }

    // Goes from 0 to 1.
    float SuccessRate() const { return successRate / 10000.0f; }

    // Nothing calls these yet. They go from 0 to 1 too.
    float FailRate() const { return failRate / 10000.0f; }

    float FailRateDown() const { return failRateDown / 10000.0f; }

    FIELDS(AccountJewelRateProto, (2, accountJewelRateIndex), (3, unused), (4, statLevel), (5, successRate),
           (6, failRate), (7, failRateDown))
};
} // namespace TAV::Table::Protocol
