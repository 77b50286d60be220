#pragma once
#include "core/text/StringExts.h"

#include <string>

namespace TAV::Table::Protocol {
// One text of the string table, whichever file it came from.
struct StringTableData {
    std::string tag;
    std::string data;

    int32_t index() const { return StringExts::GetTableHashCode(tag); }
};
} // namespace TAV::Table::Protocol
