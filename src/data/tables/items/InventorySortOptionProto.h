#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// An order in which the inventory can be shown. Nothing reads these rows yet.
struct InventorySortOptionProto {
    int32_t inventorySortOptionIndex = 0;
    int32_t unused = 0;
    int32_t sortOptionGroup = 0;
    int32_t order = 0;
    std::string sortOptionName;
    int32_t sortOptionType = 0;

    FIELDS(InventorySortOptionProto, (2, inventorySortOptionIndex), (3, unused), (4, sortOptionGroup), (5, order),
           (6, sortOptionName), (7, sortOptionType))
};
} // namespace TAV::Table::Protocol
