#include "app/ui/UIManager.h"
#include "battle/ui/results/CanvasUIView_Result.h"
#include "bots/MatchTour.h"
#include "core/ids/account.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "data/model/events/BattlePassData.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/match/InGameData.h"
#include "data/model/profile/BattleHistoryData.h"
#include "data/tables/fighters/BattleRevisionTable.h"
#include "data/tables/fighters/CharacterGrowthProto.h"
#include "data/tables/fighters/CharacterRevisionTable.h"
#include "data/tables/system/ConfigTable.h"
#include "data/tables/system/HelpTable.h"
#include "economy/currency/CurrencyManager.h"
#include "economy/fighters/CharacterCardManager.h"
#include "economy/fighters/FatigueUpdater.h"
#include "lobby/achievements/AchievementManager.h"
#include "lobby/events/EventPageManager.h"
#include "lobby/profile/BattleHistoryReplayController.h"
#include "modes/duel/Controller_Multi_Duel.h"
#include "modes/duel/Scene_Multi_Duel.h"
#include "modes/matching/MatchingController.h"
#include "net/Controller_NetworkError.h"
#include "net/RetryQuestion.h"
#include "servers/game/GameServer.h"
#include "tests/support/Journey.h"
#include "tests/support/ScriptedRival.h"

#include <deque>

namespace {
using bots::MatchMode;

// The client meets a rival on the real servers. Their clock stands at 5 March 2025 until a test moves it.
struct OnlineMatch : Journey {
    OnlineMatch() : Journey({.clock = [] { return int64_t(1'741'176'000'000); }}) {}

    static NetCodeBase& Service() { return *NetCodeManager::GetService(); }

    static const Multi_DuelModeModel& Model() { return *Service().SceneMultiDuel->Controller()->model; }

    // Whoever has searched first fights on the left. Without `isOnTheLeft` that is the rival.
    void Meet(MatchMode mode)
    {
        if (prepare)
            StartInLobby(prepare);
        else
            StartInLobby();
        rival.emplace(backend);
        others.clear();
        if (mode == MatchMode::Team) {
            rival->fighters = {4};
            for (const int32_t fighter : {1, 2, 3, 5})
                others.emplace_back(backend, fmt::format("other {}", fighter)).fighters = {fighter};
        }
        const int32_t modeIndex = mode == MatchMode::Team ? ScriptedRival::TeamMode : ScriptedRival::SingleMode;
        bool hasSearched = false;
        bool haveOthersSearched = false;
        afterFrame = [=, this]() mutable {
            const size_t searches = backend.Seen("lobby MATCH_REQUEST").size();
            if (!hasSearched && (!isOnTheLeft || searches > 0)) {
                hasSearched = true;
                rival->Search(modeIndex);
            }

            // The player and the rival fight first.
            if (!haveOthersSearched && searches >= 2) {
                haveOthersSearched = true;
                for (ScriptedRival& other : others)
                    other.Search(modeIndex);
            }
            rival->Update();
            for (ScriptedRival& other : others)
                other.Update();
        };
        if (!isOnTheLeft)
            Frames(1);
        bots::FindMatch(*this, mode);
    }

    void StartFight(MatchMode mode = MatchMode::Single)
    {
        Meet(mode);
        bots::PickFighters(*this, mode, mode == MatchMode::Team ? std::vector{1} : std::vector{1, 0, 2});
        ASSERT_TRUE(bots::WaitForRound(*this));
        WaitUntil("the fight to run", [] { return Service().ConfirmFrame > 60; }, bots::MatchPatience);
    }

    void FightToTheEnd()
    {
        for (int32_t round = 1; bots::WaitForRound(*this); ++round)
            bots::FightRound(*this, round);
    }

    void WatchToTheEnd()
    {
        WaitUntil("the match's end", [] { return Model().IsGameEnd(); }, 3 * bots::MatchPatience);
    }

    servers::Match ServerMatch() { return backend.Game().Matches().back(); }

    GameData::BattleHistoryData LastBattle(MatchMode mode)
    {
        std::optional<RecordCalls::HistoryList> history;
        const auto keep = [&](const RecordCalls::HistoryList& list) { history = list; };
        if (mode == MatchMode::Team)
            NetworkManager::WEB()->SendTeamBattleHistoryInfo(1, 1, ScriptedRival::TeamMode, 0,
                                                             {UIManager::Instance, keep});
        else
            NetworkManager::WEB()->SendSingleBattleHistoryInfo(1, 1, ScriptedRival::SingleMode, 0,
                                                               {UIManager::Instance, keep});
        WaitUntil("the history", [&] { return history.has_value(); });
        return history->at(0);
    }

