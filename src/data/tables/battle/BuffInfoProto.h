#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// How a buff is described. Nothing reads these rows yet.
struct BuffInfoProto {
    int32_t buffInfoIndex = 0;
    std::string buffInfoIndexString;
    std::string buffNameTag;
    int32_t buffType = 0;
    std::string applyIndexString;
    std::string activateType;

    FIELDS(BuffInfoProto, (2, buffInfoIndex), (3, buffInfoIndexString), (4, buffNameTag), (5, buffType),
           (6, applyIndexString), (7, activateType))
};
} // namespace TAV::Table::Protocol
