#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A help page and how it opens. Nothing reads sectionString and webAddress.
struct HelpProto {
    int32_t helpIndex = 0;
    std::string sectionString;
    int32_t webAddress = 0;
    int32_t viewType = 0;         // 1 = game guide, 2 = promotion, 3 = web page
    std::string webAddressString; // the guide's menu, the promotion's number, or the address

    int32_t index() const { return helpIndex; }

    FIELDS(HelpProto, (2, helpIndex), (3, sectionString), (4, webAddress), (5, viewType), (6, webAddressString))
};
} // namespace TAV::Table::Protocol
