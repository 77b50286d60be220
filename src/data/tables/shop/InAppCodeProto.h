#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A product of the platform's store. Nothing reads these rows yet.
struct InAppCodeProto {
    int32_t inAppCodeIndex = 0;
    std::string inAppCode;
    int32_t inAppCodeTierIndex = 0;

    FIELDS(InAppCodeProto, (2, inAppCodeIndex), (3, inAppCode), (4, inAppCodeTierIndex))
};
} // namespace TAV::Table::Protocol
