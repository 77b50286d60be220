#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A purchase that an event rewards. Nothing reads these rows yet.
struct VelquorEventIapProto {
    int32_t velquorEventIapIndex = 0;
    int32_t unused = 0;
    std::string inAppItemCode;
    int32_t rewardGroup = 0;
    int32_t limitCount = 0;
    int32_t postType = 0;

    FIELDS(VelquorEventIapProto, (2, velquorEventIapIndex), (3, unused), (4, inAppItemCode), (5, rewardGroup),
           (6, limitCount), (7, postType))
};
} // namespace TAV::Table::Protocol