    // The history starts on the single matches.
    void TapLastReplay()
    {
        Settle();
        Tap("m_unitProfile");
        WaitFor(eUIType::V_Profile_canvas);
        Settle();
        Tap("m_toggleBattleHistory");
        Tap("Rounds");
        WaitFor(eUIType::P_BattleHistoryDetail_canvas);
        Tap("P_BattleHistoryDetail_canvas/Replay");
    }

    // From now on, all of them have the moves of one. Older replays go by the earlier revision.
    static void ReviseAllFighters()
    {
        const auto old = TableData::CharacterRevisionTable::Iter();
        std::vector<CharacterRevisionProto> rows(old.begin(), old.end());
        for (CharacterRevisionProto row : old) {
            row.characterRevisionIndex += 1000;
            ++row.revision;
            row.characterTemplate = rows.front().characterTemplate;
            rows.push_back(std::move(row));
        }
        TableData::CharacterRevisionTable::SetRows(std::move(rows));
    }

    // Each round of the replay must end as the clients have reported it to the server.
    void ExpectSameReplay(MatchMode mode)
    {
        afterFrame = nullptr;

        // The program goes on while the file is on its way.
        backend.On("delivery replay/*").Hold();
        if (mode == MatchMode::Single)
            TapLastReplay();
        else
            BattleHistoryReplayController::OnEnterBattleHistoryReplay(LastBattle(mode));
        WaitUntil("the download", [this] { return !backend.Seen("delivery replay/*").empty(); });
        Frames(5);
        EXPECT_TRUE(UIManager::Instance->bShowLoadingIndicator());
        backend.Release();
        WaitFor(SceneType::Multi_Duel);
        for (const servers::Match::Round& round : ServerMatch().rounds) {
            WaitUntil("the round to start", [] { return Service().m_enableSync && !Service().RoundEnd; }, 60);
            WaitUntil("the round's end", [] { return Service().RoundEnd; }, 200);
            const Character* left = InGameManager::Instance()->currentControlCharacter();
            const Character* right = InGameManager::Instance()->currentOtherCharacter();
            EXPECT_EQ((std::array{left->Index(), right->Index()}), round.fighters);
            EXPECT_EQ(Service().m_currentFrame, round.endFrame);
            EXPECT_NEAR(std::max(static_cast<double>(left->currentHp()), 0.0), round.hp[0] + 0.5, 0.501);
            EXPECT_NEAR(std::max(static_cast<double>(right->currentHp()), 0.0), round.hp[1] + 0.5, 0.501);
        }
        WaitFor(eUIType::V_Result_canvas, 60);
        Tap("V_Result_canvas/Next");
        WaitFor(SceneType::Lobby);
    }

    void ExpectWinByForfeit()
    {
        WaitUntil("the notice", [] { return Sees("Player2 has left"); }, bots::MatchPatience);
        Wait(3);
        EXPECT_FALSE(Sees("Waiting for the connection..."));
        backend.Advance(10);
        bots::WaitForResult(*this);
        EXPECT_EQ(Model().FinalResult, eGameResult::Win);
        bots::LeaveResult(*this);
        EXPECT_EQ(CurrencyManager::Instance()->FM, 1'000'500);
    }

    // The client counts the perfect rounds, and the server the win and the pass's missions.
    void ExpectProgressOfAFlawlessWin()
    {
        constexpr int32_t TwoPerfectRounds = 20401;
        constexpr int32_t FiveWins = 20101;
        Settle();
        const AchievementManager& achievements = *AchievementManager::Instance();
        EXPECT_EQ(achievements.GetDataByIndex(TwoPerfectRounds)->State(), AchievementState::GetReward);
        EXPECT_EQ(achievements.GetDataByIndex(FiveWins)->ProgressCount, 1);
        EXPECT_EQ(EventPageManager::Instance()->GetBattlePassData(1)->WeeklyPoint, 30 + 20 + 20);

        Tap("Achievements");
        Tap("Combat");
        Tap("Perfection");
        Tap("Claim");
        WaitFor(eUIType::P_CommonRewardAlarm_canvas);
        EXPECT_EQ(achievements.GetDataByIndex(TwoPerfectRounds)->State(), AchievementState::Complete);
        EXPECT_EQ(MailedAmount(PostData::PostType::AchievementReward), 200);
    }

    bool isOnTheLeft = false;

    // Changes the player's account before the match. It may be empty.
    std::function<void(servers::Call&)> prepare;
    std::optional<ScriptedRival> rival;

