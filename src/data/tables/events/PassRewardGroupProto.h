#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A level of a battle pass and its reward.
struct PassRewardGroupProto {
    int32_t passRewardIndex = 0;
    int32_t unused = 0;
    int32_t passRewardGroup = 0;
    int32_t passFreeType = 0;  // 1 = free track
    int32_t passRewardExp = 0; // total from which the level is reached
    int32_t rewardLv = 0;
    int32_t rewardIndex = 0; // a reward group

    int32_t index() const { return passRewardIndex; }

    bool IsFree() const { return passFreeType == 1; }

    FIELDS(PassRewardGroupProto, (2, passRewardIndex), (3, unused), (4, passRewardGroup), (5, passFreeType),
           (6, passRewardExp), (7, rewardLv), (9, rewardIndex))
};
} // namespace TAV::Table::Protocol
