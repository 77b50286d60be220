#include "data/messages/HistoryMessages.h"
#include "engine/base/Files.h"
#include "engine/services/Http.h"
#include "servers/delivery/DeliveryNetwork.h"
#include "servers/game/GameServer.h"
#include "servers/game/MatchOffice.h"
#include "servers/lobby/ComputerPlayers.h"
#include "servers/lobby/LobbyServer.h"
#include "servers/web/Points.h"
#include "servers/web/WebRule.h"
#include "servers/web/rules/HistoryRules.h"
#include "tests/support/InstalledContent.h"
#include "tests/support/WirePlayer.h"

#include <deque>
#include <set>
#include <thread>

#include <gmock/gmock.h>

namespace {
using testing::ElementsAre;

struct MatchServers : testing::Test {
    // The side that has lost a round.
    enum Loser { Left, Right, Nobody };

    // The clock stands at 5 March 2025 until a test moves it.
    std::atomic<int64_t> systemTime = 1'741'176'000'000;
    servers::Backend backend;
    WirePlayer a{backend, "a"};
    WirePlayer b;

    explicit MatchServers(bool isRivalComputer = false, const builder::BuiltContent& content = TestContent())
        : backend({.built = &content, .clock = [this] { return systemTime.load(); }}),
          b(backend, isRivalComputer ? backend.Web().InviteRival(a.accountId, {}).playerId : "b")
    {}

    void Meet(int32_t modeIndex = WirePlayer::SingleMode)
    {
        a.Search(modeIndex);
        b.Search(modeIndex);
        a.Answer(true);
        b.Answer(true);
        a.EnterRoom(true);
        b.EnterRoom();
        a.game->Await(c2s::MATCH_ROOM_ENTER_NOTIFY);
    }

    // Both send the request, and get the notice.
    c2s::Response Both(c2s::MessageType request, c2s::MessageType notice)
    {
        a.game->Send(request);
        b.game->Send(request);
        b.game->Await(notice);
        return a.game->Await(notice);
    }

    c2s::Response::MatchSequenceCompleteNotify StartSingleMatch()
    {
        Meet();
        a.PickAndConfirm({1, 2, 3});
        b.PickAndConfirm({4, 5, 1});
        a.SendOrder({2, 3, 1});
        b.SendOrder({1, 1, 1});
        const c2s::Response setUp = a.game->Await(c2s::MATCH_SEQUENCE_COMPLETE_NOTIFY);
        b.game->Await(c2s::MATCH_SEQUENCE_COMPLETE_NOTIFY);
        Both(c2s::LOADING_COMPLETE, c2s::BATTLE_START);
        return setUp.match_sequence_complete_notify();
    }

    void StartRound() { Both(c2s::ROUND_READY, c2s::ROUND_START); }

    void Report(WirePlayer& player, Loser loser, int32_t frame = 600, int32_t hp = 70)
    {
        c2s::Request request;
        request.mutable_cq_round_end()->set_loseteamside(loser);
        request.mutable_cq_round_end()->set_endframe(frame);
        c2s::User_Check_Data& figures = *request.mutable_cq_round_end()->add_user_check_data_list();
        figures.set_account_id(a.accountId);
        figures.set_hp(hp);
        player.game->Send(c2s::ROUND_END, request);
    }

    // Returns "next", "extra" or "over".
    std::string WhatFollows()
    {
        b.game->Await(c2s::ACCEPT_NEXT_ROUND);
        const auto next = a.game->Await(c2s::ACCEPT_NEXT_ROUND).match_accept_next_round_notify();
        return next.is_round_end() ? "over" : next.is_extra_round() ? "extra" : "next";
    }

    std::string PlayRound(Loser loser)
    {
        StartRound();
        Report(a, loser);
        Report(b, loser);
        return WhatFollows();
    }

    static std::vector<std::string> InputsOf(WirePlayer& player)
    {
        std::vector<std::string> blocks;
        for (const c2s::Response& message : player.game->Drain())
            if (message.type() == c2s::INPUT_KEY_SYNC)
                blocks.push_back(message.sn_input_key_sync().byte_arr_message().byte_arr_message());
        return blocks;
    }

    static c2s::eRESULT_TYPE RefusalFor(WirePlayer& player)
    {
        return player.lobby.Await(c2s::MATCH_ACCEPT_REFUSE_NOTIFY).match_accept_refuse_notify().result_type();
    }

    static c2s::eLEAVE_ROOM_TYPE KickFor(WirePlayer& player)
    {
        const auto kick = player.game->Await(c2s::PLAYER_KICK).sn_player_kick();
        EXPECT_EQ(kick.account_id(), player.accountId);
        EXPECT_FALSE(player.game->Next());
        EXPECT_TRUE(player.game->IsClosed());
        return kick.kick_type();
    }

    Json HistoryOf(const WirePlayer& player, const std::string& path, int32_t modeIndex, int32_t page = 1)
    {
        Json answer;
        backend.Web().Change(player.accountId, [&](servers::Call& call) {
            answer =
                servers::FindWebRule(path)->answer(call, {{"season", 1}, {"pageNo", page}, {"modeIndex", modeIndex}});
        });
        return answer;
    }

    servers::Match LastMatch() { return backend.Game().Matches().back(); }

    // Asks like a client that has connected anew.
    static void AskForLostResult(WireClient& connection, const WirePlayer& player, int32_t roomId)
    {
        c2s::Request request;
        request.mutable_cq_battle_result_request()->set_account_id(fmt::format("{},{}", player.accountId, roomId));
        connection.Send(c2s::BATTLE_RESULT_REQUEST, request);
    }