    // Two partners and two more opponents, who stand still.
    std::deque<ScriptedRival> others;
};

TEST_F(OnlineMatch, IsPaidAndItsReplayEndsAlike)
{
    // Mastery gives every fighter 300 more hit points, which the replay must know of as well.
    prepare = [](servers::Call& call) {
        for (int32_t fighter = 1; fighter <= 6; ++fighter)
            call.account.mastery.push_back({.masteryInfo = FighterMasteryInfo{.characterIndex = fighter},
                                            .masteryInfoDetail = {{.grade = 1, .skillLevel3 = 3}}});
    };
    StartFight();
    const Character* mine = InGameManager::Instance()->currentControlCharacter();
    const auto& plainStats = MyInfo::CharacterCardManager()->GetCharacterCard(mine->Index())->m_characterGrowthData;
    EXPECT_NEAR(static_cast<double>(mine->MaxHp()), static_cast<double>(plainStats->hp) + 300, 0.01);
    rival->attacks = true;
    FightToTheEnd();

    // Nobody connects again to a server that has ended with its match.
    WaitUntil("the result", [] { return Model().BattleEndResponse(); });
    afterFrame = nullptr;
    backend.Game().CutConnections();
    Wait(0.5);
    EXPECT_FALSE(NetworkManager::IsConnectGameServer());
    bots::LeaveResult(*this);
    EXPECT_GE(ServerMatch().rounds.size(), 2u);
    EXPECT_GT(ServerAccount().money.fm, 1'000'000);
    EXPECT_EQ(CurrencyManager::Instance()->FM, ServerAccount().money.fm);
    ReviseAllFighters();
    ExpectSameReplay(MatchMode::Single);

    const auto emptyReplay = [](int32_t version) {
        return std::string(reinterpret_cast<const char*>(&version), sizeof version) + std::string(13, '\0');
    };
    const int32_t version = TableData::BattleRevisionTable::Iter().back().replayVersion;

    const struct {
        std::string file;
        const char* notice;
    } unplayable[] = {
        {emptyReplay(version - 1), "older version"},
        {std::string(40, '\x7f'), "older version"},
        {"", "This replay can't be played"},
        {emptyReplay(version), "This replay can't be played"},
    };

    for (const auto& [file, notice] : unplayable) {
        const GameData::BattleHistoryData battle = LastBattle(MatchMode::Single);
        if (file.empty())
            backend.On("delivery replay/20253/1.bin").Code(404);
        else
            backend.On("delivery replay/20253/1.bin").Body(file);
        BattleHistoryReplayController::OnEnterBattleHistoryReplay(battle);
        WaitForText(notice);
        WaitUntil("the notice to end", [&] { return !Sees(notice); });
        EXPECT_TRUE(SceneManager::IsCurrentScene(SceneType::Lobby));
    }
    EXPECT_LE(TakeErrors().size(), 1u) << "the missing file may be logged";

    // A server may leave the slot of a fighter empty who had no round.
    GameData::BattleHistoryData battle = LastBattle(MatchMode::Single);
    for (GameData::BattleHistoryTeamInfo* team : {&battle.MyTeamInfo, &battle.OtherTeamInfo})
        team->SlotList.back().CharacterIndex = 0;
    BattleHistoryReplayController::OnEnterBattleHistoryReplay(battle);
    WaitFor(SceneType::Multi_Duel);
    WaitUntil("the round to start", [] { return Service().m_enableSync; }, 60);
}

TEST_F(OnlineMatch, TiresTheFightersAndWearsTheController)
{
    prepare = [](servers::Call& call) {
        call.account.exp = 35;

        // After two matches without a mystery box, one drops for certain.
        call.account.mysteryBoxes.clear();
        call.account.features.push_back({"boxDrought", R"({"matches": 2})"});
        call.account.controllers[0].status = 1;
        call.account.controllers[0].durability = 31;

        // Only those who will be picked can enter another match.
        for (servers::FighterStamina& fighter : call.account.stamina)
            fighter.points = fighter.fighter <= 3 ? 10 : 0;
    };
    StartFight();
    rival->game.reset();
    WaitUntil("the notice", [] { return Sees("Player2 has left"); }, bots::MatchPatience);
    backend.Advance(10);
    bots::WaitForResult(*this);
    Tap("V_Result_canvas/Next");

    // Quick taps must not skip the level-up. It soon comes by itself, so no new screen gets its picture before them.
    WaitUntil("the rewards", [] { return IsOpen(eUIType::V_ResultReward_canvas); });
    Wait(0.5);
    Picture("MatchRewards");
    const Vec2 next = PlaceOf("V_ResultReward_canvas/Next").value();
    TapAt(next);
    TapAt(next);
    WaitFor(eUIType::P_AccountLevelUp_canvas);
    Wait(1);
    Picture("LevelUpAfterAMatch");
    Tap("P_AccountLevelUp_canvas/OK");

    // The lobby asks for a repair, and explains the stamina once.
    WaitFor(eUIType::P_RecommendControllerRepair_canvas);
    Picture("RepairReminderAfterAMatch");
    Back();
    EXPECT_TRUE(LocalPrefsManager::FatigueWebviewOneshot());
    EXPECT_TRUE(TableData::HelpTable::Find(FatigueUpdater::FATIGUE_WEBVIEW_ONESHOT));
    Tap("V_Lobby_canvas/Fighters");
    WaitFor(eUIType::V_Fighter_canvas);
    Wait(0.5);
    Picture("TiredFighters");
    Back();
    WaitFor(eUIType::V_Lobby_canvas);

    const auto expectNoSearch = [&](std::string_view reason) {
        Tap("V_Lobby_canvas/Fight");
        Tap("P_BattleModeSelect_canvas/m_unitSlots1");
        WaitForText(reason);
        Picture("NoSearch");
        EXPECT_FALSE(MatchingController::Matching());
        WaitUntil("the notice to end", [&] { return !Sees(reason); });
        UIManager::Instance->BringToTop();
    };
    expectNoSearch("enough stamina");
    backend.Web().Change(ServerAccount().accountId, [](servers::Call& call) {
        call.account.stamina.clear();
        call.account.money.actionPoint = 0;
    });
    NetworkManager::WEB()->SendLobbyRenew();
    Settle();
    expectNoSearch("enough action points");
}

TEST_F(OnlineMatch, ItsResultIsAskedForAgainWhenTheConnectionBreaks)
{
    StartFight();
    bots::FightRound(*this, 1);
    ASSERT_TRUE(bots::WaitForRound(*this));
    rival->getsReady = false;
    backend.On("game BATTLE_END").Cut().LoseReply();
    bots::FightRound(*this, 2);
    bots::LeaveResult(*this);
    EXPECT_GT(CurrencyManager::Instance()->FM, 1'000'000);
    EXPECT_EQ(CurrencyManager::Instance()->FM, ServerAccount().money.fm);
}

TEST_F(OnlineMatch, ATeamIsBeatenFighterByFighterWhichCompletesAnAchievement)
{
    StartFight(MatchMode::Team);
    FightToTheEnd();
    bots::WaitForResult(*this);
    EXPECT_EQ(Model().FinalResult, eGameResult::Win);
    EXPECT_EQ(ServerMatch().rounds.size(), 3u);
    bots::LeaveResult(*this);
    ExpectProgressOfAFlawlessWin();
}

TEST_F(OnlineMatch, ATeamMatchThatSomebodyHasLeftGoesOnBehindTheCover)
{
    StartFight(MatchMode::Team);
    others.back().game.reset();
    bots::FightRound(*this, 1);
    WaitUntil("the cover", [] { return IsOpen(eUIType::P_NextRoundCover_canvas); }, bots::MatchPatience);
    WaitUntil("the second round", [] { return Model().RoundCount == 2; }, bots::MatchPatience);
    Wait(0.5);
    EXPECT_TRUE(IsOpen(eUIType::P_NextRoundCover_canvas));
    EXPECT_TRUE(bots::WaitForRound(*this));
}

TEST_F(OnlineMatch, APlayerWhoIsOutWatchesTheTeamMatchToItsEnd)
{
    StartFight(MatchMode::Team);
    rival->attacks = true;
    WatchToTheEnd();
    bots::WaitForResult(*this);
    EXPECT_EQ(Model().FinalResult, eGameResult::Lose);
    EXPECT_EQ(ServerMatch().rounds.size(), 3u);
    bots::LeaveResult(*this);
    ExpectSameReplay(MatchMode::Team);
}

// A server may end a round without waiting for those who watch. Stopping short of the round's end would leave the
// winner with other points than the other clients have.
TEST_F(OnlineMatch, APlayerWhoWatchesFromBehindPlaysTheRoundToItsEnd)
{
    StartFight(MatchMode::Team);
    rival->attacks = true;
    WaitUntil("the second round", [] { return Model().RoundCount == 2; }, bots::MatchPatience);
    WaitUntil("its start", [&] { return rival->IsInRound(); }, bots::MatchPatience);
    rival->isStalling = true;
    for (ScriptedRival& other : others)
        other.isStalling = true;
    WaitForText("Waiting for the connection...", bots::MatchPatience);

    constexpr int32_t EndFrame = 200;
    for (int32_t frame = Service().delayBufferSize + 1; frame <= EndFrame; ++frame) {
        for (ScriptedRival* each : {&*rival, &others[0], &others[1]}) {
            each->SendInput(ScriptedRival::Block(each->isLeft, frame));

            // Neither fighter may be further ahead of the other than a client can be.
            each->game->Drain();
        }
    }
    c2s::Response end;
    end.mutable_sn_round_end()->set_reason(c2s::HP_ZERO);
    end.mutable_sn_round_end()->set_roundendframe(EndFrame);
    backend.On("game ROUND_END").Send(end.SerializeAsString());
    c2s::Response next;
    next.mutable_match_accept_next_round_notify();
    backend.On("game ACCEPT_NEXT_ROUND").Send(next.SerializeAsString());
    WaitUntil("the round's end", [] { return Service().currentRound == 2; }, bots::MatchPatience);
    EXPECT_EQ(Service().m_currentFrame, EndFrame);
}

TEST_F(OnlineMatch, IsWonWhenTheRivalLeavesTheFight)
{
    StartFight();
    rival->game.reset();
    ExpectWinByForfeit();
}

TEST_F(OnlineMatch, IsWonWhenTheRivalLeavesBetweenTwoRounds)
{
    StartFight();
    rival->getsReady = false;
    bots::FightRound(*this, 1);
    WaitUntil("the second round", [] { return Model().RoundCount == 2; }, bots::MatchPatience);
    rival->game.reset();
    ExpectWinByForfeit();
}

TEST_F(OnlineMatch, IsWonWhenTheRivalStallsInTheFight)
{
    StartFight();
    rival->isStalling = true;
    Wait(5);
    const auto sent = [&] { return backend.Seen("game INPUT_KEY_SYNC").size(); };
    WaitUntil("the player to be ahead", [&] { return sent() > 2u * Service().ConfirmFrame; }, bots::MatchPatience);
    EXPECT_TRUE(Sees("Waiting for the connection..."));
    backend.Advance(30);
    ExpectWinByForfeit();
}

TEST_F(OnlineMatch, SaysThatItWaitsUntilTheRivalGoesOn)
{
    StartFight(MatchMode::Team);
    const auto isWaiting = [] { return Sees("Waiting for the connection..."); };
    rival->isStalling = true;
    WaitUntil("the notice", isWaiting);
    Picture("WaitingForTheConnection");

    // Another message takes its place for a moment.
    Back();
    WaitForText("You can't go back right now.");
    WaitUntil("the notice again", isWaiting);
    rival->isStalling = false;
    WaitUntil("its end", [&] { return !isWaiting(); });
    EXPECT_FALSE(Model().IsGameEnd());
}

// The rival's inputs are all there, but its report comes late.
TEST_F(OnlineMatch, ThatItWaitedIsForgottenWithTheRound)
{
    StartFight();
    const auto isWaiting = [] { return Sees("Waiting for the connection..."); };
    afterFrame = [this, update = afterFrame] {
        rival->isStalling |= Service().m_sendRoundEnd;
        update();
    };
    bots::FightRound(*this, 1);
    WaitUntil("the notice", isWaiting);
    afterFrame = [this] { rival->Update(); };
    rival->isStalling = false;
    ASSERT_TRUE(bots::WaitForRound(*this));
    EXPECT_FALSE(isWaiting());
}

TEST_F(OnlineMatch, TheSearchGoesOnWhenTheRivalLeavesBeforeTheFight)
{
    Meet(MatchMode::Single);
    WaitFor(eUIType::V_SingleMatchLobby_canvas, bots::MatchPatience);
    WaitUntilClosed(eUIType::P_WaitUser_canvas, bots::MatchPatience);
    rival->game.reset();
    WaitFor(SceneType::Lobby, bots::MatchPatience);
    WaitForText("Searching");

    EXPECT_EQ(rival->Search().result_type(), c2s::MATCH_DODGE_PENALTY);
    backend.Advance(60);
    rival->Search();
    bots::AcceptMatch(*this);
    bots::PickFighters(*this, MatchMode::Single, {0, 1, 2});
    EXPECT_TRUE(bots::WaitForRound(*this));
}

TEST_F(OnlineMatch, WhoeverPicksNoFightersMustWaitBeforeTheNextSearch)
{
    Meet(MatchMode::Single);
    WaitFor(eUIType::V_SingleMatchLobby_canvas, bots::MatchPatience);
    WaitUntilClosed(eUIType::P_WaitUser_canvas, bots::MatchPatience);
    backend.Advance(30);
    WaitFor(SceneType::Lobby, bots::MatchPatience);
    WaitForText("1 min 0 s");
    Tap("Fight");
    Tap("Single Match");
    WaitForText("You let a match fall through");
}

TEST_F(OnlineMatch, TheLobbyIsReachedWhenTheRivalLeavesWhileTheDuelLoads)
{
    Meet(MatchMode::Single);
    rival->getsReady = false;
    bots::PickFighters(*this, MatchMode::Single, {0, 1, 2});
    rival->game.reset();
    WaitFor(eUIType::P_SystemPopup, bots::MatchPatience);
    Tap("P_SystemPopup/m_objOkBtn");
    WaitFor(SceneType::Lobby);

    rival->Search();
    bots::FindMatch(*this, MatchMode::Single);
    WaitFor(eUIType::V_SingleMatchLobby_canvas, bots::MatchPatience);
}

TEST_F(OnlineMatch, AnErrorThatComesWhileTheDuelLoadsCanBeAnswered)
{
    Meet(MatchMode::Single);
    rival->getsReady = false;
    bool isAsked = false;
    bool isAnswered = false;
    afterFrame = [&, update = afterFrame] {
        update();
        const bool isCovered = IsOpen(eUIType::P_IntroCover_canvas) && SceneManager::IsEnteringScene();
        if (!isCovered || std::exchange(isAsked, true))
            return;
        const auto show = [] {
            Controller_NetworkError::OnErrorDeviceNetworkError_WEB("", NetworkManager::SendRetryListAll, {});
        };
        RetryQuestion::Ask({.show = show, .retry = [&] { isAnswered = true; }});
    };
    bots::PickFighters(*this, MatchMode::Single, {0, 1, 2});
    ASSERT_TRUE(isAsked);
    Tap("P_NetworkError_canvas/Retry");
    EXPECT_TRUE(isAnswered);
    EXPECT_TRUE(IsOpen(eUIType::P_IntroCover_canvas));
}

TEST_F(OnlineMatch, AKickLeadsToTheLobby)
{
    StartFight();
    c2s::Response kick;
    kick.mutable_sn_player_kick()->set_account_id(MyInfo::Account()->AccountID);
    backend.On("game PLAYER_KICK").Send(kick.SerializeAsString());
    WaitFor(eUIType::P_SystemPopup, bots::MatchPatience);
    Tap("P_SystemPopup/m_objOkBtn");
    WaitFor(SceneType::Lobby);
    WaitUntil("the server to know", [&] { return ServerMatch().players[1].hasDroppedOut; }, bots::MatchPatience);
}

TEST_F(OnlineMatch, MaintenanceLeadsToTheTitle)
{
    StartFight();
    backend.On("lobby SERVER_MAINTENANCE").Send();
    WaitForText("Maintenance", bots::MatchPatience);
    afterFrame = nullptr;
    Tap("P_SystemPopup/m_objOkBtn");
    ReturnToLobby();
    EXPECT_TRUE(ServerMatch().players[1].hasDroppedOut);
}

TEST_F(OnlineMatch, ACutConnectionLeadsToTheTitle)
{
    StartFight();
    afterFrame = nullptr;
    backend.Game().CutConnections();
    WaitFor(eUIType::P_SystemPopup, bots::MatchPatience);

    // An attempt to connect again would cover the popup, and where nothing answers it lasts for minutes.
    Wait(2);
    EXPECT_FALSE(NetworkManager::IsConnectGameServer());
    Tap("P_SystemPopup/m_objOkBtn");
    ReturnToLobby();
}

// Each way in which a match can end.
enum class End { KnockOut, TimeUp, Draw, LeftInRound, LeftBetweenRounds, LeftAtRoundEnd, ForcedLoss };

// Whoever fights on the left is ahead, so the player wins from there what the hit points decide, and loses it on the
// right.
struct MatchEnd : OnlineMatch, testing::WithParamInterface<std::tuple<End, bool>> {
    // How a match has ended, as one place tells it from the player's side: the match's result and those of its rounds,
    // such as "Win: Lose Win Win".
    using Account = std::string;

