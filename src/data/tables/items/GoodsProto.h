#pragma once
#include "core/ids.h"

namespace TAV::Table::Protocol {
// A kind of goods. Nothing reads `unused` and order.
struct GoodsProto {
    int32_t goodsIndex = 0;
    int32_t unused = 0; // an ItemViewType
    GoodsType goodsType{};
    int32_t order = 0;
    std::string goodsNameTag;
    std::string goodsDescTag;

    int32_t index() const { return goodsIndex; }

    // Nothing calls this yet.
    ItemViewType InventoryShow() const { return static_cast<ItemViewType>(unused); }

    std::string Name() const;
    std::string Description() const;

    FIELDS(GoodsProto, (2, goodsIndex), (3, unused), (4, goodsType), (5, order), (6, goodsNameTag), (7, goodsDescTag))
};
} // namespace TAV::Table::Protocol
