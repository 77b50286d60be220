// An author of other content writes other tables than the sample's. What the client shows by them is what the servers
// must take and give.
#include "core/ids/goods.h"
#include "core/ids/lobby.h"
#include "net/realtime/responses.pb.h"
#include "servers/Backend.h"
#include "servers/game/MatchPay.h"
#include "servers/web/Calendar.h"
#include "servers/web/Points.h"
#include "servers/web/Settings.h"
#include "servers/web/Trade.h"
#include "servers/web/WebApi.h"
#include "servers/web/WebRule.h"
#include "servers/web/rules/AchievementRules.h"
#include "tests/support/InstalledContent.h"

#include <gmock/gmock.h>

namespace {
using servers::ConfigType;

struct OtherTables : testing::Test {
    static constexpr int64_t Tuesday = 1'741'046'400'000; // 4 March 2025

    builder::BuiltContent content = TestContent();
    std::atomic<int64_t> now = Tuesday;
    std::unique_ptr<servers::Backend> backend;
    std::string accountId;

    void Edit(const std::string& table, const std::function<void(Json& rows)>& edit)
    {
        Json rows = ParseJson(content.tableRows[table]);
        edit(rows);
        content.tableRows[table] = rows.dump();
    }

    void EditRows(const std::string& table, const std::function<void(Json& row)>& edit)
    {
        Edit(table, [&](Json& rows) { std::ranges::for_each(rows, edit); });
    }

    void Set(ConfigType key, const std::string& value1, const std::string& value2 = "")
    {
        const Json row = {{"configIndex", static_cast<int32_t>(key)}, {"value1", value1}, {"value2", value2}};
        Edit("ConfigTable", [&](Json& rows) { rows.insert(rows.begin(), row); });
    }

    void SignIn()
    {
        backend = std::make_unique<servers::Backend>(
            servers::BackendOptions{.built = &content, .clock = [this] { return now.load(); }});
        accountId = backend->Web().SignIn("one").accountId;
    }

    servers::Account Account() { return backend->Web().AccountOf(accountId); }

    void Change(const std::function<void(servers::Call&)>& change) { backend->Web().Change(accountId, change); }

    // The author has changed the tables. What the servers know of the player stays.
    void SignInAgain()
    {
        const servers::Account account = Account();
        SignIn();
        Change([&](servers::Call& call) { call.account = account; });
    }

    void SignInAgainWithout(const std::string& table, const char* column, int32_t index)
    {
        Edit(table, [&](Json& rows) {
            std::erase_if(rows.get_ref<Json::array_t&>(), [&](const Json& row) { return row.at(column) == index; });
        });
        SignInAgain();
    }

    Json Ask(const std::string& path, const Json& request = Json::object())
    {
        Json reply;
        Change([&](servers::Call& call) { reply = servers::FindWebRule(path)->answer(call, request); });
        return reply;
    }

    // Returns what the store reports of the purchase.
    std::string PayInStore(int32_t goodsIndex, const std::string& product)
    {
        const Json reply = Ask("billing/vqbillInitialize", {{"shopGoodsIndex", goodsIndex}, {"itemId", product}});
        return Json::array({ParseJson(reply.at("InitializeResult").get<std::string>())}).dump();
    }

