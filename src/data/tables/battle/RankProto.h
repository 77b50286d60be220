#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// An account rank, or level: the experience at which it ends, and the action points it allows. AccountLevelingTable
// must have the same levels: the servers go by it. Nothing reads addMaxAP.
struct RankProto {
    int32_t rank = 0;
    int32_t unused = 0;
    int32_t rankExp = 0;           // needed within this rank
    int32_t rankExpAccumulate = 0; // total at which this rank ends
    int32_t maxAP = 0;
    int32_t addMaxAP = 0;

    int32_t index() const { return rank; }

    bool Used() const { return unused == 0; }

    FIELDS(RankProto, (2, rank), (3, unused), (4, rankExp), (5, rankExpAccumulate), (6, maxAP), (7, addMaxAP))
};
} // namespace TAV::Table::Protocol
