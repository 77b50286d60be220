#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A value that the operators tune without a new client, as text.
struct ConfigProto {
    int32_t configIndex = 0;
    std::string configIndexString;
    std::string value1;
    std::string value2;

    int32_t index() const { return configIndex; }

    FIELDS(ConfigProto, (2, configIndex), (3, configIndexString), (4, value1), (5, value2))
};
} // namespace TAV::Table::Protocol
