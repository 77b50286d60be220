#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A word that a Korean text must not contain. Nothing reads these rows yet.
struct ProhibitedKorTextWordsProto {
    std::string prohibitedKorTextWords;
    int32_t prohibitedKorTextWordsIndex = 0;

    FIELDS(ProhibitedKorTextWordsProto, (3, prohibitedKorTextWords), (4, prohibitedKorTextWordsIndex))
};
} // namespace TAV::Table::Protocol