    static std::string NameOf(eGameResult result)
    {
        return std::array{"None", "Lose", "Win", "Draw"}.at(static_cast<size_t>(result));
    }

    // Turns a result of the opponent into one of the player.
    static eGameResult Opposite(eGameResult result)
    {
        if (result != eGameResult::Win && result != eGameResult::Lose)
            return result;
        return result == eGameResult::Win ? eGameResult::Lose : eGameResult::Win;
    }

    // The list and the winner's mark of the result view.
    Account ResultView() const
    {
        const auto view = UIManager::Instance->FindComponent<CanvasUIView_Result>(eUIType::V_Result_canvas);
        const bool hasLeftWon = view->m_unitUserInfoLeft->m_objWinEffect->IsActive();
        const bool hasRightWon = view->m_unitUserInfoRight->m_objWinEffect->IsActive();
        EXPECT_EQ(view->m_objTitleResultWin->IsActive(), isOnTheLeft ? hasLeftWon : hasRightWon);
        Account account = !hasLeftWon && !hasRightWon ? "Draw:" : hasLeftWon == isOnTheLeft ? "Win:" : "Lose:";
        for (const RoundResultData& round : view->m_resultDataList)
            account += " " + NameOf((isOnTheLeft ? round.LeftData : round.RightData).RoundResult);
        return account;
    }

