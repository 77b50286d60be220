#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A word that a Korean name must not contain. ProhibitedWordsTable reads these rows as ProhibitedWordsProto.
struct ProhibitedKorWordsProto {
    int32_t prohibitedKorWordsIndex = 0;
    std::string prohibitedKorWords;

    FIELDS(ProhibitedKorWordsProto, (2, prohibitedKorWordsIndex), (4, prohibitedKorWords))
};
} // namespace TAV::Table::Protocol
