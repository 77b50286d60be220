#pragma once
#include "core/text/StringExts.h"
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A text of the chosen language, as the downloaded language files hold it.
struct DataLocalizingProto {
    std::string tag;
    std::string dst;

    int32_t index() const { return StringExts::GetTableHashCode(tag); }

    FIELDS(DataLocalizingProto, (2, tag), (4, dst))
};
} // namespace TAV::Table::Protocol
