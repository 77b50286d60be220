#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A word that a player's name must not contain.
struct ProhibitedWordsProto {
    int32_t prohibitedWordsIndex = 0;
    std::string prohibitedWords;

    int32_t index() const { return prohibitedWordsIndex; }

    FIELDS(ProhibitedWordsProto, (2, prohibitedWordsIndex), (4, prohibitedWords))
};
} // namespace TAV::Table::Protocol
