#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A category of a tab of the inventory. Nothing reads these rows yet.
struct InventoryCategoryProto {
    int32_t inventoryCategoryIndex = 0;
    int32_t inventoryTabIndex = 0;
    int32_t sortOrder = 0;
    std::string inventoryCategoryNameTag;
    int32_t tradable = 0;
    std::string tradeFeeIndexReg;
    std::string tradeFeeIndexUse;

    int32_t index() const { return inventoryCategoryIndex; }

    // Nothing calls these yet.

    bool TradeAble() const { return tradable == 1; }

    // Returns the text of the tag, not the tag.
    std::string InventoryCategoryNameTag() const;

    FIELDS(InventoryCategoryProto, (2, inventoryCategoryIndex), (3, inventoryTabIndex), (4, sortOrder),
           (5, inventoryCategoryNameTag), (6, tradable), (7, tradeFeeIndexReg), (8, tradeFeeIndexUse))
};
} // namespace TAV::Table::Protocol