    void WinMatch()
    {
        constexpr int32_t SingleMode = 10001;
        servers::Match match{.modeIndex = SingleMode, .winner = 0};
        int32_t place = 0;
        for (servers::Match::Slot& slot : match.sides[0].slots) {
            slot.accountId = accountId;
            slot.fighter = slot.order = ++place;
        }
        c2s::Response answer;
        Change([&](servers::Call& call) { servers::PayForMatch(call, {match, 0, false}, answer); });
    }
};

TEST_F(OtherTables, ThePricesOfTheConfigurationArePaid)
{
    constexpr int32_t EnergyDrink = 3;
    Set(ConfigType::FM2ZRTFEERATIO, "1000");
    Set(ConfigType::NicknameFreeChangeMaxCount, "0");
    Set(ConfigType::NicknameChangeGoodsTypeIndex, "6;3");
    Set(ConfigType::NicknameChangeGoodsAmount, "1");
    SignIn();
    const servers::Account before = Account();

    Ask("quilvex/exchangeFMtoZRT", {{"exchangeValue", 10'000}, {"exchangeRatio", 1000}, {"exchangePrice", "0.05"}});
    EXPECT_EQ(Account().money.fm, before.money.fm - 10'000);
    EXPECT_EQ(Account().money.allBlackDia, before.money.allBlackDia - 1);

    EXPECT_THROW(Ask("player/nickNameSet", {{"nickName", "Free"}, {"useFreeCount", 1}}), servers::Refusal);
    EXPECT_EQ(Ask("player/nickNameSet", {{"nickName", "Paid"}}).at("remainItem").at("ItemIndex"), EnergyDrink);
    EXPECT_EQ(Account().ItemCount(EnergyDrink), before.ItemCount(EnergyDrink) - 1);
    EXPECT_EQ(Account().money.fm, before.money.fm - 10'000);
}

TEST_F(OtherTables, TheLimitsOfTheConfigurationHold)
{
    Set(ConfigType::ControllerItemDurabilityMax, "200");
    Set(ConfigType::FighterFatigueMax, "50");
    Set(ConfigType::MaxPostOnPage, "3");
    SignIn();
    EXPECT_EQ(Account().controllers.at(0).durability, 200);
    EXPECT_EQ(Ask("player/renew").at("CharacterFatigueList").at(0).at("point"), 50);
    EXPECT_EQ(Ask("post/postRead", {{"pageNo", 1}}).at("postList").size(), 3u);
    EXPECT_EQ(Ask("post/postRead", {{"pageNo", 2}}).at("postList").size(), 1u);
}

TEST_F(OtherTables, AMysteryBoxInAnOldMailIsGivenOnce)
{
    SignIn();
    const size_t boxes = Account().mysteryBoxes.size();
    Change([](servers::Call& call) {
        call.account.features.push_back({"mailbox", R"({"isOpened": true, "posts": [
            {"contentsType": 10, "contentsIndex": 1, "contentsCount": 1, "expireTime": 2524575600000}]})"});
    });
    for (int32_t visit = 0; visit < 2; ++visit)
        EXPECT_TRUE(Ask("post/postRead", {{"pageNo", 1}}).at("postList").empty());
    EXPECT_EQ(Account().mysteryBoxes.size(), boxes + 1);
}

TEST_F(OtherTables, RedDiaIsSoldWhileTheExchangeIsClosed)
{
    Set(ConfigType::ExchangeOpenTime, "6,18:00", "7,18:00");
    SignIn();
    const auto sells = [&](const char* path, const Json& request) {
        try {
            Ask(path, request);
            return true;
        } catch (const servers::Refusal&) {
            return false;
        }
    };
    std::string sold;
    for (int32_t day = 0; day < 7; ++day, now += servers::Day) {
        const bool isRedDiaSold = sells("redDiaStorage/buyExecute", {{"buyRedDia", 2}});
        const bool isExchangeOpen = sells("redDiaStorage/exchangeExecute", {{"useFm", 1000}});
        sold += isRedDiaSold == isExchangeOpen ? '?' : isRedDiaSold ? 'r' : 'b';
    }
    EXPECT_EQ(sold, "rrrrbrr") << "from Tuesday to Monday, at midnight";
}

TEST_F(OtherTables, ALevelUpEndsAlsoWhenItsRowIsGone)
{
    SignIn();
    const int64_t controller = Account().controllers.at(0).assetId;
    Ask("controller/levelUp", {{"assetId", controller}, {"nextLevel", 2}});
    const std::vector<ControllerItem> controllers = Account().controllers;
    EXPECT_GT(controllers.at(0).levelUpTime, now);

    Edit("ControllerLevelTable", [](Json& rows) {
        std::erase_if(rows.get_ref<Json::array_t&>(), [](const Json& row) { return row.at("level") == 1; });
    });
    SignIn();
    Change([&](servers::Call& call) { call.account.controllers = controllers; });
    now += servers::Day;
    Ask("controller/levelUpEnd", {{"assetId", controller}});
    EXPECT_EQ(Account().controllers.at(0).level, 2);
    EXPECT_EQ(Account().controllers.at(0).levelUpTime, 0);
}

// The columns of a price that is nothing are left out.
TEST_F(OtherTables, ALevelThatCostsNothingAndTakesNoTimeIsThereAtOnce)
{
    Edit("ControllerLevelTable", [](Json& rows) {
        for (Json& row : rows)
            for (const char* column : {"lvUpCurrencyIndex", "lvUpCurrencyValue", "lvUpNeedTimeMinute"})
                row.erase(column);
    });
    SignIn();
    const Json reply = Ask("controller/levelUp", {{"assetId", Account().controllers.at(0).assetId}, {"nextLevel", 2}});
    EXPECT_EQ(reply.at("controllerInfo").at("level"), 2);
}

TEST_F(OtherTables, WhatPlayersGetIsInTheTablesWhateverTheNumbers)
{
    const auto renumber = [this](const char* table, const char* column) {
        Edit(table, [&](Json& rows) {
            for (Json& row : rows)
                row[column] = row[column].get<int32_t>() + 100;
        });
    };
    renumber("ControllerBoxTable", "controllerBoxIndex");
    renumber("AccountTitleTable", "accountTitleIndex");
    SignIn();
    const servers::Account account = Account();
    EXPECT_EQ(account.titles.at(0).AccountTitleIndex, 101);
    EXPECT_EQ(account.controllerBoxes.at(0).controllerBoxIndex, 102);
    const Json minted = Ask("controller/minting", {{"assetId1", account.controllers.at(0).assetId},
                                                   {"assetId2", account.controllers.at(2).assetId}});
    EXPECT_EQ(minted.at("controllerBox1").at("controllerBoxIndex"), 102);
}

TEST_F(OtherTables, AGiftIsDrawnAndReachesThePlayerOnce)
{
    // The first day's gift is one of two mystery boxes, which no mail can bring.
    Edit("AttendanceTable", [](Json& rows) { rows.at(0).erase("eventAttendanceDayCount"); });
    Edit("RewardGroupTable", [](Json& rows) {
        std::erase_if(rows.get_ref<Json::array_t&>(), [](const Json& row) { return row.at("rewardGroup") == 201; });
        for (const int32_t box : {1, 2})
            rows.push_back({{"rewardGroup", 201},
                            {"goodsType", static_cast<int32_t>(GoodsType::MysteryBox)},
                            {"goodsTypeIndex", box},
                            {"contentsCountMin", 1},
                            {"contentsCountMax", 1},
                            {"randomRewardType", 1},
                            {"randomRewardProbability", 5000}});
    });
    SignIn();
    const size_t boxes = Account().mysteryBoxes.size();
    const Json mail = Ask("post/postRead", {{"pageNo", 1}}).at("postList");
    Ask("attendance/list");
    Ask("attendance/reward", {{"attendanceIndex", 1}, {"attendanceRewardIndex", 1}});
    EXPECT_EQ(Account().mysteryBoxes.size(), boxes + 1);

    now += servers::Day;
    EXPECT_EQ(Ask("attendance/list").at("attendanceInfoList").at(0).at("stepCount"), 2);
    EXPECT_EQ(Ask("post/postRead", {{"pageNo", 1}}).at("postList"), mail);
}

TEST_F(OtherTables, AnEventRewardsWhatWasDoneInItsTime)
{
    constexpr int64_t NextMonth = servers::StartOfNextMonth(Tuesday);

    const struct {
        const char* what;
        int64_t start;
        int64_t end;
        bool isRewarded;
    } cases[] = {
        {"over", 0, Tuesday, false},
        {"not begun", NextMonth, NextMonth + servers::Week, false},
        {"ends with the month", 0, NextMonth, true},
    };

    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        now = Tuesday;
        Edit("EventAchievementTable", [&](Json& rows) {
            rows.at(0)["startDateTime"] = c.start;
            rows.at(0)["endDateTime"] = c.end;
        });
        SignIn();
        Change([](servers::Call& call) { call.account.season.winCount += 3; });
        const Json mail = Ask("post/postRead", {{"pageNo", 1}}).at("postList");
        now += 29 * servers::Day;
        EXPECT_EQ(Ask("post/postRead", {{"pageNo", 1}}).at("postList") != mail, c.isRewarded);
    }
}

TEST_F(OtherTables, WhatAMasteryEventOwesIsMailedAlsoWhenThePlayerCameBackAfterItsEnd)
{
    Edit("EventFighterMasteryTable", [](Json& rows) { rows.at(0)["endDateTime"] = Tuesday + servers::Week; });
    SignIn();
    const auto raiseMastery = [this](int32_t totalLevel) {
        Change([&](servers::Call& call) {
            call.account.mastery = {{.masteryInfo = FighterMasteryInfo{.characterIndex = 1, .totalLevel = totalLevel}}};
            call.account.lastConnectTime = call.now;
            servers::AchievementNews(call, false);
        });
    };
    const auto mails = [this] { return Ask("post/postRead", {{"pageNo", 1}}).at("postList").size(); };

    // The second phase takes five levels.
    const size_t before = mails();
    raiseMastery(1);
    now += 2 * servers::Week;
    raiseMastery(5);
    now += 2 * servers::Week;
    EXPECT_EQ(mails(), before + 1);
}

TEST_F(OtherTables, WhatAMasteryEventOwesIsMailedAlsoWhenTheEventAndItsPhasesAreGone)
{
    SignIn();
    Change([](servers::Call& call) {
        call.account.mastery = {{.masteryInfo = FighterMasteryInfo{.characterIndex = 1, .totalLevel = 1}}};
        servers::AchievementNews(call, false);
    });
    Edit("EventFighterMasteryPhaseTable", [](Json& rows) { rows = Json::array(); });
    SignInAgainWithout("EventFighterMasteryTable", "eventFighterMasteryIndex", 1);
    const auto mails = [this] { return Ask("post/postRead", {{"pageNo", 1}}).at("postList").size(); };
    const size_t before = mails();
    now += 4 * servers::Week;
    EXPECT_EQ(mails(), before + 1);
}

TEST_F(OtherTables, APhaseThatSeveralMasteryEventsShareIsRewardedOnce)
{
    Edit("EventFighterMasteryTable", [](Json& rows) {
        Json next = rows.at(0);
        next["eventFighterMasteryIndex"] = 2;
        next["startDateTime"] = rows.at(0)["endDateTime"] = servers::StartOfNextMonth(Tuesday);
        rows.insert(rows.begin(), next);
    });
    SignIn();
    const size_t before = Ask("post/postRead", {{"pageNo", 1}}).at("postList").size();
    Change([](servers::Call& call) {
        call.account.mastery = {{.masteryInfo = FighterMasteryInfo{.characterIndex = 1, .totalLevel = 1}}};
        servers::AchievementNews(call, false);
    });
    now = servers::StartOfNextMonth(Tuesday);
    const Json mail = Ask("post/postRead", {{"pageNo", 1}}).at("postList");
    EXPECT_EQ(mail.size(), before + 1);
    EXPECT_EQ(mail.at(0).at("postStringIndex1"), 1) << "the event in which the phase was reached";
}

TEST_F(OtherTables, NoMissingTableKeepsAPlayerFromSigningIn)
{
    for (auto& [table, rows] : content.tableRows) {
        SCOPED_TRACE(table);
        const std::string all = std::exchange(rows, "[]");
        SignIn();
        Change([](servers::Call& call) {
            call.account.controllers.at(0).levelUpTime = 1;
            call.account.mysteryBoxes.push_back({.mysteryBoxNo = 99, .mysteryBoxIndex = 1, .status = 1});
            call.account.season.playCount = 1;
        });
        for (const char* path : {"player/profile", "player/lobby"})
            EXPECT_NO_THROW(Ask(path));
        EXPECT_NO_THROW(Change([](servers::Call& call) { servers::AchievementNews(call, true); }));
        rows = all;
    }
}

TEST_F(OtherTables, EveryLevelHasActionPoints)
{
    const auto pointsOf = [&](const std::string& ranks, int32_t level) {
        content.tableRows["RankTable"] = ranks;
        servers::ServerTables tables(content.tableRows);
        return servers::MaxActionPoints(tables, level);
    };
    const std::string ranks = R"([{"rank": 12, "maxAP": 105}, {"rank": 10, "maxAP": 100}])";
    EXPECT_EQ(pointsOf(ranks, 30), 105);
    EXPECT_EQ(pointsOf(ranks, 11), 100);
    EXPECT_EQ(pointsOf(ranks, 1), 100);
    EXPECT_GT(pointsOf("[]", 1), 0);
}

TEST_F(OtherTables, WithoutTiersAMatchBringsExperience)
{
    content.tableRows["TierTable"] = "[]";
    SignIn();
    WinMatch();
    EXPECT_GT(Account().exp, 0);
}

TEST_F(OtherTables, ExperienceOutlastsTheLossOfItsLevels)
{
    Edit("AccountLevelingTable", [](Json& rows) { rows = Json::array({rows.at(0)}); });
    SignIn();
    Change([](servers::Call& call) { call.account.exp = 5000; });
    EXPECT_EQ(Ask("player/profile").at("PlayerAccount").at("Exp"), 40);
    WinMatch();
    EXPECT_EQ(Account().exp, 5000);
}

TEST_F(OtherTables, MysteryBoxesOfALostKindTakeNoPlace)
{
    SignIn();
    Change([](servers::Call& call) { call.account.mysteryBoxes = {{1, 99}, {2, 99}, {3, 99}, {4, 99}}; });
    EXPECT_TRUE(Ask("controller/equipInfo").at("mysteryBoxList").empty());
    for (int32_t match = 0; match < 3; ++match)
        WinMatch();
    EXPECT_GT(Account().mysteryBoxes.size(), 4u);
}

TEST_F(OtherTables, NeitherBoxesNorMatchesGiveWhatIsGone)
{
    constexpr int32_t RewardBox = 23;
    EditRows("RewardGroupTable", [](Json& row) {
        if (row.at("goodsType") != "Currency")
            row["goodsTypeIndex"] = 999;
    });
    SignIn();
    Change([](servers::Call& call) {
        call.account.mysteryBoxes = {{.mysteryBoxNo = 1, .mysteryBoxIndex = 1, .status = 1}};
        servers::Give(call, GoodsType::Item, RewardBox, 1);
    });
    EXPECT_THROW(Ask("controller/mysteryBoxOpenEndNow", {{"mysteryBoxNo", 1}}), servers::Refusal);
    EXPECT_EQ(Ask("item/rewardBox", {{"itemIndex", RewardBox}}).at("rewardContentsList").size(), 1u) << "the money";
    for (int32_t match = 0; match < 3; ++match)
        WinMatch();
    EXPECT_EQ(Account().mysteryBoxes.size(), 1u);
    EXPECT_GT(Account().exp, 0);
}

TEST_F(OtherTables, ABoxHoldsWhatItsChancesSay)
{
    EditRows("ControllerBoxTable", [](Json& row) {
        for (int32_t grade = 1; grade <= 5; ++grade)
            row.erase(fmt::format("getControllerGrade0{}Probability", grade));
        if (row.at("controllerBoxIndex") == 1)
            row["getControllerGrade04Probability"] = 100;
    });
    SignIn();
    for (const auto& [box, grade] : {std::pair{1, 4}, {2, 2}}) {
        Change([&](servers::Call& call) { servers::Give(call, GoodsType::ControllerBox, box, 1); });
        const int64_t assetId = backend->Web().AccountOf(accountId).controllerBoxes.back().assetId;
        EXPECT_EQ(Ask("controller/controllerBoxOpen", {{"assetId", assetId}}).at("controllerInfo").at("grade"), grade);
    }
}

// The damage of the first skill is capped by the attack, which this game's fighters can't raise.
TEST_F(OtherTables, AStatIsRaisedFromItsLowestLevelWithoutTheStatThatCapsIt)
{
    constexpr int32_t Attack = 1;
    constexpr int32_t FirstSkill = 2;
    constexpr int32_t Cartridge = 7001;
    EditRows("MasteryStatGroupTable", [](Json& row) {
        row["statLevelMin"] = 1;
        if (row.at("masteryStatIndex") == Attack)
            row["masteryStatGroupIndex"] = 99;
    });
    EditRows("MasteryRateTable", [](Json& row) { row["successRate"] = 10'000; });
    SignIn();
    Change([](servers::Call& call) { servers::Give(call, GoodsType::Item, Cartridge, 1); });
    Ask("mastery/info", {{"characterIndex", 1}});
    const auto fm = [&] { return backend->Web().AccountOf(accountId).money.fm; };
    const auto before = fm();
    const Json request = {{"characterIndex", 1}, {"grade", 1}, {"skillIndex", FirstSkill}, {"useMoneyType", 2}};
    EXPECT_EQ(Ask("mastery/enchant", request).at("masteryInfoDetail").at("skillLevel2"), 2);
    EXPECT_EQ(fm(), before - 4000);
}

TEST_F(OtherTables, NobodyPaysForGoodsThatAreGone)
{
    constexpr int32_t EnergyDrink = 3;
    constexpr int32_t SummonTicket = 21;
    constexpr int32_t LastCartridge = 7006;
    Edit("ItemTable", [](Json& rows) {
        std::erase_if(rows.get_ref<Json::array_t&>(), [](const Json& row) {
            const int32_t index = row.at("itemIndex");
            return index == EnergyDrink || (index > 7000 && index < LastCartridge);
        });
    });
    SignIn();
    EXPECT_THROW(
        Ask("shop/shopGoodsBuy", {{"shopGoodsIndex", 2}, {"buyCount", 1}, {"priceType", 10001}, {"priceValue", 3000}}),
        servers::Refusal);
    Change([](servers::Call& call) { servers::Give(call, GoodsType::Item, SummonTicket, 10); });
    const Json drawn[] = {Ask("gacha/gachaPlay", {{"gachaMainIndex", 1}, {"normalCategory", 10}}),
                          Ask("item/summonTicket", {{"itemIndex", SummonTicket}, {"itemQty", 10}})};
    for (const Json& reply : drawn)
        for (const Json& goods : reply.at("rewardContentsList"))
            EXPECT_EQ(goods.at("ContentsIndex"), LastCartridge);
}

TEST_F(OtherTables, WhatMinorsHaveSpentCountsAlsoWhenTheGoodsAreGone)
{
    constexpr int32_t ExceedsLimit = 120104;
    SignIn();
    Ask("player/ageLevelUpdate", {{"AgeLevel", 1}});
    for (int32_t purchase = 0; purchase < 5; ++purchase)
        Ask("billing/vqbillVerify", {{"Purchases", PayInStore(22, "dev.pack3")}});
    SignInAgainWithout("ShopGoodsTable", "shopGoodsIndex", 22);
    EXPECT_THAT(([&] { Ask("billing/vqbillInitialize", {{"shopGoodsIndex", 1}, {"itemId", "dev.pack1"}}); }),
                testing::Throws<servers::Refusal>(testing::Field(&servers::Refusal::code, ExceedsLimit)));
}

TEST_F(OtherTables, APaidPurchaseIsDeliveredAlsoWhenTheGoodsAreGone)
{
    SignIn();
    const std::string paid = PayInStore(21, "dev.pack2");

    // An older version kept only the index of the goods. The third order holds an item that has left the game, too.
    Change([](servers::Call& call) {
        std::string& saved = std::ranges::find(call.account.features, "shop", &api::KeyValueObject::Key)->Value;
        Json shop = ParseJson(saved);
        Json old = shop.at("orders").at(0);
        Json lost = old;
        old["transactionId"] = "old";
        old.erase("goods");
        lost["transactionId"] = "lost";
        lost["goods"].update({{"goodsType01", static_cast<int32_t>(GoodsType::Item)}, {"goodsId01", 999}});
        shop["orders"].push_back(old);
        shop["orders"].push_back(lost);
        saved = shop.dump();
    });
    SignInAgainWithout("ShopGoodsTable", "shopGoodsIndex", 21);

    for (const std::string& purchases :
         {paid, paid, std::string(R"([{"transactionId": "lost"}, {"transactionId": "old"}])")})
        Ask("billing/vqbillVerify", {{"Purchases", purchases}});

    const core::Decimal before = Account().money.dia;
    const Json posts = Ask("post/postRead", {{"pageNo", 1}}).at("postList");
    for (const Json& post : posts)
        if (post.at("postType") == static_cast<int32_t>(PostData_PostType::ShopPurchase))
            Ask("post/postReceive", {{"postNoInfo", post.at("postNo").dump()}});
    EXPECT_EQ(Account().money.dia, before + 550 + 1200 + 600);
}

TEST_F(OtherTables, CompensationCountsInTheShopThatHasSoldTheGoods)
{
    constexpr int32_t SummonTicket = 21;
    SignIn();
    const std::string paid = PayInStore(31, "dev.starter");
    SignInAgainWithout("ItemTable", "itemIndex", SummonTicket);
    const Json counts = Ask("billing/vqbillVerify", {{"Purchases", paid}}).at("ShopGoodsQtyList");
    EXPECT_EQ(counts.at(0).at("shopIndex"), 3);
}

TEST_F(OtherTables, GoodsThatLeaveTheGameWhileTheyLieInTheMailAreRefunded)
{
    constexpr int32_t SummonTicket = 21;
    constexpr auto Dia = static_cast<int32_t>(CurrencyType::DIA);
    constexpr auto Fm = static_cast<int32_t>(CurrencyType::FM);
    const std::string items = content.tableRows["ItemTable"];
    SignIn();
    Ask("billing/vqbillVerify", {{"Purchases", PayInStore(31, "dev.starter")}});
    Ask("shop/shopGoodsBuy", {{"shopGoodsIndex", 3}, {"buyCount", 1}, {"priceType", Dia}, {"priceValue", 10}});
    SignInAgainWithout("ItemTable", "itemIndex", SummonTicket);

    Json posts;
    const auto goods = [&] {
        posts = Ask("post/postRead", {{"pageNo", 1}}).at("postList");
        std::vector<std::pair<int32_t, int32_t>> found;
        for (const Json& post : posts)
            if (post.at("postType") == static_cast<int32_t>(PostData_PostType::ShopPurchase))
                found.emplace_back(post.at("contentsIndex"), post.at("contentsCount"));
        return found;
    };

    // The tickets for diamonds, and the bundle of diamonds, FM and tickets for $2.99.
    EXPECT_THAT(goods(), testing::ElementsAre(std::pair(Dia, 10), std::pair(Dia, 300), std::pair(Fm, 10'000),
                                              std::pair(Dia, 120)));

    // The tickets come back, but not those whose price has been collected.
    Ask("post/postReceive", {{"postNoInfo", posts.at(0).at("postNo").dump()}});
    content.tableRows["ItemTable"] = items;
    SignInAgain();
    EXPECT_THAT(goods(), testing::ElementsAre(std::pair(Dia, 10), std::pair(Dia, 300), std::pair(Fm, 10'000),
                                              std::pair(SummonTicket, 5)));
}

TEST_F(OtherTables, AGiftThatHasLeftTheGameIsInTheMailOnlyWhenItIsBack)
{
    const std::string backgrounds = content.tableRows["LobbyFighterBGTable"];
    const auto countPosts = [&] { return Ask("post/postRead", {{"pageNo", 1}}).at("postList").size(); };
    SignIn();
    const size_t gifts = countPosts();
    SignInAgainWithout("LobbyFighterBGTable", "lobbyFighterBGIndex", 2);
    EXPECT_EQ(countPosts(), gifts - 1);
    content.tableRows["LobbyFighterBGTable"] = backgrounds;
    SignInAgain();
    EXPECT_EQ(countPosts(), gifts);
}

TEST_F(OtherTables, NobodyPaysForGoodsThatCantBeDelivered)
{
    const struct {
        GoodsType type;
        int32_t index;
        int32_t count;
    } cases[] = {
        {GoodsType::Item, 999, 1},
        {GoodsType::MysteryBox, 1, 5000},
    };

    for (const auto& c : cases) {
        EditRows("ShopGoodsTable", [&](Json& row) {
            row["goodsType01"] = static_cast<int32_t>(c.type);
            row["goodsId01"] = c.index;
            row["goodsValue01"] = c.count;
        });
        SignIn();
        EXPECT_THROW(Ask("billing/vqbillInitialize", {{"shopGoodsIndex", 21}, {"itemId", "dev.pack2"}}),
                     servers::Refusal);
        EXPECT_THROW(Ask("shop/shopGoodsBuy", {{"shopGoodsIndex", 3},
                                               {"buyCount", 1},
                                               {"priceType", static_cast<int32_t>(CurrencyType::DIA)},
                                               {"priceValue", 10}}),
                     servers::Refusal);
    }
}
} // namespace