    void AwaitDecision()
    {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (!LastMatch().isDecided && std::chrono::steady_clock::now() < end)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        EXPECT_TRUE(LastMatch().isDecided);
    }
};

TEST_F(MatchServers, PairOnlyThoseWhoSearchInOneMode)
{
    WirePlayer c(backend, "c");
    EXPECT_EQ(a.Search(7).result_type(), c2s::MATCH_NOT_FIND_MODE);
    backend.On("lobby MATCH_REQUEST").Code(c2s::MATCH_NOT_ENOUGH_FATIGUE);
    EXPECT_EQ(a.Search().result_type(), c2s::MATCH_NOT_ENOUGH_FATIGUE);
    EXPECT_EQ(b.Search().waiting_time(), 10);
    b.lobby.Send(c2s::MATCH_CANCEL_REQUEST);
    EXPECT_TRUE(b.lobby.Await(c2s::MATCH_CANCEL_RESPONSE).has_match_cancel_response());
    c.Search(WirePlayer::TeamMode);
    b.Search();
    backend.Advance(4);
    a.Search();

    a.Answer(true);
    b.Answer(true);
    EXPECT_EQ(a.EnterRoom().user_info_list_size(), 2);
    EXPECT_FALSE(a.isLeft) << "the one who has waited longer is left";
    EXPECT_EQ(WirePlayer(backend, "d").Search().waiting_time(), 5) << "what the last match took";
    EXPECT_TRUE(c.lobby.Drain().empty());

    for (const std::string& account : {c.accountId, a.accountId}) {
        WireClient intruder(backend.Game().Port());
        c2s::Request login;
        login.mutable_cq_client_connect_info()->set_account_id(account);
        intruder.Send(c2s::CLIENT_CONNECT_INFO, login);
        EXPECT_NE(intruder.Await(c2s::CLIENT_CONNECT_INFO).sa_client_connect_info().result_type(), c2s::SUCCESS);
    }
}

TEST_F(MatchServers, PunishWhoRefusesOrIsLateWhileTheOtherSearchesOn)
{
    a.Search();
    for (const bool isLate : {false, true}) {
        ASSERT_EQ(b.Search().result_type(), c2s::SUCCESS);
        a.Answer(true);
        a.lobby.Drain();
        if (isLate)
            backend.Advance(17);
        else
            b.Answer(false);
        EXPECT_EQ(RefusalFor(a), c2s::MATCH_REFUSE_USER_CONTINUE_MATCH);
        EXPECT_EQ(RefusalFor(b), c2s::MATCH_REFUSE_PENALTY);
        systemTime += 3'600'000; // Somebody sets the system's clock, which ends no penalty.
        backend.Advance(20);
        EXPECT_EQ(b.Search().penalty_time(), 10);
        backend.Advance(10);
    }
}

// A client declines by itself when the time is over, and one of the two is the first.
TEST_F(MatchServers, PunishBothWhoLetTheTimeToAcceptRunOut)
{
    a.Search();
    b.Search();
    for (WirePlayer* player : {&a, &b})
        player->lobby.Await(c2s::MATCH_READY_NOTIFY);
    backend.Advance(15);
    for (WirePlayer* player : {&a, &b})
        player->SendAnswer(false);
    for (WirePlayer* player : {&a, &b})
        EXPECT_EQ(RefusalFor(*player), c2s::MATCH_REFUSE_PENALTY);
}

TEST_F(MatchServers, KickBothWhenATeamStaysIncomplete)
{
    Meet();
    a.PickAndConfirm({1, 2, 3});
    EXPECT_EQ(a.Pick(1, 4), c2s::MATCH_NOT_SELECT_TIME);
    EXPECT_EQ(b.Pick(1, 1), c2s::SUCCESS);
    EXPECT_EQ(b.Pick(2, 1), c2s::MATCH_ALREADY_SELECT_CHAR);
    EXPECT_EQ(b.Pick(2, 999), c2s::MATCH_INVALID_SELECT_CHAR);
    EXPECT_EQ(b.Pick(0, 2), c2s::MATCH_INVALID_TEAM_SLOT_TYPE);
    EXPECT_EQ(b.Pick(4, 2), c2s::MATCH_INVALID_TEAM_SLOT_TYPE);
    b.PickAndConfirm({});

    backend.Advance(30);
    EXPECT_EQ(KickFor(a), c2s::KICK_MATCH_RETRY);
    EXPECT_EQ(KickFor(b), c2s::KICK_MATCH_DODGE_PENALTY);
    EXPECT_EQ(RefusalFor(a), c2s::MATCH_REFUSE_USER_CONTINUE_MATCH);

    const auto refusal = b.Search();
    EXPECT_EQ(refusal.result_type(), c2s::MATCH_DODGE_PENALTY);
    EXPECT_EQ(refusal.penalty_time(), 60);
    backend.Advance(60);
    b.Search();
    a.Answer(true);
}

// A client greets the fighter of a notice that holds no other.
TEST_F(MatchServers, AnnounceEachPickAlone)
{
    Meet();
    for (const int32_t slot : {1, 2}) {
        a.Pick(slot, slot + 3);
        const auto change = b.game->Await(c2s::MATCH_CHARACTER_CHANGE_NOTIFY).match_character_change_notify();
        ASSERT_EQ(change.character_info_list_size(), 1);
        EXPECT_EQ(change.character_info_list(0).team_slot_type(), slot);
        EXPECT_EQ(change.character_info_list(0).index(), slot + 3);
    }
}

TEST_F(MatchServers, CallOffAMatchThatLosesAPlayerBeforeItsFirstRound)
{
    StartSingleMatch();
    a.game->Send(c2s::ROUND_READY);
    a.game->Drain();
    backend.Advance(30);
    EXPECT_EQ(KickFor(a), c2s::KICK_LOADING_TIMEOUT) << "its search is over";
    b.game->Drain();
    EXPECT_TRUE(b.game->IsClosed());
    EXPECT_FALSE(LastMatch().isDecided);
    EXPECT_EQ(backend.Web().AccountOf(a.accountId).season.playCount, 0);
}

TEST_F(MatchServers, PlayASingleMatchAndKeepItsResult)
{
    backend.Web().Change(a.accountId, [](servers::Call& call) {
        call.account.mastery = {{FighterMasteryInfo{7, 2}, {{1, 3, 4}, {2, 3}}}, {FighterMasteryInfo{0, 6}, {}}};
        call.account.accountJewel = {.stat2 = 5};
        call.account.pastSeasons = {{.tier = 7}};
    });
    const auto setUp = StartSingleMatch();
    std::vector<int32_t> orders;
    for (const auto& entry : setUp.match_sequence_list())
        orders.push_back(entry.character_order());
    EXPECT_THAT(orders, ElementsAre(2, 3, 1, 1, 2, 3));
    EXPECT_TRUE(setUp.client_option_list().at(0).is_auto_guard());
    EXPECT_FALSE(setUp.client_option_list().at(1).is_auto_guard());
    ASSERT_EQ(setUp.match_skill_list().at(0).skill_char_list_size(), 1) << "only those who fight";
    const auto& boards = setUp.match_skill_list(0).skill_char_list(0).skill_tier_list();
    ASSERT_EQ(boards.size(), 1) << "only those of the tiers that the player has reached";
    EXPECT_EQ(boards[0].skill_level_list(1).skill_level(), 4);
    EXPECT_EQ(setUp.match_jewelry_list().at(0).stat2(), 5);
    EXPECT_EQ(setUp.account_profile_list().at(0).prev_tier_index(), 7);

    const int64_t fm = backend.Web().AccountOf(a.accountId).money.fm;

    // Of these inputs one comes too early, one twice, one for the wrong side, one is cut short, and one leaves out a
    // frame.
    const auto block = [](int32_t frame) { return WirePlayer::Block(true, frame, 1); };
    a.SendInput(block(4));
    StartRound();
    for (const std::string& each :
         {block(4), block(4), WirePlayer::Block(false, 5), block(5).substr(1), block(6), block(5)})
        a.SendInput(each);
    EXPECT_THAT(InputsOf(a), ElementsAre());
    EXPECT_THAT(InputsOf(b), ElementsAre(block(4), block(5)));
    Report(a, Right);
    Report(b, Right);
    EXPECT_EQ(WhatFollows(), "next");
    EXPECT_EQ(PlayRound(Left), "next");
    EXPECT_EQ(PlayRound(Nobody), "extra");
    EXPECT_EQ(PlayRound(Right), "over");
    EXPECT_FALSE(LastMatch().isOutOfStep);

    Both(c2s::BATTLE_END, c2s::BATTLE_END);
    const auto end = Both(c2s::BATTLE_END, c2s::BATTLE_END).sa_battle_end();
    EXPECT_EQ(end.win_team_type(), c2s::TEAM_LEFT);
    EXPECT_EQ(end.fm(), fm + 500) << "who asks twice is paid once";
    EXPECT_EQ(backend.Web().AccountOf(b.accountId).money.fm, fm + 100);

    const std::string path = "player/singleBattleHistoryInfo";
    const Json record = HistoryOf(b, path, WirePlayer::SingleMode)["SingleBattleHistoryList"].at(0);
    EXPECT_EQ(record["Position"], 2);
    EXPECT_EQ(record["BattleResult"], 0);
    EXPECT_EQ(record["TargetCharacterIndex1"], 3) << "fighters are listed as they fought";
    EXPECT_EQ(record["RoundData"].size(), 4u);
    EXPECT_EQ(record["ReplayFileName"], "1.bin");
    EXPECT_TRUE(HistoryOf(b, path, WirePlayer::SingleMode, 2)["SingleBattleHistoryList"].empty());
}

TEST_F(MatchServers, LetTheOtherSideMoveFirstInTheNextMatch)
{
    const bool isLeftFirst = StartSingleMatch().is_update_order();
    EXPECT_EQ(PlayRound(Right), "next");
    EXPECT_EQ(PlayRound(Right), "over");
    Both(c2s::BATTLE_END, c2s::BATTLE_END);
    EXPECT_NE(StartSingleMatch().is_update_order(), isLeftFirst);
}

TEST_F(MatchServers, MarkARoomWhoseReportsDiffer)
{
    StartSingleMatch();
    StartRound();
    Report(a, Right, 600, 70);
    Report(b, Right, 600, 71);
    WhatFollows();
    EXPECT_TRUE(LastMatch().isOutOfStep);

    StartRound();
    Report(a, Right, 600);
    Report(b, Left, 599);
    EXPECT_EQ(a.game->Await(c2s::ROUND_END).sn_round_end().roundendframe(), 599);
    EXPECT_EQ(WhatFollows(), "next");
}

TEST_F(MatchServers, GiveTheWinToWhoStaysWhenTheOtherFallsSilent)
{
    StartSingleMatch();
    EXPECT_EQ(PlayRound(Right), "next");
    StartRound();
    a.SendInput(WirePlayer::Block(true, 4));
    b.SendInput(WirePlayer::Block(false, 4));
    b.SendInput(WirePlayer::Block(false, 5));
    a.game->Drain();
    b.game->Drain();

    const int64_t fm = backend.Web().AccountOf(a.accountId).money.fm;
    backend.Advance(2);
    b.game->Await(c2s::PING_DELAY_NOTIFY);
    backend.Advance(28);
    EXPECT_EQ(b.game->Await(c2s::USER_DISCONNECT_NOTIFY).user_disconnect_notify().account_id(), a.accountId);
    EXPECT_TRUE(b.game->Drain().empty());
    backend.Advance(10);
    EXPECT_EQ(b.game->Await(c2s::ROUND_END).sn_round_end().roundendframe(), 4);
    EXPECT_TRUE(b.game->Await(c2s::ACCEPT_NEXT_ROUND).match_accept_next_round_notify().is_round_end());
    b.game->Send(c2s::BATTLE_END);
    EXPECT_EQ(b.game->Await(c2s::BATTLE_END).sa_battle_end().win_team_type(), c2s::TEAM_RIGHT);
    EXPECT_EQ(backend.Web().AccountOf(a.accountId).money.fm, fm);
}

// A client drops an input that comes too early, and waits for it in vain.
TEST_F(MatchServers, ThrowOutWhoSendsInputsFarAheadAndNotTheOther)
{
    StartSingleMatch();
    StartRound();
    for (int32_t frame = 4; frame < 100; ++frame)
        a.SendInput(WirePlayer::Block(true, frame));
    a.game->Drain();
    EXPECT_EQ(InputsOf(b).size(), 15u) << "as many as a client guesses, and those of the delay";
    for (int32_t frame = 4; frame < 30; ++frame)
        b.SendInput(WirePlayer::Block(false, frame));
    b.game->Drain();
    backend.Advance(30);
    EXPECT_EQ(b.game->Await(c2s::USER_DISCONNECT_NOTIFY).user_disconnect_notify().account_id(), a.accountId);
}

struct MatchWithLowSettings : MatchServers {
    MatchWithLowSettings() : MatchServers(/*isRivalComputer=*/false, Content()) {}

