#include "core/ids/goods.h"
#include "net/realtime/responses.pb.h"
#include "servers/Backend.h"
#include "servers/game/MatchPay.h"
#include "servers/web/Account.h"
#include "servers/web/Points.h"
#include "servers/web/Trade.h"
#include "servers/web/WebApi.h"
#include "servers/web/WebRule.h"
#include "servers/web/rules/HistoryRules.h"
#include "tests/support/InstalledContent.h"

#include <gmock/gmock.h>

namespace {
using testing::ElementsAre;
using BattleEnd = c2s::Response::SA_Battle_End;

// Lets a new player with an equipped controller fight on the left side.
struct MatchPay : testing::Test {
    static constexpr int32_t SingleMode = 10001;
    static constexpr int32_t TeamMode = 20001;

    // The clock stands at the beginning of a five minutes' step.
    servers::Backend backend;
    const std::string accountId = backend.Web().SignIn("one").accountId;

    explicit MatchPay(const builder::BuiltContent& content = TestContent())
        : backend({.built = &content, .clock = [] { return int64_t(1'741'176'000'000); }})
    {}

    void SetUp() override
    {
        Change([](servers::Call& call) {
            ControllerItem& controller = call.account.controllers.at(0);
            controller.status = 1;
            controller.efficience = 10;
            controller.luck = controller.comfort = controller.resilience = 5;
        });
    }

    servers::Account Account() { return backend.Web().AccountOf(accountId); }

    void Change(const std::function<void(servers::Call&)>& change) { backend.Web().Change(accountId, change); }

    // In a team match only the first slot is the player's.
    static servers::Match Fought(const std::string& accountId, std::optional<size_t> winner, int32_t modeIndex)
    {
        servers::Match match{.modeIndex = modeIndex, .isTeamMatch = modeIndex == TeamMode, .winner = winner};
        int32_t place = 0;
        for (servers::Match::Slot& slot : match.sides[0].slots) {
            slot.accountId = place == 0 || !match.isTeamMatch ? accountId : "";
            slot.fighter = slot.order = ++place;
        }
        return match;
    }

    // The winner is a side, or nobody after a draw.
    BattleEnd Play(std::optional<size_t> winner, int32_t modeIndex = SingleMode, bool hasDroppedOut = false)
    {
        const servers::Match match = Fought(accountId, winner, modeIndex);
        c2s::Response answer;
        Change([&](servers::Call& call) { fm = PayForMatch(call, {match, 0, hasDroppedOut}, answer); });
        return answer.sa_battle_end();
    }

    std::vector<int32_t> StaminaOfFirstFour()
    {
        std::vector<int32_t> points;
        for (const servers::FighterStamina& fighter : Account().stamina)
            if (fighter.fighter <= 4)
                points.push_back(fighter.points);
        return points;
    }

    // What the last match has brought.
    int32_t fm = 0;
};

TEST_F(MatchPay, FollowsTheResultTheModeAndTheController)
{
    const struct {
        const char* what;
        std::optional<size_t> winner;
        int32_t modeIndex;
        int32_t durability;
        int32_t fm;
        int32_t exp;
        int32_t durabilityAfter;
        int32_t energy;
    } cases[] = {
        // The controller earns 60 %, and adds 15 % to the experience.
        {"a win", 0, SingleMode, 100, 800, 35, 92, 190},
        {"a defeat", 1, SingleMode, 100, 160, 12, 92, 190},
        {"a draw", {}, SingleMode, 100, 160, 12, 92, 190},
        {"a won team match", 0, TeamMode, 100, 1200, 52, 92, 190},
        {"a worn controller", 0, SingleMode, 30, 710, 35, 22, 190},
        {"a broken controller", 0, SingleMode, 7, 500, 30, 0, 200},
    };

    const servers::Account fresh = Account();
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        Change([&](servers::Call& call) {
            call.account = fresh;
            call.account.controllers[0].durability = c.durability;
        });
        const BattleEnd end = Play(c.winner, c.modeIndex);
        EXPECT_EQ(fm, c.fm);
        EXPECT_EQ(end.fm(), fresh.money.fm + c.fm);
        EXPECT_EQ(end.add_exp(), c.exp);
        EXPECT_EQ(end.controller_durability(), c.durabilityAfter);
        EXPECT_EQ(Account().money.energy, c.energy);
    }
}

