#pragma once
#include "core/ids.h"

namespace TAV::Table::Protocol {
// A step of a mastery event and its reward.
struct EventFighterMasteryPhaseProto {
    int32_t eventFighterMasteryPhaseIndex = 0;
    int32_t unused = 0;
    int32_t eventFighterMasteryPhaseGroup = 0;
    int32_t needTotalLevel = 0;
    GoodsType rewardGoodsType{};
    int32_t rewardGoodsIndex = 0;
    int32_t rewardCount = 0;

    int32_t index() const { return eventFighterMasteryPhaseIndex; }

    bool UseData() const { return unused == 0; }

    FIELDS(EventFighterMasteryPhaseProto, (2, eventFighterMasteryPhaseIndex), (3, unused),
           (4, eventFighterMasteryPhaseGroup), (5, needTotalLevel), (6, rewardGoodsType), (7, rewardGoodsIndex),
           (8, rewardCount))
};
} // namespace TAV::Table::Protocol
