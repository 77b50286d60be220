#include "core/ids/goods.h"
#include "core/ids/scenes.h"
#include "data/model/goods/Goods.h"
#include "data/model/rewards/RewardData.h"
#include "data/tables/account/AccountLevelingTable.h"
#include "data/tables/items/GoodsTable.h"
#include "data/tables/items/ItemTimeLimitTable.h"
#include "data/tables/items/RewardGroupTable.h"
#include "data/tables/shop/ShopGoodsTable.h"
#include "data/tables/system/LoadingTipTable.h"
#include "tests/ServerClock.h"

#include <gtest/gtest.h>

TEST(ItemTimeLimitTable, WarnsBeforeTheEndAndExpiresAtIt)
{
    using Limits = TableData::ItemTimeLimitTable;
    ServerClock clock;
    const int64_t end = clock.now + 20 * ServerClock::Minute;
    Limits::SetRows({
        // An icon with the item's index has expired already.
        {.itemTimeLimitIndex = 1, .itemIndex = 7, .timeLimitEndTime = 1, .goodsType = GoodsType::ProfileIcon},
        {.itemTimeLimitIndex = 2,
         .itemIndex = 7,
         .timeLimitEndTime = end,
         .showNoticePopup = 1,
         .goodsType = GoodsType::Item},
        {.itemTimeLimitIndex = 3, .itemIndex = 8, .showNoticePopup = 1, .goodsType = GoodsType::Item},
    });
    EXPECT_FALSE(Limits::IsExpired(7));
    EXPECT_FALSE(Limits::IsDrawableNearItem(7, 10));
    EXPECT_EQ(Limits::GetItemTimeLimitNearList(20), std::vector{Limits::Find(2)});

    clock.now = end;
    EXPECT_TRUE(Limits::IsExpired(7));
    EXPECT_FALSE(Limits::IsDrawableNearItem(7, 30));
    EXPECT_FALSE(Limits::IsExpired(8));
}

TEST(ShopGoods, AreShownOnlyWhileTheyCanBeOffered)
{
    ServerClock clock;
    const int64_t now = clock.now;
    TableData::ShopGoodsTable::SetRows({{.shopGoodsIndex = 1, .purchaseLimitCount = -1}});
    using After = CorvaneShop_PostPurchaseProcess;

    struct Case {
        const char* what;
        ShopGoodsProto goods;
        bool isOpen;
    };

    const Case cases[] = {
        {"no times", {.visible = 1}, true},
        {"invisible", {}, false},
        {"opens now", {.visible = 1, .useGoodsOpenTime = now}, true},
        {"opens later", {.visible = 1, .useGoodsOpenTime = now + 1}, false},
        {"closes later", {.visible = 1, .useGoodsCloseTime = now + 1}, true},
        {"closes now", {.visible = 1, .useGoodsOpenTime = 1, .useGoodsCloseTime = now}, false},
        {"sold out and marked", {.postPurchaseProcessing = After::TAG_COMPLETE, .visible = 1}, true},
        {"sold out and gone", {.postPurchaseProcessing = After::DISAPPEAR, .visible = 1}, false},
        {"never sold out", {.purchaseLimitCount = -1, .postPurchaseProcessing = After::DISAPPEAR, .visible = 1}, true},
        {"an unlimited prerequisite has to be bought once", {.beforeGoodsIndex = 1, .visible = 1}, false},
        {"a missing prerequisite", {.beforeGoodsIndex = 2, .visible = 1}, false},
    };
    for (const Case& c : cases)
        EXPECT_EQ(c.goods.IsOpen(), c.isOpen) << c.what;
}

TEST(ShopGoods, RewardsSkipEmptySlotsAndUnknownKinds)
{
    TableData::GoodsTable::SetRows({{.goodsIndex = 1}, {.goodsIndex = 2, .goodsType = GoodsType::Avatar}});
    const ShopGoodsProto offer{
        .goodsType02 = GoodsType::Emoticon, .goodsType06 = GoodsType::Avatar, .goodsId06 = 5, .goodsValue06 = 3};
    const std::vector<GameData::Goods> rewards = offer.Rewards();
    ASSERT_EQ(rewards.size(), 1u);
    EXPECT_EQ(rewards[0].Index, 5);
    EXPECT_EQ(rewards[0].Count, 3);
}

TEST(RewardGroupTable, ListsOnlyRewardsThatAreShownAndCanBeWon)
{
    using Rewards = TableData::RewardGroupTable;
    const auto reward = [](int32_t group, int32_t goodsIndex, int32_t chance, int32_t order) {
        return RewardGroupProto{.rewardGroup = group,
                                .rewardSubGroupRate = 1,
                                .goodsType = GoodsType::Avatar,
                                .goodsTypeIndex = goodsIndex,
                                .contentsCountMin = 2,
                                .contentsCountMax = 9,
                                .randomRewardProbability = chance,
                                .showReward = 1,
                                .rewardDisplaySortOrder = order};
    };
    TableData::GoodsTable::SetRows({{.goodsIndex = 2, .goodsType = GoodsType::Avatar}});
    Rewards::SetRows({reward(1, 11, 5, 2), reward(2, 21, 0, 1), reward(1, 12, 0, 0), reward(1, 13, 5, 1)});
    EXPECT_FALSE(Rewards::FindByRewardGroup(3));
    EXPECT_TRUE(Rewards::FindByRewardGroup(2).value().empty());

    const std::vector<GameData::Goods> inFileOrder = Rewards::GetGoodsListByRewardGroup(1);
    ASSERT_EQ(inFileOrder.size(), 2u);
    EXPECT_EQ(inFileOrder[0].Index, 11);
    EXPECT_EQ(inFileOrder[0].Count, 9);

    std::vector<GameData::RewardData> inDisplayOrder;
    Rewards::CollectByGroup(1, inDisplayOrder);
    ASSERT_EQ(inDisplayOrder.size(), 2u);
    EXPECT_EQ(inDisplayOrder[0].GoodsIndex, 13);
}

TEST(LoadingTipTable, FallsBackToTheFirstTipWhenNoneSuits)
{
    using Tips = TableData::LoadingTipTable;
    const auto tip = [](int32_t index, int32_t from, int32_t to, int32_t isAboutFighter) {
        return LoadingTipProto{.loadingtipIndex = index,
                               .loadingtipType = LoadingTipType::Lobby,
                               .loadingtipStartLevel = from,
                               .loadingtipEndLevel = to,
                               .fighterLoadingTipYn = isAboutFighter};
    };
    TableData::AccountLevelingTable::SetRows({{.accountLevel = 10, .expAccumulate = 100}});
    Tips::SetRows({tip(1, 1, 9, 0), tip(2, 10, 10, 0), tip(3, 11, 20, 0), tip(4, 1, 20, 1)});
    EXPECT_EQ(Tips::FindByLoadingTipTypeList(LoadingTipType::Lobby), std::vector{Tips::Find(2)});
    EXPECT_EQ(Tips::FindByLoadingTipTypeList(LoadingTipType::Challenge), std::vector{Tips::Find(1)});
}
