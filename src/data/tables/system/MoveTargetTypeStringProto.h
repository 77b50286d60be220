#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// The name of a jump to another screen. Nothing reads these rows yet.
struct MoveTargetTypeStringProto {
    int32_t moveTargetTypeStringIndex = 0;
    std::string moveTargetTypeStringTag;

    int32_t index() const { return moveTargetTypeStringIndex; }

    FIELDS(MoveTargetTypeStringProto, (2, moveTargetTypeStringIndex), (3, moveTargetTypeStringTag))
};
} // namespace TAV::Table::Protocol
