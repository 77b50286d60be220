// Authors leave out rows, columns and whole tables of the sample. The servers go on with what is left.
#include "core/ids/goods.h"
#include "peers/World.h"
#include "peers/web/Achievements.h"
#include "peers/web/Points.h"
#include "peers/web/Trade.h"
#include "peers/web/WebApi.h"
#include "tests/support/InstalledContent.h"

#include <gmock/gmock.h>

namespace {
struct SparseTables : testing::Test {
    peers::BuiltContent content = TestContent();
    std::unique_ptr<peers::World> world;
    std::string accountId;

    void EditRows(const std::string& table, const std::function<void(Json& row)>& edit)
    {
        Json rows = ParseJson(content.tableRows[table]);
        for (Json& row : rows)
            edit(row);
        content.tableRows[table] = rows.dump();
    }

    void SignIn()
    {
        world = std::make_unique<peers::World>(peers::WorldOptions{.built = &content});
        accountId = world->Web().SignIn("one").accountId;
    }

    void Change(const std::function<void(peers::Call&)>& change) { world->Web().Change(accountId, change); }

    Json Ask(const std::string& path, const Json& request = Json::object())
    {
        Json reply;
        Change([&](peers::Call& call) { reply = peers::FindWebRule(path)->answer(call, request); });
        return reply;
    }
};

TEST_F(SparseTables, NoMissingTableKeepsAPlayerFromSigningIn)
{
    for (auto& [table, rows] : content.tableRows) {
        SCOPED_TRACE(table);
        const std::string all = std::exchange(rows, "[]");
        SignIn();
        Change([](peers::Call& call) {
            call.account.controllers.at(0).levelUpTime = 1;
            call.account.mysteryBoxes.push_back({.mysteryBoxNo = 99, .mysteryBoxIndex = 1, .status = 1});
            call.account.season.playCount = 1;
        });
        for (const char* path : {"player/profile", "player/lobby"})
            EXPECT_NO_THROW(Ask(path));
        EXPECT_NO_THROW(Change([](peers::Call& call) { peers::AchievementNews(call, true); }));
        rows = all;
    }
}

TEST_F(SparseTables, TheLastRankHoldsForHigherLevels)
{
    content.tableRows["RankTable"] = R"([{"rank": 2, "maxAP": 105}, {"rank": 1, "maxAP": 100}])";
    SignIn();
    Change([](peers::Call& call) { EXPECT_EQ(peers::MaxActionPoints(call.tables, 30), 105); });
}

TEST_F(SparseTables, ABoxHoldsWhatItsChancesSay)
{
    EditRows("ControllerBoxTable", [](Json& row) {
        for (int32_t grade = 1; grade <= 5; ++grade)
            row.erase(fmt::format("getControllerGrade0{}Probability", grade));
        if (row.at("controllerBoxIndex") == 1)
            row["getControllerGrade04Probability"] = 100;
    });
    SignIn();
    for (const auto& [box, grade] : {std::pair{1, 4}, {2, 2}}) {
        Change([&](peers::Call& call) { peers::Give(call, GoodsType::ControllerBox, box, 1); });
        const int64_t assetId = world->Web().AccountOf(accountId).controllerBoxes.back().assetId;
        EXPECT_EQ(Ask("controller/controllerBoxOpen", {{"assetId", assetId}}).at("controllerInfo").at("grade"), grade);
    }
}

// The damage of the first skill is capped by the attack, which this game's fighters can't raise.
TEST_F(SparseTables, AStatIsRaisedFromItsLowestLevelWithoutTheStatThatCapsIt)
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
    Change([](peers::Call& call) { peers::Give(call, GoodsType::Item, Cartridge, 1); });
    Ask("mastery/info", {{"characterIndex", 1}});
    const auto fm = [&] { return world->Web().AccountOf(accountId).money.fm; };
    const auto before = fm();
    const Json request = {{"characterIndex", 1}, {"grade", 1}, {"skillIndex", FirstSkill}, {"useMoneyType", 2}};
    EXPECT_EQ(Ask("mastery/enchant", request).at("masteryInfoDetail").at("skillLevel2"), 2);
    EXPECT_EQ(fm(), before - 4000);
}

TEST_F(SparseTables, WhatMinorsHaveSpentCountsAlsoWhenTheGoodsAreGone)
{
    constexpr int32_t ExceedsLimit = 120104;
    SignIn();
    Ask("player/ageLevelUpdate", {{"AgeLevel", 1}});
    for (int32_t purchase = 0; purchase < 5; ++purchase) {
        const Json reply = Ask("billing/vqbillInitialize", {{"shopGoodsIndex", 22}, {"itemId", "dev.pack3"}});
        const Json order = ParseJson(reply.at("InitializeResult").get<std::string>());
        Ask("billing/vqbillVerify", {{"Purchases", Json::array({order}).dump()}});
    }
    const auto features = world->Web().AccountOf(accountId).features;

    EditRows("ShopGoodsTable", [](Json& row) {
        if (row.at("shopGoodsIndex") == 22)
            row["shopGoodsIndex"] = 999;
    });
    SignIn();
    Change([&](peers::Call& call) { call.account.features = features; });
    EXPECT_THAT(([&] { Ask("billing/vqbillInitialize", {{"shopGoodsIndex", 1}, {"itemId", "dev.pack1"}}); }),
                testing::Throws<peers::Refusal>(testing::Field(&peers::Refusal::code, ExceedsLimit)));
}
} // namespace
