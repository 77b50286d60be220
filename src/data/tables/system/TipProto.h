#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A short tip.
struct TipProto {
    int32_t tipIndex = 0;
    int32_t unused = 0;
    std::string tipText;

    int32_t index() const { return tipIndex; }

    FIELDS(TipProto, (2, tipIndex), (3, unused), (4, tipText))
};
} // namespace TAV::Table::Protocol
