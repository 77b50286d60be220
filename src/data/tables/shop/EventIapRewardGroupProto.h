#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A reward for purchases in an event. Nothing reads these rows yet.
struct EventIapRewardGroupProto {
    int32_t eventIapRewardGroupIndex = 0;
    int32_t unused = 0;
    int32_t eventIapRewardGroup = 0;
    int32_t rewardType = 0;
    int32_t contentsIndex = 0;
    int32_t contentsCount = 0;

    FIELDS(EventIapRewardGroupProto, (2, eventIapRewardGroupIndex), (3, unused), (4, eventIapRewardGroup),
           (5, rewardType), (6, contentsIndex), (7, contentsCount))
};
} // namespace TAV::Table::Protocol
