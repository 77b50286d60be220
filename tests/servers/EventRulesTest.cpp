// Lets a new player come back for days and months, and looks at what the servers have on offer.
#include "core/ids/goods.h"
#include "servers/Backend.h"
#include "servers/web/Calendar.h"
#include "servers/web/Trade.h"
#include "servers/web/WebApi.h"
#include "servers/web/rules/AchievementRules.h"
#include "tests/support/InstalledContent.h"

#include <gmock/gmock.h>

namespace {
using testing::ElementsAre;
using testing::UnorderedElementsAre;

struct EventRules : testing::Test {
    static constexpr int64_t Wednesday = 1'741'132'800'000; // 5 March 2025
    static constexpr int32_t UpgradeItem = 201;
    static constexpr int32_t PointsItem = 202;

    std::atomic<int64_t> now = Wednesday;
    servers::Backend backend{{.built = &TestContent(), .clock = [this] { return now.load(); }}};
    const std::string accountId = backend.Web().SignIn("one").accountId;

    void Change(const std::function<void(servers::Call&)>& change) { backend.Web().Change(accountId, change); }

    Json Ask(const std::string& path, const Json& request = Json::object())
    {
        Json reply;
        Change([&](servers::Call& call) {
            reply = servers::FindWebRule(path)->answer(call, request);
            reply["AchievementList"] = WriteJson(servers::AchievementNews(call, false));
        });
        return reply;
    }

    Json Board() { return Ask("attendance/list").at("attendanceInfoList").at(0); }

    Json Pass() { return Ask("pass/passList").at("passInfoList").at(0); }

    // Returns the goods' indexes of the latest ten mails that have this type.
    std::vector<int32_t> Mailed(int32_t postType)
    {
        const Json page = Ask("post/postRead", {{"pageNo", 1}});
        std::vector<int32_t> goods;
        for (const Json& post : page.at("postList"))
            if (post.at("postType") == postType)
                goods.push_back(post.at("contentsIndex"));
        return goods;
    }

