#pragma once
#include "core/ids.h"

namespace TAV::Table::Protocol {
// A tab of the shop.
struct ShopProto {
    int32_t shopIndex = 0;
    int32_t unused = 0;
    std::string shopName;
    int32_t sortOrder = 0;
    int32_t shopDataType = 0;
    CorvaneShop_GoodsListType shopInterfaceType{};
    int32_t ordinaryShopCehck = 0; // 1 = always open
    std::string useShopOpenTimeText;
    std::string useShopCloseTimeText;
    int64_t useShopOpenTime = 0;  // ms since 1970
    int64_t useShopCloseTime = 0; // ms since 1970

    int32_t index() const { return shopIndex; }

    FIELDS(ShopProto, (2, shopIndex), (3, unused), (4, shopName), (5, sortOrder), (6, shopDataType),
           (7, shopInterfaceType), (8, ordinaryShopCehck), (9, useShopOpenTimeText), (10, useShopCloseTimeText),
           (11, useShopOpenTime), (12, useShopCloseTime))
};
} // namespace TAV::Table::Protocol