    static const builder::BuiltContent& Content()
    {
        static const builder::BuiltContent content = [] {
            builder::BuiltContent changed = TestContent();
            changed.tableRows["ConfigTable"].insert(1, R"(
                {"configIndex": 191002, "value1": "0"},
                {"configIndex": 191003, "value1": "-1"},)");
            return changed;
        }();
        return content;
    }
};

// The clients then guess one input, and do without a delay. A server that relayed none would stop the fight.
TEST_F(MatchWithLowSettings, RelaysTheOneInputByWhichAClientIsAhead)
{
    StartSingleMatch();
    StartRound();
    a.SendInput(WirePlayer::Block(true, 1));
    a.SendInput(WirePlayer::Block(true, 2));
    a.game->Drain();
    EXPECT_THAT(InputsOf(b), ElementsAre(WirePlayer::Block(true, 1)));
}

struct MatchByOtherRules : MatchServers {
    MatchByOtherRules() : MatchServers(/*isRivalComputer=*/false, Content()) {}

    // The players have a minute for their orders, and the winner of a round stays. The table names more players than a
    // match has seats.
    static const builder::BuiltContent& Content()
    {
        static const builder::BuiltContent content = [] {
            builder::BuiltContent changed = TestContent();
            changed.tableRows["ConfigTable"].insert(1, R"({"configIndex": 1010004, "value1": "60"},)");
            Json modes = ParseJson(changed.tableRows["ModeTable"]);
            modes.at(0)["modeSubType"] = 0;
            modes.at(0)["entryUserCount"] = 8;
            changed.tableRows["ModeTable"] = modes.dump();
            return changed;
        }();
        return content;
    }
};

TEST_F(MatchByOtherRules, WaitsForTheOrdersAndLetsTheWinnerStay)
{
    Meet();
    a.PickAndConfirm({1, 2, 3});
    b.PickAndConfirm({4, 5, 1});
    backend.Advance(62);
    for (WirePlayer* player : {&a, &b})
        player->SendOrder({1, 2, 3});
    for (WirePlayer* player : {&a, &b})
        player->game->Await(c2s::MATCH_SEQUENCE_COMPLETE_NOTIFY);
    Both(c2s::LOADING_COMPLETE, c2s::BATTLE_START);
    PlayRound(Right);
    PlayRound(Left);
    EXPECT_EQ(PlayRound(Nobody), "extra");
    PlayRound(Left);
    EXPECT_THAT(LastMatch().rounds.at(1).fighters, ElementsAre(1, 5));
    EXPECT_THAT(LastMatch().rounds.at(3).fighters, ElementsAre(2, 5)) << "as in the draw before";
}

TEST_F(MatchServers, TellWhoHasReportedThatTheOthersReportIsMissing)
{
    StartSingleMatch();
    StartRound();
    a.SendInput(WirePlayer::Block(true, 4));
    b.SendInput(WirePlayer::Block(false, 4));
    b.SendInput(WirePlayer::Block(false, 5));
    b.game->Drain();
    Report(a, Left, 4);
    a.game->Drain();
    backend.Advance(2);
    a.game->Await(c2s::PING_DELAY_NOTIFY);
}

TEST_F(MatchServers, CountARoundAsFoughtWhenOnlyTheLeaversReportIsMissing)
{
    StartSingleMatch();
    StartRound();
    b.game.reset();
    a.game->Await(c2s::USER_DISCONNECT_NOTIFY);
    Report(a, Left);
    EXPECT_EQ(a.game->Await(c2s::ROUND_END).sn_round_end().roundendframe(), 600);
    a.game->Await(c2s::ACCEPT_NEXT_ROUND);
    EXPECT_EQ(LastMatch().rounds.at(0).winner, 1u);
    EXPECT_EQ(LastMatch().winner, 0u);
}

// The left player wins the last round and leaves before the servers have both reports.
TEST_F(MatchServers, LetAWinnerKeepTheWinWhoLeavesAtOnce)
{
    constexpr int32_t EndFrame = 4;

    enum Rival { Reports, RunsOn, FallsSilent, LeavesToo };

    const struct {
        const char* what;
        bool reportsFirst;
        Rival rival;
        size_t winner;
    } departures[] = {
        {"both clients have seen the end", true, Reports, 0},
        {"the loser admits it", false, Reports, 0},
        {"the loser's client has crashed", true, FallsSilent, 0},
        {"the loser hides the defeat by leaving", true, LeavesToo, 0},
        {"the report is a lie, since the other client fights on", true, RunsOn, 1},
    };

    for (const auto& [what, reportsFirst, rival, winner] : departures) {
        SCOPED_TRACE(what);
        const int32_t wins = backend.Web().AccountOf(a.accountId).season.winCount;
        StartSingleMatch();
        PlayRound(Right);
        StartRound();
        a.SendInput(WirePlayer::Block(true, EndFrame));
        b.SendInput(WirePlayer::Block(false, EndFrame));
        b.game->Await(c2s::INPUT_KEY_SYNC);
        a.game->Await(c2s::INPUT_KEY_SYNC);
        if (reportsFirst)
            Report(a, Right, EndFrame);
        a.game.reset();
        b.game->Await(c2s::USER_DISCONNECT_NOTIFY);

        if (rival == Reports)
            Report(b, Right, EndFrame);
        if (rival == LeavesToo)
            b.game.reset();
        if (rival == RunsOn) {
            b.game->Send(c2s::KEEP_ALIVE);
            b.game->Await(c2s::KEEP_ALIVE);
        }
        if (rival == RunsOn || rival == FallsSilent)
            backend.Advance(10);
        AwaitDecision();
        EXPECT_EQ(LastMatch().winner, winner);
        EXPECT_EQ(LastMatch().rounds.at(1).winner, winner);
        EXPECT_EQ(backend.Web().AccountOf(a.accountId).season.winCount, wins + (winner == 0));
    }
}

TEST_F(MatchServers, HoldInputsBackAndKeepTheirOrder)
{
    StartSingleMatch();
    StartRound();
    backend.On("game INPUT_KEY_SYNC").Hold(2);
    a.SendInput(WirePlayer::Block(true, 4));
    a.SendInput(WirePlayer::Block(true, 5));
    a.game->Drain();
    EXPECT_THAT(InputsOf(b), ElementsAre());
    backend.Release();
    EXPECT_THAT(InputsOf(b), ElementsAre(WirePlayer::Block(true, 4), WirePlayer::Block(true, 5)));

    backend.Game().BunchInputs(1'000'000, 1);
    a.SendInput(WirePlayer::Block(true, 6));
    a.game->Drain();
    EXPECT_FALSE(b.game->Next(20));
    EXPECT_THAT(InputsOf(b), ElementsAre(WirePlayer::Block(true, 6))) << "no other message overtakes an input";
}

TEST_F(MatchServers, TellHowGoodTheOthersConnectionsAre)
{
    StartSingleMatch();
    StartRound();
    backend.Advance(1);
    std::vector<std::string> accounts;
    for (int32_t i = 0; i < 2; ++i)
        accounts.push_back(a.game->Await(c2s::PING_LATENCY).sn_ping_latency().account_id());
    EXPECT_THAT(accounts, ElementsAre(a.accountId, b.accountId));

    backend.Game().BunchInputs(1'000'000, 1);
    a.SendInput(WirePlayer::Block(true, 4));
    a.game->Drain();
    backend.Advance(1);
    a.game->Await(c2s::PING_LATENCY);
    EXPECT_GT(a.game->Await(c2s::PING_LATENCY).sn_ping_latency().latency(), 1000);
}

struct MatchAgainstComputer : MatchServers {
    MatchAgainstComputer() : MatchServers(/*isRivalComputer=*/true) {}
};

// The computer's player ends with the match, and must not be taken for the client that comes back.
TEST_F(MatchAgainstComputer, KeepsTheResultForWhoeverConnectsAgain)
{
    StartSingleMatch();
    PlayRound(Right);
    EXPECT_EQ(PlayRound(Right), "over");
    b.game.reset();
    for (int32_t i = 0; i < 2; ++i)
        a.game->Drain(); // By then the server has noticed that the computer's player is gone.
    a.game.emplace(backend.Game().Port());
    backend.Advance(40);
    a.game->Drain();
    AskForLostResult(*a.game, a, LastMatch().roomId);
    EXPECT_TRUE(a.game->Await(c2s::BATTLE_END).has_sa_battle_end());
}

TEST_F(MatchAgainstComputer, GivesTheResultThoughTheOldConnectionLooksOpen)
{
    StartSingleMatch();
    PlayRound(Right);
    EXPECT_EQ(PlayRound(Right), "over");
    WireClient again(backend.Game().Port());
    AskForLostResult(again, a, LastMatch().roomId);
    EXPECT_TRUE(again.Drain().empty()) << "the player is still there";
    backend.Advance(3);
    EXPECT_TRUE(again.Await(c2s::BATTLE_END).has_sa_battle_end());
}

// Six players. The first, third and fifth are left; in the first round the first two fight.
struct TeamServers : MatchServers {
    using Leavers = std::vector<size_t>;

