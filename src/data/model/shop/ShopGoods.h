#pragma once
#include "core/ids.h"
#include "core/ids/goods.h"
#include "data/model/goods/Goods.h"
#include "data/tables/Fwd.h"

#include <functional>
#include <string>
#include <vector>

namespace CorvaneShop {
using TagType = CorvaneShop_TagType;
using PurchaseResetType = CorvaneShop_PurchaseResetType;
using PostPurchaseProcess = CorvaneShop_PostPurchaseProcess;

// All that one goods card of the shop shows. The values are those of the moment when it was made, so make it again
// after a purchase.
struct ShopGoods {
    using BuyAction = std::function<void(int32_t shopGoodsIndex)>;

    explicit ShopGoods(const ShopGoodsProto& row);

    void SetRewards(const ShopGoodsProto& row);

    void SetOnClickBuyCallback(BuyAction callback) { OnClickBuy = std::move(callback); }

    int32_t Index = 0;
    std::string Name;

    // Such goods are bought from the store with real money, under the product id InAppCode.
    bool IsInAppGoods = false;
    std::string InAppCode;

    std::string Icon;
    std::string Price;

    // Store goods have neither a currency nor its icon.
    ::CurrencyType CurrencyType{};
    std::string CurrencyIcon;

    // The purchase limit is used up.
    bool BuyComplete = false;

    std::string PurchaseLimitString;
    CorvaneShop::TagType TagType{};
    std::string PromotionString;
    BuyAction OnClickBuy;
    std::vector<GameData::Goods> Rewards;
    int64_t EndTime = 0; // ms since 1970
};
} // namespace CorvaneShop
