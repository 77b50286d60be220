#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A revision of the fight's rules and the replays that it can play.
struct BattleRevisionProto {
    int32_t battleRevisionIndex = 0;
    int32_t unused = 0;
    int32_t revision = 0;
    int32_t replayVersion = 0;

    int32_t index() const { return battleRevisionIndex; }

    FIELDS(BattleRevisionProto, (2, battleRevisionIndex), (3, unused), (4, revision), (5, replayVersion))
};
} // namespace TAV::Table::Protocol