    // What the achievements are judged by.
    static Account Records(const Multi_DuelModeModel& model)
    {
        Account account = NameOf(model.Ending.MatchResult()) + ":";
        for (const InGameRoundData& round : InGameManager::Instance()->InGameData->RoundDataList) {
            account += " " + NameOf(round.MyFighterData->Result);
            EXPECT_EQ(round.OtherFighterData->Result, Opposite(round.MyFighterData->Result));
        }
        return account;
    }

    static Account History(const GameData::BattleHistoryData& battle, bool isRivals)
    {
        const auto nameOf = [&](int32_t result) {
            const eGameResult own =
                std::array{eGameResult::Lose, eGameResult::Win, eGameResult::Draw, eGameResult::Lose}.at(
                    static_cast<size_t>(result));
            return NameOf(isRivals ? Opposite(own) : own);
        };
        Account account = nameOf(static_cast<int32_t>(battle.BattleResultType)) + ":";
        for (const BattleHistoryWEBData::RoundData& round : battle.RoundData)
            account += " " + nameOf(round.MyRoundResult);
        return account;
    }

    GameData::BattleHistoryData LastBattleOf(const std::string& accountId)
    {
        std::optional<RecordCalls::HistoryList> history;
        NetworkManager::WEB()->SendSingleBattleHistoryInfo(
            1, 1, ScriptedRival::SingleMode, backend.Web().AccountOf(accountId).usn,
            {UIManager::Instance, [&](const RecordCalls::HistoryList& list) { history = list; }});
        WaitUntil("the history", [&] { return history.has_value(); });
        return history->at(0);
    }