    void Meet()
    {
        players.clear();
        for (int32_t i = 0; i < 6; ++i)
            players.emplace_back(backend, fmt::format("{}-{}", ++signIns, i)).Search(WirePlayer::TeamMode);
        for (WirePlayer& player : players)
            player.Answer(true);
        for (WirePlayer& player : players)
            player.EnterRoom();
        AwaitAll(c2s::MATCH_ROOM_ENTER_NOTIFY);
    }

    void StartTeamMatch()
    {
        Meet();
        for (int32_t i = 0; i < 6; ++i) {
            EXPECT_EQ(players[i].Pick(i / 2 + 1, i + 1), c2s::SUCCESS);
            players[i].PickAndConfirm({});
        }
        AwaitAll(c2s::MATCH_SEQUENCE_COMPLETE_NOTIFY);
        SendAll(c2s::LOADING_COMPLETE);
        AwaitAll(c2s::BATTLE_START);
    }

    void Leave(const Leavers& leavers)
    {
        for (const size_t leaver : leavers)
            players[leaver].game.reset();
        for (WirePlayer& player : players)
            for (size_t i = 0; player.game && i < leavers.size(); ++i)
                player.game->Await(c2s::USER_DISCONNECT_NOTIFY);
    }

    void SendAll(c2s::MessageType request)
    {
        for (WirePlayer& player : players)
            if (player.game)
                player.game->Send(request);
    }

