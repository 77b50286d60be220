#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// How long a player who refuses matches is kept out of them. Nothing reads these rows yet.
struct DodgePenaltyProto {
    int32_t dodgePenaltyIndex = 0;
    int32_t unused = 0;
    int32_t dodgePhase = 0;
    int32_t blockMatchingDuration = 0;

    FIELDS(DodgePenaltyProto, (2, dodgePenaltyIndex), (3, unused), (4, dodgePhase), (5, blockMatchingDuration))
};
} // namespace TAV::Table::Protocol