    // Notes which results are announced in large letters.
    void Listen()
    {
        for (const char* text : {"DRAW", "YOU WIN", "YOU LOSE"})
            if (std::ranges::count(announced, text) == 0 && Sees(text))
                announced.emplace_back(text);
    }

    // What was announced may say less than the account, but nothing else.
    void ExpectAnnounced(bool hasWon, const Account& account) const
    {
        EXPECT_EQ(std::ranges::count(announced, "DRAW") > 0, account.find(" Draw") != Account::npos);
        EXPECT_EQ(std::ranges::count(announced, hasWon ? "YOU LOSE" : "YOU WIN"), 0);
    }

    // Replays the match from that history up to the last announcement.
    Account Replay(const GameData::BattleHistoryData& battle)
    {
        announced.clear();
        BattleHistoryReplayController::OnEnterBattleHistoryReplay(battle);
        WaitFor(SceneType::Multi_Duel, 30);
        const std::shared_ptr<Multi_DuelModeModel> model = Service().SceneMultiDuel->Controller()->model;
        WaitUntil("the replay's end", [&] { return model->Phase() == DuelPhase::Result; }, 600);

        const Character* left = InGameManager::Instance()->currentControlCharacter();
        const Character* winner = model->WinCharacter;
        Account account = !winner ? "Draw:" : (winner == left) == isOnTheLeft ? "Win:" : "Lose:";
        for (const RoundResult& round : model->RoundResultList())
            account += " " + NameOf(isOnTheLeft ? round.GameResult : round.TargetGameResult);

        const auto isOver = [] {
            return IsOpen(eUIType::V_Result_canvas) || !SceneManager::IsCurrentScene(SceneType::Multi_Duel);
        };
        WaitUntil("the result", isOver, 60);
        if (IsOpen(eUIType::V_Result_canvas))
            Tap("V_Result_canvas/Next");
        WaitFor(SceneType::Lobby, 30);
        return account;
    }