    void AwaitAll(c2s::MessageType notice)
    {
        for (WirePlayer& player : players)
            if (player.game)
                player.game->Await(notice);
    }

    void StartRound()
    {
        SendAll(c2s::ROUND_READY);
        AwaitAll(c2s::ROUND_START);
    }

    // Returns "next", "extra", "over" or "over, extra".
    std::string EndRound(Loser loser)
    {
        std::string what;
        for (WirePlayer& player : players)
            if (player.game)
                Report(player, loser);
        for (WirePlayer& player : players) {
            if (!player.game)
                continue;
            const auto next = player.game->Await(c2s::ACCEPT_NEXT_ROUND).match_accept_next_round_notify();
            what = next.is_round_end() ? "over" : "next";
            what += next.is_extra_round() ? ", extra" : "";
        }
        return what;
    }

    std::deque<WirePlayer> players;
    int32_t signIns = 0;
};

TEST_F(TeamServers, SeatSixAndPickForWhoeverIsLate)
{
    Meet();
    EXPECT_EQ(players[0].Pick(2, 1), c2s::MATCH_INVALID_TEAM_SLOT_TYPE) << "a partner's slot";
    for (const int32_t i : {0, 1, 2, 3, 5})
        players[i].Pick(i / 2 + 1, 2);
    backend.Web().Change(players[4].accountId, [](servers::Call& call) { servers::TireFighters(call, {1}, 10); });
    backend.Advance(30);
    const auto nextPicker = [this] {
        return players[4].game->Await(c2s::MATCH_CHARACTER_CHANGE_NOTIFY).match_character_change_notify().account_id();
    };
    while (nextPicker() != players[4].accountId) {
    }
    for (WirePlayer& player : players)
        player.PickAndConfirm({});
    std::vector<int32_t> fighters;
    const c2s::Response setUp = players[0].game->Await(c2s::MATCH_SEQUENCE_COMPLETE_NOTIFY);
    for (const auto& entry : setUp.match_sequence_complete_notify().match_sequence_list())
        fighters.push_back(entry.character_index());
    EXPECT_THAT(fighters, ElementsAre(2, 2, 3, 2, 2, 2));
}

TEST_F(TeamServers, CountWhoIsOut)
{
    StartTeamMatch();
    const std::pair<Loser, const char*> rounds[] = {
        {Right, "next"}, {Nobody, "next"}, {Left, "next"}, {Nobody, "next, extra"}, {Left, "over, extra"},
    };
    for (const auto& [loser, next] : rounds) {
        StartRound();
        EXPECT_EQ(EndRound(loser), next);
    }
    std::vector<std::array<int32_t, 2>> fighters;
    for (const servers::Match::Round& round : LastMatch().rounds)
        fighters.push_back(round.fighters);
    EXPECT_THAT(fighters,
                ElementsAre(std::array{1, 2}, std::array{1, 4}, std::array{3, 6}, std::array{5, 6}, std::array{5, 6}));
    EXPECT_EQ(LastMatch().winner, 1u);
    const Json history = HistoryOf(players[3], "player/teamBattleHistoryInfo", WirePlayer::TeamMode);
    EXPECT_EQ(history["TeamBattleHistoryList"].at(0)["TargetTeamInfo"].at(2)["AccountId"], players[4].accountId);
}

TEST_F(TeamServers, GoOnWithoutThoseWhoLeave)
{
    enum Moment { InRound, AtRoundEnd, BetweenRounds };

    const struct {
        Moment moment;
        Leavers leavers;
    } departures[] = {
        {InRound, {0}},          {InRound, {1, 2}}, {InRound, {0, 1}}, {AtRoundEnd, {4}}, {AtRoundEnd, {0, 1, 2, 3, 4}},
        {BetweenRounds, {0, 3}},
    };

    for (const auto& [moment, leavers] : departures) {
        SCOPED_TRACE(testing::PrintToString(moment) + " " + testing::PrintToString(leavers));
        StartTeamMatch();
        StartRound();
        if (moment == AtRoundEnd)
            for (const size_t leaver : leavers)
                Report(players[leaver], Right);
        if (moment != BetweenRounds)
            Leave(leavers);
        EXPECT_EQ(EndRound(Right), "next");
        if (moment == BetweenRounds)
            Leave(leavers);
        StartRound();
        EXPECT_EQ(EndRound(Right), "next");
        StartRound();
        EXPECT_EQ(EndRound(Right), "over");
        EXPECT_EQ(LastMatch().winner, 0u);
        EXPECT_FALSE(LastMatch().isOutOfStep);
    }
}

TEST_F(TeamServers, EndTheMatchWhenEverybodyFallsSilentAtOnce)
{
    StartTeamMatch();
    StartRound();
    EXPECT_EQ(EndRound(Right), "next");
    backend.Advance(30);
    AwaitDecision();
    EXPECT_EQ(LastMatch().winner, std::nullopt);
    EXPECT_EQ(LastMatch().rounds.size(), 1u) << "no second round has begun";
}

TEST_F(TeamServers, GiveEveryClientTheLostResultOfItsOwnMatch)
{
    StartTeamMatch();
    const int32_t teamRoom = LastMatch().roomId;
    for (int32_t round = 0; round < 3; ++round) {
        StartRound();
        EndRound(Right);
    }
    StartSingleMatch();
    PlayRound(Left);
    EXPECT_EQ(PlayRound(Left), "over");
    a.game.reset();
    players[0].game.reset();

    std::set<int64_t> amounts;
    for (const auto& [player, room] : {std::pair(&a, LastMatch().roomId), std::pair(&players[0], teamRoom)}) {
        player->game.emplace(backend.Game().Port());
        AskForLostResult(*player->game, *player, room);
        const int64_t fm = player->game->Await(c2s::BATTLE_END).sa_battle_end().fm();
        EXPECT_EQ(fm, backend.Web().AccountOf(player->accountId).money.fm);
        amounts.insert(fm);
    }
    EXPECT_EQ(amounts.size(), 2u) << "the matches have brought different amounts";
}

TEST_F(TeamServers, TellTheOthersThatAWatchersReportIsMissing)
{
    StartTeamMatch();
    StartRound();
    for (const size_t reporter : {0, 1, 2, 3, 4})
        Report(players[reporter], Right);
    players[0].game->Drain();
    backend.Advance(2);
    players[0].game->Await(c2s::PING_DELAY_NOTIFY);
}

TEST_F(TeamServers, PressNothingForFightersWhosePlayersHaveLeft)
{
    const auto frames = [](bool isLeft, int32_t first, int32_t last) {
        std::vector<std::string> blocks;
        for (int32_t frame = first; frame <= last; ++frame)
            blocks.push_back(WirePlayer::Block(isLeft, frame));
        return blocks;
    };
    StartTeamMatch();
    StartRound();
    players[0].SendInput(WirePlayer::Block(true, 4, 1));
    for (const std::string& block : frames(false, 4, 6))
        players[1].SendInput(block);
    players[1].game->Drain();
    for (WirePlayer& player : players)
        player.game->Drain();

    Leave({0});
    EXPECT_EQ(InputsOf(players[1]), frames(true, 5, 6)) << "from the last input on";
    players[1].SendInput(WirePlayer::Block(false, 7));
    EXPECT_EQ(InputsOf(players[1]), frames(true, 7, 7));
    players[5].game->Drain();

    Leave({1});
    backend.Advance(0.1);
    std::vector<std::string> both;
    while (both.size() < 12)
        std::ranges::copy(InputsOf(players[5]), std::back_inserter(both));
    EXPECT_EQ(both.front(), WirePlayer::Block(true, 8));
    EXPECT_EQ(both.back(), WirePlayer::Block(false, 13)) << "six frames of both sides";

    Report(players[2], Nobody);
    players[2].game->Drain();
    backend.Advance(1);
    EXPECT_THAT(InputsOf(players[5]), ElementsAre()) << "the round is over";
}

// A client may stand still for a while, but it must not hold up the others for good.
TEST_F(TeamServers, ThrowOutAClientThatReadsNothingForMinutes)
{
    constexpr int32_t FramesPerMinute = 3600;
    StartTeamMatch();
    StartRound();
    const auto hasSomebodyLeft = [&] {
        return std::ranges::any_of(LastMatch().players, &servers::Match::Player::hasDroppedOut);
    };

    // The time limit only ends a test that has failed.
    const auto limit = std::chrono::steady_clock::now() + std::chrono::seconds(60);
    int32_t frame = 4;
    while (!hasSomebodyLeft()) {
        ASSERT_LT(std::chrono::steady_clock::now(), limit) << "the server waits for the client";
        for (const int32_t end = frame + 600; frame < end; ++frame) {
            players[0].SendInput(WirePlayer::Block(true, frame));
            players[1].SendInput(WirePlayer::Block(false, frame));

            // Neither may be further ahead of the other than a client can be.
            if (frame % 10 == 0)
                for (const size_t fighter : {0, 1})
                    players[fighter].game->Drain();
        }
        for (size_t reader = 0; reader < 5; ++reader) {
            players[reader].game->Send(c2s::CLIENT_PING);
            players[reader].game->Await(c2s::CLIENT_PING);
        }
    }
    EXPECT_GT(frame, FramesPerMinute);
}

// Stands for players whom the computer plays: a test sends what they would.
struct CalledPlayers : servers::ComputerPlayers {
    explicit CalledPlayers(servers::Backend& backend) : backend(backend) {}

