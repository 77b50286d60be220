#pragma once
// shop/...: the goods of the shop. Sent by ItemCalls.
#include "data/messages/CommonRecords.h"
#include "data/messages/MessageBase.h"

namespace TAV::Vyr::Api::Protocol {
// How often the player bought goods.
struct ShopGoodsQty {
    int32_t shopIndex = 0, goodsIndex = 0, buyCount = 0;
    int64_t resetTime = 0; // ms since 1970
    FIELDS(ShopGoodsQty, shopIndex, goodsIndex, buyCount, resetTime)
};

// shop/shopGoodsQtyList
struct ShopGoodsQtyListRequest : WEBAPI::WEBRequestBase {
    int32_t shopIndex = 0;
    FIELDS_OF(ShopGoodsQtyListRequest, WEBRequestBase, shopIndex)
};

struct ShopGoodsQtyListResponse : WEBAPI::WEBResponseBase {
    int64_t serverTime = 0; // ms since 1970
    std::vector<ShopGoodsQty> ShopGoodsQtyList;
    FIELDS_OF(ShopGoodsQtyListResponse, WEBResponseBase, serverTime, ShopGoodsQtyList)
};

// shop/shopGoodsBuy
struct ShopGoodsBuyRequest : WEBAPI::WEBRequestBase {
    int32_t shopIndex = 0, shopGoodsIndex = 0, buyCount = 0, priceType = 0;
    float priceValue = 0;
    FIELDS_OF(ShopGoodsBuyRequest, WEBRequestBase, shopIndex, shopGoodsIndex, buyCount, priceType, priceValue)
};

struct ShopGoodsBuyResponse : WEBAPI::WEBResponseBase {
    int64_t serverTime = 0; // ms since 1970
    std::optional<Protocol::AccountMoney> AccountMoney;
    std::vector<ShopGoodsQty> shopGoodsQtyList;
    std::vector<Item> itemList;
    FIELDS_OF(ShopGoodsBuyResponse, WEBResponseBase, serverTime, AccountMoney, shopGoodsQtyList, itemList)
};
} // namespace TAV::Vyr::Api::Protocol
