#pragma once
#include "core/ids.h"

namespace TAV::Table::Protocol {
// The text of a notification that the device shows by itself.
struct LocalPushProto {
    int32_t pushIndex = 0;
    int32_t unused = 0;
    std::string pushString;
    LocalPushType pushType{};

    int32_t index() const { return pushIndex; }

    FIELDS(LocalPushProto, (2, pushIndex), (3, unused), (4, pushString), (5, pushType))
};
} // namespace TAV::Table::Protocol
