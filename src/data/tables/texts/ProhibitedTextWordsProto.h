#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A word that a text must not contain. Nothing reads these rows yet.
struct ProhibitedTextWordsProto {
    int32_t prohibitedTextWordsIndex = 0;
    std::string prohibitedTextWords;

    FIELDS(ProhibitedTextWordsProto, (2, prohibitedTextWordsIndex), (3, prohibitedTextWords))
};
} // namespace TAV::Table::Protocol
