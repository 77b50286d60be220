#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A price tier of the platform's store. Nothing reads these rows yet.
struct InAppCodeTierProto {
    int32_t inAppCodeTierIndex = 0;
    int32_t giveVipExp = 0;
    int32_t tierPriceValue = 0;

    FIELDS(InAppCodeTierProto, (2, inAppCodeTierIndex), (3, giveVipExp), (4, tierPriceValue))
};
} // namespace TAV::Table::Protocol
