#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// The fighter that a loading tip is about. Nothing reads these rows yet.
struct FighterLoadingTipProto {
    int32_t fighterLoadingTipIndex = 0;
    int32_t characterIndex = 0;

    int32_t index() const { return fighterLoadingTipIndex; }

    FIELDS(FighterLoadingTipProto, (2, fighterLoadingTipIndex), (3, characterIndex))
};
} // namespace TAV::Table::Protocol
