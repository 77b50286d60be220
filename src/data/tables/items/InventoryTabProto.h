#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// Whether the inventory has a tab. Nothing reads the columns behind `unused`.
struct InventoryTabProto {
    int32_t inventoryTabIndex = 0;
    int32_t unused = 0;
    int32_t order = 0;
    std::string tabIcon;
    std::string tabName;
    int32_t tabGoodsType = 0;
    int32_t tabDetailValue = 0;
    int32_t tabDetailSubValue = 0;
    int32_t sortOptionGroup = 0;
    int32_t filterOptionGroup = 0;

    int32_t index() const { return inventoryTabIndex; }

    bool Used() const { return unused == 0; }

    // Nothing calls this yet.
    std::string TabName() const;

    FIELDS(InventoryTabProto, (2, inventoryTabIndex), (3, unused), (4, order), (5, tabIcon), (6, tabName),
           (7, tabGoodsType), (8, tabDetailValue), (9, tabDetailSubValue), (10, sortOptionGroup),
           (11, filterOptionGroup))
};
} // namespace TAV::Table::Protocol
