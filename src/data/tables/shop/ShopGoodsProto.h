#pragma once
#include "core/ids.h"

namespace GameData {
class Goods;
}

namespace TAV::Table::Protocol {
// Goods on sale: price, contents, limits and time of sale. Nothing reads helpIndex and the gift for a first purchase.
struct ShopGoodsProto {
    int32_t shopGoodsIndex = 0;
    int32_t unused = 0;
    int32_t shopIndex = 0;
    int32_t sortOrder = 0;
    std::string goodsName;
    std::string goodsIcon;
    CurrencyType priceType{}; // none = sold for money by the store
    float priceValue = 0;
    std::string priceIndex;  // the store's product
    GoodsType goodsType01{}; // none = an empty slot
    int32_t goodsId01 = 0;
    int32_t goodsValue01 = 0;
    GoodsType goodsType02{};
    int32_t goodsId02 = 0;
    int32_t goodsValue02 = 0;
    GoodsType goodsType03{};
    int32_t goodsId03 = 0;
    int32_t goodsValue03 = 0;
    GoodsType goodsType04{};
    int32_t goodsId04 = 0;
    int32_t goodsValue04 = 0;
    GoodsType goodsType05{};
    int32_t goodsId05 = 0;
    int32_t goodsValue05 = 0;
    GoodsType goodsType06{};
    int32_t goodsId06 = 0;
    int32_t goodsValue06 = 0;
    int32_t purchaseLimitCount = 0; // -1 = no limit
    CorvaneShop_PurchaseResetType purchaseResetType{};
    CorvaneShop_PostPurchaseProcess postPurchaseProcessing{};
    int32_t beforeGoodsIndex = 0; // must be bought first
    int32_t visible = 0;          // 0 = never
    std::string useGoodsOpenTimeText;
    std::string useGoodsCloseTimeText;
    CorvaneShop_TagType newProductCheck{};
    std::string newProductTimeText;
    std::string promotionString;
    int32_t promotionPriceValue = 0; // stands for {0} in the promotion text
    GoodsType firstPurchaseGoodsType01{};
    int32_t firstPurchaseGoodsId01 = 0;
    int32_t firstPurchaseGoodsValue01 = 0;
    int64_t useGoodsOpenTime = 0;  // ms since 1970
    int64_t useGoodsCloseTime = 0; // ms since 1970
    int64_t newProductTime = 0;    // until when the tag shows, ms since 1970
    int32_t helpIndex = 0;

    int32_t index() const { return shopGoodsIndex; }

    struct Slot {
        GoodsType type;
        int32_t id;
        int32_t value;
    };

    // The contents, with the empty slots.
    std::array<Slot, 6> Slots() const
    {
        return {{{goodsType01, goodsId01, goodsValue01},
                 {goodsType02, goodsId02, goodsValue02},
                 {goodsType03, goodsId03, goodsValue03},
                 {goodsType04, goodsId04, goodsValue04},
                 {goodsType05, goodsId05, goodsValue05},
                 {goodsType06, goodsId06, goodsValue06}}};
    }

    bool IsInAppGoods() const { return priceType == CurrencyType{}; }

    bool IsUnlimited() const { return purchaseLimitCount == -1; }

    std::string Name() const;

    // Returns the tag while its time lasts.
    CorvaneShop_TagType TagType() const;

    std::string PromotionString() const;

    // Tells how many purchases are left. The text is empty for goods without a limit.
    std::string PurchaseLimitString() const;

    // Tells whether the player has reached the purchase limit.
    bool BuyComplete() const;

    // Tells whether the time of sale is now.
    bool CheckSchedule() const;

    // Tells whether the shop shows these goods now. Goods with a prerequisite appear once that is sold out.
    bool IsOpen() const;

    // Returns what a purchase gives. Empty slots and unknown kinds of goods are left out.
    std::vector<GameData::Goods> Rewards() const;

    FIELDS(ShopGoodsProto, (2, shopGoodsIndex), (3, unused), (4, shopIndex), (5, sortOrder), (6, goodsName),
           (7, goodsIcon), (8, priceType), (9, priceValue), (10, priceIndex), (11, goodsType01), (12, goodsId01),
           (13, goodsValue01), (14, goodsType02), (15, goodsId02), (16, goodsValue02), (17, goodsType03),
           (18, goodsId03), (19, goodsValue03), (20, goodsType04), (21, goodsId04), (22, goodsValue04),
           (23, goodsType05), (24, goodsId05), (25, goodsValue05), (26, goodsType06), (27, goodsId06),
           (28, goodsValue06), (29, purchaseLimitCount), (30, purchaseResetType), (31, postPurchaseProcessing),
           (32, beforeGoodsIndex), (33, visible), (34, useGoodsOpenTimeText), (35, useGoodsCloseTimeText),
           (36, newProductCheck), (37, newProductTimeText), (38, promotionString), (39, promotionPriceValue),
           (40, firstPurchaseGoodsType01), (41, firstPurchaseGoodsId01), (42, firstPurchaseGoodsValue01),
           (43, useGoodsOpenTime), (44, useGoodsCloseTime), (45, newProductTime), (46, helpIndex))
};
} // namespace TAV::Table::Protocol