    std::vector<std::string> Call(int32_t, const std::string& forAccountId, size_t count) override
    {
        std::vector<std::string> accountIds;
        std::vector<int64_t> others;
        for (size_t i = 0; i < count; ++i) {
            const auto guest = backend.Web().InviteRival(forAccountId, others);
            others.push_back(guest.usn);
            guests[guest.accountId] = guest.playerId;
            accountIds.push_back(guest.accountId);
        }
        return accountIds;
    }

    bool IsLost(const std::string& accountId) override { return accountId == lost; }

    void Dismiss(const std::string& accountId) override { guests.erase(accountId); }

    servers::Backend& backend;

    // The account of one whose process has crashed.
    std::string lost;

    // The player ids of those who are in play.
    std::map<std::string, std::string> guests;
};

struct ComputerPlayersCalled : testing::Test {
    servers::BackendOptions Options()
    {
        return {.built = &TestContent(),
                .clock = [] { return int64_t(1'741'176'000'000); },
                .makeComputerPlayers =
                    [this](servers::Backend& host) {
                        auto players = std::make_unique<CalledPlayers>(host);
                        called = players.get();
                        return players;
                    }};
    }

    std::map<std::string, std::string> Guests()
    {
        std::map<std::string, std::string> guests;
        called->backend.Lobby().Thread().Run([&] { guests = called->guests; });
        return guests;
    }

