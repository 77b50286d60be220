#include "data/tables/shop/ShopGoodsProto.h"
#include "data/tables/shop/ShopProto.h"
#include "economy/purchase/ItemRegInfo.h"
#include "economy/purchase/VyrIAPManagerGooglePlay.h"
#include "economy/shop/ShopManager.h"
#include "engine/system/Application.h"
#include "phone/DeviceHost.h"

#include <gtest/gtest.h>

TEST(StorePurchase, ReadsWhatAPcHandsOver)
{
    struct Case {
        const char* data;
        int32_t shop, goods;
        const char* item;
    };

    const Case cases[] = {
        {"game://buy?shopIndex=3&shopGoodsIndex=12&itemId=p1", 3, 12, "p1"},
        {"itemId=p1&shopIndex=3", 3, 0, "p1"},
        {"?shopIndex=x&&broken&itemId=a&itemId=b&", 0, 0, "b"},
        {"game://buy?", 0, 0, ""},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.data);
        const auto info = VYRIAP::ItemRegInfo::FromPCBillingData(c.data);
        EXPECT_EQ(info.shopIndex, c.shop);
        EXPECT_EQ(info.shopGoodsIndex, c.goods);
        EXPECT_EQ(info.itemId, c.item);
    }
}

TEST(StorePurchase, IsAcceptedOnlyByAClearVerdict)
{
    struct Case {
        const char* text;
        bool error;
        int32_t count;
    };

    const Case cases[] = {
        {R"({"results": [{"result": 0}, {"result": "2"}, {"result": ""}]})", false, 3},
        {R"({"results": []})", false, 0},
        {R"({"results": [{"result": 0}, {"result": 1}]})", true, 2},
        {R"({"results": [{"result": "ok"}]})", true, 0},
        {R"({"results": [{}]})", true, 0},
        {R"({"results": 0})", true, 0},
        {"<html>", true, 0},
    };

    // Unreadable verdicts go to the device's crash reporter.
    phone::InstallDeviceHost({});
    for (const Case& c : cases) {
        SCOPED_TRACE(c.text);
        const auto verdict = VYRIAP::VyrIAPManagerGooglePlay::CheckVerifyResultData(c.text);
        EXPECT_EQ(verdict.error, c.error);
        EXPECT_EQ(verdict.count, c.count);
    }
    Application::Reset();
}

TEST(PopupStore, AnOfferEndsWithItsGoodsOrWithTheShop)
{
    struct Case {
        const char* name;
        int64_t shopCloses, goodsClose, offerEnds;
        int32_t isAlwaysOpen = 0;
    };

    const Case cases[] = {
        {"the shop has no end", 0, 5, 5},  {"the shop's end doesn't count", 5, 9, 9, 1},
        {"the goods go first", 9, 5, 5},   {"the shop closes first", 5, 9, 5},
        {"goods without an end", 5, 0, 0},
    };
    for (const Case& c : cases)
        EXPECT_EQ(
            ShopManager::PopupStoreCloseTime({.ordinaryShopCehck = c.isAlwaysOpen, .useShopCloseTime = c.shopCloses},
                                             {.useGoodsCloseTime = c.goodsClose}),
            c.offerEnds)
            << c.name;
}
