#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A draw button of a gacha and its price.
struct GachaNormalGroupProto {
    int32_t gachaNormalGroupIndex = 0;
    int32_t unused = 0;
    int32_t gachaNormalGroup = 0;
    int32_t normalCategory = 0;
    int32_t priceType = 0;
    int32_t priceIndex = 0;
    int32_t priceValue = 0;

    int32_t index() const { return gachaNormalGroupIndex; }

    FIELDS(GachaNormalGroupProto, (2, gachaNormalGroupIndex), (3, unused), (4, gachaNormalGroup), (5, normalCategory),
           (6, priceType), (7, priceIndex), (8, priceValue))
};
} // namespace TAV::Table::Protocol
