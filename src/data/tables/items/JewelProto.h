#pragma once
#include "core/ids.h"

namespace TAV::Table::Protocol {
// A kind of jewel for controllers, and the stat it raises.
struct JewelProto {
    int32_t jewelIndex = 0;
    int32_t unused = 0;
    JewelType jewelType{};
    std::string jewelTypeName;
    int32_t jewelTypeStatIndex = 0; // from 1

    int32_t index() const { return jewelIndex; }

    bool Used() const { return unused == 0; }

    std::string Name() const;
    ControllerItemStatType StatType() const;

    FIELDS(JewelProto, (2, jewelIndex), (3, unused), (4, jewelType), (5, jewelTypeName), (6, jewelTypeStatIndex))
};
} // namespace TAV::Table::Protocol