    // Waits until so many are in play.
    void AwaitGuests(size_t count)
    {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60);
        while (Guests().size() != count && std::chrono::steady_clock::now() < end)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        ASSERT_EQ(Guests().size(), count);
    }

    // All who were called sign in and search.
    std::deque<WirePlayer> SearchAsGuests(int32_t modeIndex)
    {
        std::deque<WirePlayer> players;
        for (const auto& [accountId, playerId] : Guests())
            players.emplace_back(called->backend, playerId).Search(modeIndex);
        return players;
    }

    CalledPlayers* called = nullptr;
    servers::Backend backend{Options()};
};

TEST_F(ComputerPlayersCalled, FillTheSeatsOfWhoeverWaitsAndGoWithThem)
{
    WirePlayer a(backend, "a");
    a.Search(WirePlayer::TeamMode);
    backend.Advance(2);
    AwaitGuests(0);
    backend.Advance(1);
    AwaitGuests(5);
    a.lobby.Send(c2s::MATCH_CANCEL_REQUEST);
    AwaitGuests(0);

    a.Search();
    backend.Advance(3);
    AwaitGuests(1);
    std::deque<WirePlayer> guests = SearchAsGuests(WirePlayer::SingleMode);
    a.Answer(true);
    guests[0].Answer(false);
    AwaitGuests(0);
    EXPECT_EQ(a.lobby.Await(c2s::MATCH_ACCEPT_REFUSE_NOTIFY).match_accept_refuse_notify().result_type(),
              c2s::MATCH_REFUSE_USER_CONTINUE_MATCH);

    backend.Advance(3);
    AwaitGuests(1);
    guests = SearchAsGuests(WirePlayer::SingleMode);
    a.Answer(true);
    guests[0].Answer(true);
    a.EnterRoom();
    guests[0].EnterRoom();
    AwaitGuests(1);
    a.game.reset();
    AwaitGuests(0);
}