    static void SetRoundSeconds(int32_t seconds)
    {
        const auto old = TableData::ConfigTable::Iter();
        std::vector<ConfigProto> rows(old.begin(), old.end());
        constexpr auto key = static_cast<int32_t>(TableData::ConfigType::SingleMatchRoundPlayTime);
        std::erase_if(rows, [](const ConfigProto& row) { return row.configIndex == key; });
        rows.push_back({.configIndex = key, .value1 = std::to_string(seconds)});
        TableData::ConfigTable::SetRows(std::move(rows));
    }

    // Whoever fights on the left attacks, unless the match is to end in a draw.
    void FightRound(int32_t round)
    {
        if (isOnTheLeft && !rival->attacks && std::get<End>(GetParam()) != End::Draw)
            bots::FightRound(*this, round);
        else
            WaitUntil("the round's end", [] { return !bots::IsInRound(); }, bots::MatchPatience);
    }

    void RivalLeaves()
    {
        rival->game.reset();
        const auto isKnown = [this] { return std::ranges::count(Model().UserDisconnectList, rival->accountId) > 0; };
        WaitUntil("the notice", isKnown, bots::MatchPatience);
        backend.Advance(10);
    }

    void PlayToTheEnd()
    {
        const End end = std::get<End>(GetParam());
        rival->attacks = !isOnTheLeft && end != End::Draw;
        switch (end) {
        case End::KnockOut:
        case End::TimeUp:
        case End::Draw:
            for (int32_t round = 1; bots::WaitForRound(*this); ++round)
                FightRound(round);
            return;
        case End::LeftInRound:
            if (rival->attacks)
                WaitUntil("the rival to lead", [] { return Health(true) < Health(false); }, bots::MatchPatience);
            return RivalLeaves();
        case End::LeftBetweenRounds:
            rival->getsReady = false;
            FightRound(1);
            WaitUntil("the second round", [] { return Model().RoundCount == 2; }, bots::MatchPatience);
            return RivalLeaves();
        case End::LeftAtRoundEnd:
            FightRound(1);
            WaitUntil("the round's end", [] { return Model().Phase() == DuelPhase::RoundEnd; }, bots::MatchPatience);
            return RivalLeaves();
        case End::ForcedLoss:
            rival->isStalling = true;
            WaitForText("Waiting for the connection...");
            LookAway(10);
            WaitForText("YOU LOSE");
            EXPECT_FALSE(Sees("Waiting for the connection..."));
        }
    }

