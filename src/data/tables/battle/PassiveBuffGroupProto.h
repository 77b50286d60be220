#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A buff of a passive group. Nothing reads these rows yet.
struct PassiveBuffGroupProto {
    int32_t passiveBuffGroupIndex = 0;
    int32_t passiveBuffGroup = 0;
    int32_t buffIndex = 0;

    int32_t index() const { return passiveBuffGroupIndex; }

    FIELDS(PassiveBuffGroupProto, (2, passiveBuffGroupIndex), (3, passiveBuffGroup), (4, buffIndex))
};
} // namespace TAV::Table::Protocol