TEST_F(ComputerPlayersCalled, AreReplacedAtOnceWhenTheyCrash)
{
    enum Moment { Starting, Asked, ExpectedInRoom };

    WirePlayer a(backend, "a");
    a.Search();
    for (const Moment moment : {Starting, Asked, ExpectedInRoom}) {
        SCOPED_TRACE(moment);
        backend.Advance(3);
        AwaitGuests(1);
        const std::string crashed = Guests().begin()->first;
        EXPECT_NE(crashed, called->lost);
        std::deque<WirePlayer> guests;
        if (moment != Starting) {
            guests = SearchAsGuests(WirePlayer::SingleMode);
            a.Answer(true);
        }
        if (moment == ExpectedInRoom) {
            guests[0].Answer(true);
            a.EnterRoom();
        }
        backend.Lobby().Thread().Run([&] { called->lost = crashed; });
        AwaitGuests(0);
        if (moment == Starting)
            continue;
        EXPECT_EQ(a.lobby.Await(c2s::MATCH_ACCEPT_REFUSE_NOTIFY).match_accept_refuse_notify().result_type(),
                  c2s::MATCH_REFUSE_USER_CONTINUE_MATCH);
    }
}

TEST_F(ComputerPlayersCalled, StayInTheirMatchHoweverManyAreCalledMeanwhile)
{
    WirePlayer a(backend, "a");
    a.Search();
    backend.Advance(3);
    AwaitGuests(1);
    std::deque<WirePlayer> guests = SearchAsGuests(WirePlayer::SingleMode);
    for (WirePlayer* player : {&a, &guests[0]})
        player->Answer(true);
    for (WirePlayer* player : {&a, &guests[0]})
        player->EnterRoom();
    a.game->Await(c2s::MATCH_ROOM_ENTER_NOTIFY);

    WirePlayer b(backend, "b");
    for (int32_t i = 0; i < 7; ++i) {
        b.Search(WirePlayer::TeamMode);
        backend.Advance(3);
        AwaitGuests(6);
        b.lobby.Send(c2s::MATCH_CANCEL_REQUEST);
        AwaitGuests(1);
    }
    for (WirePlayer* player : {&a, &guests[0]})
        player->PickAndConfirm({1, 2, 3});
    for (WirePlayer* player : {&a, &guests[0]})
        player->SendOrder({1, 2, 3});
    a.game->Await(c2s::MATCH_SEQUENCE_COMPLETE_NOTIFY);
}

TEST_F(ComputerPlayersCalled, AreNotNeededWhereTwoPeopleMeet)
{
    backend.fewestPeople = 2;
    WirePlayer a(backend, "a");
    WirePlayer b(backend, "b");
    a.Search(WirePlayer::TeamMode);
    backend.Advance(10);
    AwaitGuests(0);
    b.Search(WirePlayer::TeamMode);
    AwaitGuests(4);
    std::deque<WirePlayer> guests = SearchAsGuests(WirePlayer::TeamMode);
    for (WirePlayer* player : {&a, &b, &guests[0], &guests[1], &guests[2], &guests[3]})
        player->Answer(true);
    a.EnterRoom();
    b.EnterRoom();
    EXPECT_NE(a.isLeft, b.isLeft);
}

TEST_F(ComputerPlayersCalled, TakeTheSeatOfAPersonWhoHasClosedTheGame)
{
    backend.fewestPeople = 2;
    WirePlayer a(backend, "a");
    std::optional<WirePlayer> b(std::in_place, backend, "b");
    a.Search(WirePlayer::TeamMode);
    b->Search(WirePlayer::TeamMode);
    backend.Advance(3);
    AwaitGuests(4);
    b.reset();
    backend.fewestPeople = 1;
    backend.Advance(3);
    AwaitGuests(5);
    const std::deque<WirePlayer> guests = SearchAsGuests(WirePlayer::TeamMode);
    a.lobby.Await(c2s::MATCH_READY_NOTIFY);
}

// Every match adds one, so the memory or the disk would fill up for as long as the player plays on.
TEST(GameServerFiles, AreTheReplaysThatAHistoryLists)
{
    constexpr int64_t InMarch2025 = 1'742'000'000'000;
    const TestFolder folder;
    const std::string replays = folder.path + "/replay/20253/";
    const servers::BackendOptions options{.built = &TestContent(), .accountsFile = folder.path + "/accounts.json"};
    {
        servers::Backend backend{options};
        backend.Web().Change(backend.Web().SignIn("a").accountId, [](servers::Call& call) {
            const servers::Match match;
            const servers::Match::Player player;
            for (const char* name : {"7.bin", "12.bin"})
                servers::AddToHistory(call, {match, player, InMarch2025, name});
        });
    }
    for (const char* name : {"7.bin", "8.bin", "8 (my best one).bin"})
        Files::Write(replays + name, "at the start");
    servers::Backend backend{options};
    EXPECT_FALSE(Files::Exists(replays + "8.bin"));
    EXPECT_TRUE(Files::Exists(replays + "8 (my best one).bin"));
    Files::Write(replays + "7.bin", "later");
    const auto call = Http::Send({.url = backend.Delivery().Address() + "/replay/20253/7.bin"});
    while (!call->IsDone())
        std::this_thread::yield();
    EXPECT_EQ(call->body, "later");

    // The player has deleted the last replay. That of the next match must not stand in for it.
    EXPECT_EQ(servers::MatchOffice(backend).NewMatch(WirePlayer::SingleMode, {}).roomId, 13);
}
} // namespace
