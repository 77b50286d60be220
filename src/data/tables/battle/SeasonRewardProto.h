#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// What a tier earns at the end of a season. Nothing reads these rows yet.
struct SeasonRewardProto {
    int32_t seasonRewardIndex = 0;
    int32_t unused = 0;
    int32_t tierIndex = 0;
    int32_t rewardGroup = 0;

    FIELDS(SeasonRewardProto, (2, seasonRewardIndex), (3, unused), (4, tierIndex), (5, rewardGroup))
};
} // namespace TAV::Table::Protocol