    int32_t Points() { return backend.Web().AccountOf(accountId).ItemCount(PointsItem); }
};

TEST_F(EventRules, EveryDayOfAYearHasAGiftAndAPass)
{
    std::vector<int32_t> passes;
    for (int32_t day = 0; day < 365; ++day) {
        SCOPED_TRACE(day);
        const int32_t gift = day % 7 + 1;
        ASSERT_EQ(Board().at("stepCount"), gift);
        ASSERT_EQ(Ask("attendance/reward", {{"attendanceIndex", 1}, {"attendanceRewardIndex", gift}})
                      .at("rewardPostList")
                      .size(),
                  1u);

        const Json pass = Pass();
        ASSERT_LT(now, pass.at("endTime").get<int64_t>());
        if (day % 30 == 0) {
            passes.push_back(pass.at("passMainIndex"));
            EXPECT_EQ(pass.at("rewardPassList"), "");
            EXPECT_EQ(Points(), 30);
        }
        now += servers::Day;
    }
    EXPECT_THAT(passes, ElementsAre(1, 2, 3, 1, 2, 3, 1, 2, 3, 1, 2, 3, 1));
}

TEST_F(EventRules, GiftsThatWereLeftAreMailedAsTheNextWeekBegins)
{
    constexpr int32_t AttendancePost = 2;
    for (int32_t day = 1; day <= 7; ++day) {
        EXPECT_EQ(Board().at("stepCount"), day);
        now += servers::Day;
    }
    Ask("attendance/reward", {{"attendanceIndex", 1}, {"attendanceRewardIndex", 1}});
    EXPECT_EQ(Mailed(AttendancePost).size(), 1u);
    EXPECT_EQ(Board().at("stepCount"), 1);
    EXPECT_EQ(Mailed(AttendancePost).size(), 7u);
}

TEST_F(EventRules, AClockThatWasFarAheadStopsNoGifts)
{
    now += 300 * servers::Day;
    EXPECT_EQ(Board().at("stepCount"), 1);
    now = Wednesday;
    EXPECT_EQ(Board().at("stepCount"), 2);
    EXPECT_EQ(Board().at("stepCount"), 2);
    now += servers::Day;
    EXPECT_EQ(Board().at("stepCount"), 3);
}

TEST_F(EventRules, MailThatHasExpiredWhileTheClockWasAheadComesBack)
{
    const auto read = [&] { return Ask("post/postRead", {{"pageNo", 1}}).at("postList"); };
    const Json welcome = read();
    now += 300 * servers::Day;
    EXPECT_LT(read().size(), welcome.size());
    now = Wednesday;
    EXPECT_EQ(read(), welcome);
}

TEST_F(EventRules, APassOutlivesAClockThatWasAhead)
{
    now += 300 * servers::Day;
    Pass();
    Change([](servers::Call& call) { servers::Give(call, GoodsType::Item, UpgradeItem, 1); });
    now = Wednesday;
    const Json pass = Pass();
    EXPECT_EQ(pass.at("passMainIndex"), 1);
    EXPECT_EQ(pass.at("endTime"), Wednesday + 30 * servers::Day);
    EXPECT_EQ(backend.Web().AccountOf(accountId).ItemCount(UpgradeItem), 1);
}

TEST_F(EventRules, APassEarnsAnewFromMondayOn)
{
    const auto earnedAfter = [&](int32_t days) {
        now += days * servers::Day;
        return Pass().at("weeklyAcquireExp").get<int32_t>();
    };
    EXPECT_EQ(earnedAfter(0), 30);
    EXPECT_EQ(earnedAfter(1), 60);
    EXPECT_EQ(earnedAfter(3), 90);
    EXPECT_EQ(earnedAfter(1), 30);
}

TEST_F(EventRules, AnEndedPassMailsWhatWasEarnedAndTakesItsItemsAlong)
{
    constexpr int32_t PassPost = 20;
    constexpr int32_t Fm = 10001;
    constexpr int32_t Dia = 10021;
    constexpr int32_t EnergyDrink = 3;
    for (const bool isUpgraded : {false, true}) {
        Pass();
        Change([&](servers::Call& call) {
            servers::Give(call, GoodsType::Item, PointsItem, 150);
            servers::Give(call, GoodsType::Item, UpgradeItem, isUpgraded);

            // The last match brings the 20 points that are missing for the third level.
            ++call.account.season.playCount;
        });
        now += 31 * servers::Day;
        Pass();
        if (isUpgraded)
            EXPECT_THAT(Mailed(PassPost), UnorderedElementsAre(Fm, Dia, EnergyDrink));
        else
            EXPECT_THAT(Mailed(PassPost), UnorderedElementsAre(Fm, EnergyDrink));
        EXPECT_EQ(Points(), 30) << "these are for the day's visit";
        EXPECT_EQ(backend.Web().AccountOf(accountId).ItemCount(UpgradeItem), 0);
    }
}

TEST_F(EventRules, EventsBeginAnewWithEachMonth)
{
    constexpr int32_t AchievementPost = 5;
    constexpr int32_t MasteryEventPost = 6;
    constexpr int32_t WinThreeMatches = 90103;
    const auto winAndLearn = [&](int32_t count) {
        Change([&](servers::Call& call) {
            call.account.season.winCount += count;
            call.account.mastery = {{.masteryInfo = FighterMasteryInfo{
                                         .characterIndex = 1, .totalLevel = call.account.TotalMasteryLevel() + count}}};
        });
    };
    const auto wins = [&] {
        int32_t count = -1;
        Change([&](servers::Call& call) {
            for (const AchievementInfo& record : servers::AchievementNews(call, true))
                if (record.AchievementIndex == WinThreeMatches)
                    count = record.ProcessCount;
        });
        return count;
    };
    const auto levels = [&] {
        return Ask("fighterMasteryEvent/info", {{"EventFighterMasteryIndex", 1}}).at("Info").at("Point").get<int32_t>();
    };

    winAndLearn(2);
    EXPECT_EQ(wins(), 2);
    EXPECT_EQ(levels(), 2);

    // The month's last match ends after the last call.
    winAndLearn(1);
    now += 31 * servers::Day;
    EXPECT_EQ(levels(), 0);
    EXPECT_EQ(wins(), 0);
    EXPECT_EQ(Mailed(AchievementPost).size(), 1u);
    EXPECT_EQ(Mailed(MasteryEventPost).size(), 1u);

    winAndLearn(2);
    EXPECT_EQ(wins(), 2);
    EXPECT_EQ(levels(), 2);
}

TEST_F(EventRules, AnOldAccountHasTheEventsOfThisMonth)
{
    // The events had no months when this was saved.
    Change([](servers::Call& call) {
        call.account.features = {
            {"achievements", R"({"records": [{"AchievementIndex": 90103, "ProcessCount": 3, "RewardGiveTime": 1}]})"}};
    });
    now += 31 * servers::Day;
    const Json records = Ask("player/lobby").at("AchievementList");
    EXPECT_EQ(records.at(0).at("ProcessCount"), 0);
    EXPECT_EQ(records.at(0).at("RewardGiveTime"), 0);
}

TEST_F(EventRules, AClockThatWasFarAheadKeepsNoGoodsSoldOut)
{
    // The mystery box can be had three times a day.
    const auto buy = [&] {
        Ask("shop/shopGoodsBuy", {{"shopGoodsIndex", 6}, {"buyCount", 1}, {"priceType", 10001}, {"priceValue", 300}});
    };
    for (const int32_t days : {300, 0}) {
        now = Wednesday + days * servers::Day;
        for (int32_t i = 0; i < 3; ++i)
            buy();
        EXPECT_THROW(buy(), servers::Refusal);
    }
}

TEST_F(EventRules, AClockThatWasAheadHoldsUpNoLevelNoSealAndNoMysteryBox)
{
    const servers::Account account = backend.Web().AccountOf(accountId);
    const int64_t controller = account.controllers[0].assetId;
    const int32_t box = account.mysteryBoxes[0].mysteryBoxNo;
    const Json jewel = {{"type", 2}, {"tokenId", account.jewels[0].tokenId}};
    now = Wednesday + 300 * servers::Day;
    Ask("controller/mysteryBoxOpen", {{"mysteryBoxNo", box}});

    // A clock that is set to another time zone is hours ahead.
    now = Wednesday + servers::Day / 3;
    Ask("controller/levelUp", {{"assetId", controller}, {"nextLevel", 2}});
    Ask("quilvex/seal", jewel);
    Ask("quilvex/unseal", jewel);

    now = Wednesday;
    Ask("player/profile");
    now += servers::Day / 24;
    EXPECT_EQ(Ask("player/profile").at("controllerList").at(0).at("level"), 2);
    EXPECT_NO_THROW(Ask("quilvex/seal", jewel));
    EXPECT_NO_THROW(Ask("controller/mysteryBoxOpenEnd", {{"mysteryBoxNo", box}}));
}

TEST_F(EventRules, AClockThatWasAheadHoldsUpNoExchange)
{
    const auto exchangeAndRefresh = [&] {
        Ask("redDiaStorage/exchangeExecute", {{"useFm", 1000}});
        return Ask("redDiaStorage/exchangeRefresh").at("executeRemain");
    };
    now = Wednesday + 7 * servers::Day;
    Ask("redDiaStorage/exchangeRefresh");
    now = Wednesday;
    EXPECT_EQ(exchangeAndRefresh(), 50'000);
    EXPECT_EQ(exchangeAndRefresh(), 49'000) << "the cool-down runs";
}

TEST_F(EventRules, GoodsThatAnOldAccountHasBoughtUpAreOnSaleAgain)
{
    // The lobby's offer had no period when this was saved.
    Change([](servers::Call& call) {
        call.account.features.push_back(
            {"shop", R"({"counts": [{"shopIndex": 4, "goodsIndex": 8, "buyCount": 3, "resetTime": 0}]})"});
    });
    EXPECT_TRUE(Ask("shop/shopGoodsQtyList").at("ShopGoodsQtyList").empty());
}

TEST_F(EventRules, ANewSeasonKeepsTheRecordOfTheLast)
{
    constexpr int32_t SeasonPost = 3;
    constexpr int32_t Gold5 = 11;
    const auto ownRank = [&](int32_t season) {
        return Ask("rank/mmrRanking", {{"targetSeason", season}, {"tierIndex", Gold5}})
            .value("myCurrentRankingInfo", Json());
    };
    Change([](servers::Call& call) {
        call.account.season = {.season = 1, .tier = Gold5, .mmr = 1000, .winCount = 20, .playCount = 40};
    });
    EXPECT_EQ(Ask("player/lobby").at("seasonChange"), 0);
    EXPECT_TRUE(ownRank(2).is_null());

    // A match that has begun in the last season ends in the new one.
    now += 13 * servers::Week;
    Change([](servers::Call& call) { ++call.account.season.playCount; });
    const Json lobby = Ask("player/lobby");
    EXPECT_EQ(lobby.at("season").at("season"), 2);
    EXPECT_EQ(lobby.at("seasonInfo").at("mmr"), 500);
    EXPECT_EQ(lobby.at("seasonInfo").at("playCount"), 1);
    EXPECT_EQ(lobby.at("beforeSeasonInfo").at("tier"), Gold5);
    EXPECT_EQ(lobby.at("seasonChange"), 1);
    EXPECT_EQ(Ask("player/lobby").at("seasonChange"), 0) << "the player has been told";
    EXPECT_EQ(Mailed(SeasonPost).size(), 1u);
    EXPECT_EQ(ownRank(1).at("previousRankNo"), -1) << "a newcomer";
    EXPECT_EQ(ownRank(2).at("previousRankNo"), 0);
    EXPECT_EQ(backend.Web().AccountOf(accountId).Career().playCount, 41);

    now += 10 * 365 * servers::Day;
    const Json last = Ask("player/lobby").at("season");
    EXPECT_EQ(last.at("season"), 40);
    EXPECT_EQ(last.at("endDate"), 0);
}

TEST_F(EventRules, TheRatingFallsOnceHoweverOftenAPlayerOnlyLooksIn)
{
    Change([](servers::Call& call) { call.account.season = {.season = 1, .mmr = 1000, .playCount = 1}; });
    for (const int32_t season : {2, 3, 2}) {
        now = Wednesday + (season - 1) * 13 * servers::Week;
        const Json lobby = Ask("player/lobby");
        EXPECT_EQ(lobby.at("seasonInfo").at("season"), season);
        EXPECT_EQ(lobby.at("seasonInfo").at("mmr"), 500);
    }
}

TEST_F(EventRules, NoMatchIsForgottenAfterAClockWasAhead)
{
    const auto play = [&] {
        Change([](servers::Call& call) { ++call.account.season.playCount; });
        return Ask("player/lobby").at("seasonInfo");
    };
    for (const int32_t playedBefore : {0, 2}) {
        now = Wednesday + 13 * servers::Week;
        EXPECT_EQ(play().at("season"), 2);
        now = Wednesday;
        const Json record = play();
        EXPECT_EQ(record.at("season"), 1);
        EXPECT_EQ(record.at("playCount"), playedBefore + 2);
    }
}
} // namespace
