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

    std::string Name() const;

    // Returns the layout of the tab. An unknown layout counts as MULTIPLE.
    CorvaneShop_GoodsListType GoodsListType() const;

    // Tells whether the time of sale is now.
    bool CheckSchedule() const;

    // A shop that is hidden in the player's country is never open.
    bool IsOpen() const;

    // Nothing calls this yet.
    CorvaneShop_GoodsListType ShopInterfaceConvertToGoodsList() const { return GoodsListType(); }

    FIELDS(ShopProto, (2, shopIndex), (3, unused), (4, shopName), (5, sortOrder), (6, shopDataType),
           (7, shopInterfaceType), (8, ordinaryShopCehck), (9, useShopOpenTimeText), (10, useShopCloseTimeText),
           (11, useShopOpenTime), (12, useShopCloseTime))
};
} // namespace TAV::Table::Protocol
