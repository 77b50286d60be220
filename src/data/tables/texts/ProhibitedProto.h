#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A word that a player's name must not contain, and one that it must not be.
struct ProhibitedProto {
    int32_t prohibitedIndex = 0;
    std::string prohibitedWordsA; // must not occur inside a word of a name
    std::string prohibitedWordsB; // must not be a word of a name

    int32_t index() const { return prohibitedIndex; }

    FIELDS(ProhibitedProto, (1, prohibitedIndex), (2, prohibitedWordsA), (3, prohibitedWordsB))
};
} // namespace TAV::Table::Protocol
