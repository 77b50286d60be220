#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// How much a worn controller still earns. The rows rise by their durability.
struct DurabilityProto {
    int32_t durabilityIndex = 0;
    int32_t unused = 0;
    int32_t durabilityValue = 0; // up to which the row holds
    int32_t getFMRate = 0;       // 10000 = all

    int32_t index() const { return durabilityIndex; }

    bool Used() const { return unused == 0; }

    FIELDS(DurabilityProto, (2, durabilityIndex), (3, unused), (4, durabilityValue), (5, getFMRate))
};
} // namespace TAV::Table::Protocol
