#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A filter of the inventory. Nothing reads these rows yet.
struct InventoryFilterOptionProto {
    int32_t inventoryFilterOptionIndex = 0;
    int32_t unused = 0;
    int32_t filterOptionGroup = 0;
    int32_t order = 0;
    std::string filterOptionIcon;
    std::string filterOptionTypeArray;

    FIELDS(InventoryFilterOptionProto, (2, inventoryFilterOptionIndex), (3, unused), (4, filterOptionGroup), (5, order),
           (6, filterOptionIcon), (7, filterOptionTypeArray))
};
} // namespace TAV::Table::Protocol