    static Fixed64 Health(bool isMine)
    {
        const InGameManager* battle = InGameManager::Instance();
        return (isMine ? battle->currentControlCharacter() : battle->currentOtherCharacter())->normalizedHp();
    }

    std::vector<std::string> announced;
};

TEST_P(MatchEnd, IsToldAlikeByAllWhoTellIt)
{
    const auto [end, isLeft] = GetParam();
    isOnTheLeft = isLeft;
    Meet(MatchMode::Single);
    if (end == End::TimeUp || end == End::Draw)
        SetRoundSeconds(end == End::Draw ? 2 : 12);
    bots::PickFighters(*this, MatchMode::Single, {1, 0, 2});
    afterFrame = [this, update = afterFrame] {
        update();
        Listen();
    };
    ASSERT_TRUE(bots::WaitForRound(*this));
    PlayToTheEnd();
    bots::WaitForResult(*this);
    Picture("Result");

    const Account account = ResultView();
    EXPECT_EQ(Records(Model()), account);
    ExpectAnnounced(account.starts_with("Win"), account);
    bots::LeaveResult(*this);
    Settle();

    // A loss that the client has declared is settled by the server later on.
    WaitUntil("the server to know",
              [&] { return ServerMatch().isDecided || ServerMatch().players[!isLeft].hasDroppedOut; });
    backend.Advance(10);
    WaitUntil("the server's verdict", [&] { return ServerMatch().isDecided; });
    afterFrame = [this] { Listen(); };
    for (const bool isRivals : {false, true}) {
        SCOPED_TRACE(isRivals ? "the rival's history" : "the player's history");
        const GameData::BattleHistoryData battle =
            LastBattleOf(isRivals ? rival->accountId : MyInfo::Account()->AccountID);
        EXPECT_EQ(History(battle, isRivals), account);
        EXPECT_EQ(Replay(battle), account);
        ExpectAnnounced(account.starts_with(isRivals ? "Lose" : "Win"), account);
    }
}

std::string NameOfEnd(const testing::TestParamInfo<std::tuple<End, bool>>& info)
{
    const auto [end, isLeft] = info.param;
    constexpr std::array names = {"KnockOut",          "TimeUp",         "Draw",      "LeftInRound",
                                  "LeftBetweenRounds", "LeftAtRoundEnd", "ForcedLoss"};
    return names.at(static_cast<size_t>(end)) + std::string(isLeft ? "SeenFromTheLeft" : "SeenFromTheRight");
}

INSTANTIATE_TEST_SUITE_P(, MatchEnd,
                         testing::Combine(testing::Values(End::KnockOut, End::TimeUp, End::Draw, End::LeftInRound,
                                                          End::LeftBetweenRounds, End::LeftAtRoundEnd, End::ForcedLoss),
                                          testing::Bool()),
                         NameOfEnd);
} // namespace