TEST_F(MatchPay, TheControllersEarningsEndForTheDay)
{
    int32_t matches = 0;
    for (int32_t earned = 0; earned < 1500; earned += fm - 500) {
        ASSERT_LT(++matches, 10);
        Change([](servers::Call& call) {
            call.account.controllers[0].durability = 100;
            call.account.season = {.season = 1, .tier = 1};
        });
        Play(0);
    }
    EXPECT_EQ(matches, 5);
    Play(0);
    EXPECT_EQ(fm, 500);
    backend.Advance(86'400);
    Change([](servers::Call& call) { call.account.controllers[0].durability = 100; });
    Play(0);
    EXPECT_EQ(fm, 800);
}

TEST_F(MatchPay, AControllerEarnsUntilItsEnergyIsGone)
{
    Change([](servers::Call& call) { call.account.money.energy = 5; });
    Play(0);
    EXPECT_EQ(fm, 800);
    EXPECT_EQ(Account().money.energy, 0);
    Play(0);
    EXPECT_EQ(fm, 500);
}

TEST_F(MatchPay, WhoHasDroppedOutPaysAndGetsNothing)
{
    const servers::Account before = Account();
    const BattleEnd end = Play(0, SingleMode, /*hasDroppedOut=*/true);
    EXPECT_EQ(fm, 0);
    EXPECT_EQ(end.action_point(), 95);
    EXPECT_THAT(StaminaOfFirstFour(), ElementsAre(90, 90, 90, 100));
    EXPECT_EQ(end.item_list_size() + end.reward_contents_list_size() + end.mystery_box_list_size(), 0);
    EXPECT_EQ(Account().exp, before.exp);
    EXPECT_EQ(Account().controllers[0].durability, before.controllers[0].durability);
    EXPECT_EQ(Account().season.loseCount, 1);
}

TEST_F(MatchPay, OnlyAFinishedMatchEarnsPointsForThePass)
{
    constexpr int32_t PointsItem = 202;
    const auto points = [&] {
        Change([](servers::Call& call) { servers::FindWebRule("pass/passList")->answer(call, Json::object()); });
        return Account().ItemCount(PointsItem);
    };
    const int32_t before = points();
    Play(1, SingleMode, /*hasDroppedOut=*/true);
    EXPECT_EQ(points(), before);
    Play(1);
    EXPECT_EQ(points(), before + 20);
}

TEST_F(MatchPay, AComputerPlayersAccountStaysAsItWas)
{
    Change([](servers::Call& call) {
        servers::Account guest = call.account;
        guest.accountId = "C00001";
        const servers::Account before = guest;
        servers::Call own{guest, call.accounts, call.tables, call.backend, call.now};
        c2s::Response answer;
        const servers::Match match = Fought(guest.accountId, 0, SingleMode);
        EXPECT_EQ(PayForMatch(own, {match, 0}, answer), 0);
        EXPECT_EQ(Difference(before, guest), "");
        EXPECT_EQ(answer.sa_battle_end().win_team_type(), c2s::TEAM_LEFT);
    });
}

TEST_F(MatchPay, ANewLevelFillsTheActionPointsAndBringsDiamonds)
{
    Change([](servers::Call& call) {
        call.account.exp = 39;
        call.account.money.actionPoint = 3;
    });
    const BattleEnd end = Play(1, TeamMode);
    EXPECT_EQ(end.post_level(), 2);
    EXPECT_EQ(end.action_point_max(), 105);
    EXPECT_EQ(end.action_point(), 105);
    EXPECT_EQ(Account().money.allDia, 110);
    EXPECT_EQ(end.reward_contents_list(1).contents_count(), 10);
    EXPECT_THAT(StaminaOfFirstFour(), ElementsAre(90, 100, 100, 100));
    Change([](servers::Call& call) { EXPECT_EQ(servers::LevelOf(call.tables, 1'000'000), 30); });
}

struct MatchPayByFaultyTables : MatchPay {
    MatchPayByFaultyTables() : MatchPay(Content()) {}

    // Lacks all settings, and has a fighter as the gift for a new level.
    static const builder::BuiltContent& Content()
    {
        static const builder::BuiltContent content = [] {
            builder::BuiltContent changed = TestContent();
            changed.tableRows["ConfigTable"] = changed.tableRows["DurabilityTable"] = "[]";
            changed.tableRows["RewardGroupTable"].insert(1, R"(
                {"rewardGroup": 303, "goodsType": 4, "contentsCountMin": 1, "randomRewardProbability": 10000},)");
            return changed;
        }();
        return content;
    }
};

// Nobody could catch an exception at the end of a match.
TEST_F(MatchPayByFaultyTables, TheRestIsPaid)
{
    constexpr int32_t TierOfOldContent = 99;
    Change([](servers::Call& call) {
        call.account.exp = 39;
        call.account.season.tier = TierOfOldContent;
    });
    const BattleEnd end = Play(0);
    EXPECT_EQ(end.post_level(), 2);
    EXPECT_EQ(fm, 800);
    EXPECT_EQ(Account().controllers[0].durability, 100);
    EXPECT_EQ(Account().money.allDia, 100);
}

struct MatchPayWithOddBoxes : MatchPay {
    MatchPayWithOddBoxes() : MatchPay(Content()) {}

    // A win drops three boxes at once. A defeat drops some whose count was forgotten.
    static const builder::BuiltContent& Content()
    {
        static const builder::BuiltContent content = [] {
            builder::BuiltContent changed = TestContent();
            changed.tableRows["RewardGroupTable"] = R"([
                {"rewardGroup": 301, "goodsType": 10, "goodsTypeIndex": 1, "contentsCountMin": 2,
                 "randomRewardProbability": 10000},
                {"rewardGroup": 301, "goodsType": 10, "goodsTypeIndex": 2, "contentsCountMin": 1,
                 "randomRewardProbability": 10000},
                {"rewardGroup": 302, "goodsType": 10, "goodsTypeIndex": 1, "randomRewardProbability": 10000}])";
            return changed;
        }();
        return content;
    }
};

