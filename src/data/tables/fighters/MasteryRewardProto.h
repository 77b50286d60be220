#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A random reward of mastery. Nothing reads these rows yet.
struct MasteryRewardProto {
    int32_t masteryRewardIndex = 0;
    int32_t unused = 0;
    int32_t rewardType = 0;
    int32_t rewardCountMin = 0;
    int32_t rewardCountMax = 0;
    int32_t randomProbability = 0;

    FIELDS(MasteryRewardProto, (2, masteryRewardIndex), (3, unused), (4, rewardType), (5, rewardCountMin),
           (6, rewardCountMax), (7, randomProbability))
};
} // namespace TAV::Table::Protocol
