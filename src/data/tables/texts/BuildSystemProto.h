#pragma once
#include "core/text/StringExts.h"
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A text that ships with the program: needed before anything is downloaded.
struct BuildSystemProto {
    int32_t systemIndex = 0;
    std::string systemLocalName;
    std::string systemNameTag;
    int32_t systemType = 0;

    int32_t index() const { return StringExts::GetTableHashCode(systemNameTag); }

    FIELDS(BuildSystemProto, (1, systemIndex), (2, systemLocalName), (3, systemNameTag), (4, systemType))
};
} // namespace TAV::Table::Protocol