TEST_F(MatchPayWithOddBoxes, EachBoxThatIsGivenIsReported)
{
    Change([](servers::Call& call) { call.account.mysteryBoxes.clear(); });
    std::vector<int32_t> reported;
    for (const size_t winner : {1, 1, 1, 0, 0, 0}) {
        const BattleEnd end = Play(winner);
        for (const c2s::MysteryBox& box : end.mystery_box_list())
            reported.push_back(box.mystery_box_no());
    }
    std::vector<int32_t> owned;
    for (const MysteryBox& box : Account().mysteryBoxes)
        owned.push_back(box.mysteryBoxNo);
    EXPECT_GE(owned.size(), 3u);
    EXPECT_EQ(reported, owned);
}

TEST_F(MatchPay, TheLastLevelIsNeverMoreThanFull)
{
    for (const auto& [before, gain] : {std::pair{18'590, 10}, {18'600, 0}, {18'660, 0}}) {
        Change([&](servers::Call& call) { call.account.exp = before; });
        const BattleEnd end = Play(0);
        EXPECT_EQ(end.add_exp(), gain) << before;
        EXPECT_EQ(end.post_exp(), 18'600) << before;
    }
}

TEST_F(MatchPay, AMysteryBoxDropsByTheThirdMatchWhileThereIsAPlace)
{
    Change([](servers::Call& call) { call.account.mysteryBoxes.clear(); });
    int32_t matches = 0;
    for (size_t boxes = 0; boxes < 4; boxes = Account().mysteryBoxes.size()) {
        ASSERT_LT(++matches, 13);
        const BattleEnd end = Play(0);
        EXPECT_EQ(end.mystery_box_list_size(), static_cast<int32_t>(Account().mysteryBoxes.size() - boxes));
    }
    for (int32_t match = 0; match < 3; ++match)
        EXPECT_EQ(Play(0).mystery_box_list_size(), 0);
}

TEST_F(MatchPay, ADrawIsNeitherAWinNorADefeat)
{
    Play({});
    const api::CorvaneSeasonInfo season = Account().season;
    EXPECT_EQ(std::tuple(season.playCount, season.winCount, season.loseCount), std::tuple(1, 0, 0));
}

TEST_F(MatchPay, TheFavouritesAreWhomThePlayerPicksMost)
{
    const int32_t season = Account().season.season;
    servers::Match team = Fought(accountId, 0, TeamMode);
    team.sides[0].slots[0].fighter = 5;
    team.sides[0].slots[0].usn = Account().usn;
    const servers::Match::Player player{.accountId = accountId};
    for (const servers::Match& match : {Fought(accountId, 0, SingleMode), team, team})
        Change([&](servers::Call& call) { AddToHistory(call, {match, player}); });
    EXPECT_THAT(FavoriteFightersOf(Account(), season), ElementsAre(5, 1, 2, 3));
    EXPECT_THAT(FavoriteFightersOf(Account(), season + 1), ElementsAre());
}

TEST_F(MatchPay, PointsRecoverAtTheFullFiveMinutes)
{
    Change([](servers::Call& call) {
        call.account.money.actionPoint = 0;
        call.account.money.energy = 190;
        call.account.money.fatigue = 500;
    });
    const auto pointsAfter = [&](double seconds) {
        backend.Advance(seconds);
        Change([](servers::Call&) {});
        return Account().money.actionPoint;
    };
    EXPECT_EQ(pointsAfter(299), 0);
    EXPECT_EQ(pointsAfter(1), 5);
    EXPECT_EQ(pointsAfter(900), 20);
    EXPECT_EQ(Account().money.energy, 200);
    EXPECT_EQ(Account().money.fatigue, 500) << "what lies above the maximum stays";
    EXPECT_THAT(StaminaOfFirstFour(), ElementsAre(140, 140, 140, 140));
    EXPECT_EQ(pointsAfter(86'400), 100);
}
} // namespace
