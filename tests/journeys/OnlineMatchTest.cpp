#include "app/ui/UIManager.h"
#include "core/ids/account.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "data/model/events/BattlePassData.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/profile/BattleHistoryData.h"
#include "data/tables/fighters/BattleRevisionTable.h"
#include "data/tables/fighters/CharacterGrowthProto.h"
#include "economy/currency/CurrencyManager.h"
#include "economy/fighters/CharacterCardManager.h"
#include "lobby/achievements/AchievementManager.h"
#include "lobby/events/EventPageManager.h"
#include "lobby/profile/BattleHistoryReplayController.h"
#include "modes/duel/Controller_Multi_Duel.h"
#include "modes/duel/Scene_Multi_Duel.h"
#include "modes/matching/MatchingController.h"
#include "peers/MatchTour.h"
#include "peers/game/GameServer.h"
#include "tests/support/Journey.h"
#include "tests/support/ScriptedRival.h"

namespace {
using peers::MatchMode;

// The client meets a rival on the real servers. Their clock stands at 5 March 2025 until a test moves it.
struct OnlineMatch : Journey {
    OnlineMatch() : Journey({.clock = [] { return int64_t(1'741'176'000'000); }}) {}

    static NetCodeBase& Service() { return *NetCodeManager::GetService(); }

    static const Multi_DuelModeModel& Model() { return *Service().SceneMultiDuel->Controller()->model; }

    // The rival has searched first, so the player fights on the right.
    void Meet(MatchMode mode)
    {
        if (prepare)
            StartInLobby(prepare);
        else
            StartInLobby();
        rival.emplace(world);
        if (mode == MatchMode::Team)
            rival->fighters = {4};
        rival->Search(mode == MatchMode::Team ? ScriptedRival::TeamMode : ScriptedRival::SingleMode);
        afterFrame = [this] { rival->Update(); };
        peers::FindMatch(*this, mode);
    }

    void StartFight(MatchMode mode = MatchMode::Single)
    {
        Meet(mode);
        peers::PickFighters(*this, mode, mode == MatchMode::Team ? std::vector{1} : std::vector{1, 0, 2});
        ASSERT_TRUE(peers::WaitForRound(*this));
        WaitUntil("the fight to run", [] { return Service().ConfirmFrame > 60; }, peers::MatchPatience);
    }

    void FightToTheEnd()
    {
        for (int32_t round = 1; peers::WaitForRound(*this); ++round)
            peers::FightRound(*this, round);
    }

    void WatchToTheEnd()
    {
        WaitUntil("the match's end", [] { return Model().IsGameEnd(); }, 3 * peers::MatchPatience);
    }

    peers::Match ServerMatch() { return world.Game().Matches().back(); }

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

    // Each round of the replay must end as the clients have reported it to the server.
    void ExpectSameReplay(MatchMode mode)
    {
        afterFrame = nullptr;

        // The program goes on while the file is on its way.
        world.On("delivery replay/*").Hold();
        if (mode == MatchMode::Single)
            TapLastReplay();
        else
            BattleHistoryReplayController::OnEnterBattleHistoryReplay(LastBattle(mode));
        WaitUntil("the download", [this] { return !world.Seen("delivery replay/*").empty(); });
        Frames(5);
        EXPECT_TRUE(UIManager::Instance->bShowLoadingIndicator());
        world.Release();
        WaitFor(SceneType::Multi_Duel);
        for (const peers::Match::Round& round : ServerMatch().rounds) {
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
        WaitUntil("the notice", [] { return Sees("Player2 has left"); }, peers::MatchPatience);
        world.Advance(10);
        peers::WaitForResult(*this);
        EXPECT_EQ(Model().FinalResult, eGameResult::Win);
        peers::LeaveResult(*this);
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

    // Changes the player's account before the match. It may be empty.
    std::function<void(peers::Call&)> prepare;
    std::optional<ScriptedRival> rival;
};

TEST_F(OnlineMatch, IsPaidAndItsReplayEndsAlike)
{
    // Mastery gives every fighter 30 more hit points, which the replay must know of as well.
    prepare = [](peers::Call& call) {
        for (int32_t fighter = 1; fighter <= 6; ++fighter)
            call.account.mastery.push_back({.masteryInfo = FighterMasteryInfo{.characterIndex = fighter},
                                            .masteryInfoDetail = {{.grade = 1, .skillLevel3 = 3}}});
    };
    StartFight();
    const Character* mine = InGameManager::Instance()->currentControlCharacter();
    const auto& plainStats = MyInfo::CharacterCardManager()->GetCharacterCard(mine->Index())->m_characterGrowthData;
    EXPECT_NEAR(static_cast<double>(mine->MaxHp()), static_cast<double>(plainStats->hp) + 30, 0.01);
    rival->attacks = true;
    FightToTheEnd();
    peers::LeaveResult(*this);
    EXPECT_GE(ServerMatch().rounds.size(), 2u);
    EXPECT_GT(ServerAccount().money.fm, 1'000'000);
    EXPECT_EQ(CurrencyManager::Instance()->FM, ServerAccount().money.fm);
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
            world.On("delivery replay/20253/1.bin").Code(404);
        else
            world.On("delivery replay/20253/1.bin").Body(file);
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

TEST_F(OnlineMatch, ItsResultIsAskedForAgainWhenTheConnectionBreaks)
{
    StartFight();
    peers::FightRound(*this, 1);
    ASSERT_TRUE(peers::WaitForRound(*this));
    rival->getsReady = false;
    world.On("game BATTLE_END").Cut();
    peers::FightRound(*this, 2);
    peers::LeaveResult(*this);
    EXPECT_GT(CurrencyManager::Instance()->FM, 1'000'000);
    EXPECT_EQ(CurrencyManager::Instance()->FM, ServerAccount().money.fm);
}

TEST_F(OnlineMatch, ATeamIsBeatenFighterByFighterWhichCompletesAnAchievement)
{
    StartFight(MatchMode::Team);
    FightToTheEnd();
    peers::WaitForResult(*this);
    EXPECT_EQ(Model().FinalResult, eGameResult::Win);
    EXPECT_EQ(ServerMatch().rounds.size(), 3u);
    peers::LeaveResult(*this);
    ExpectProgressOfAFlawlessWin();
}

TEST_F(OnlineMatch, APlayerWhoIsOutWatchesTheTeamMatchToItsEnd)
{
    StartFight(MatchMode::Team);
    rival->attacks = true;
    WatchToTheEnd();
    peers::WaitForResult(*this);
    EXPECT_EQ(Model().FinalResult, eGameResult::Lose);
    EXPECT_EQ(ServerMatch().rounds.size(), 3u);
    peers::LeaveResult(*this);
    ExpectSameReplay(MatchMode::Team);
}

// Stopping short of the round's end would leave the winner with other points than the other clients have.
TEST_F(OnlineMatch, APlayerWhoWatchesFromBehindPlaysTheRoundToItsEnd)
{
    StartFight(MatchMode::Team);
    rival->attacks = true;
    WaitUntil("the second round", [] { return Model().RoundCount == 2; }, peers::MatchPatience);
    WaitUntil("its start", [&] { return rival->IsInRound(); }, peers::MatchPatience);
    rival->isStalling = true;

    constexpr int32_t EndFrame = 200;
    for (int32_t frame = Service().delayBufferSize + 1; frame <= EndFrame; ++frame)
        rival->SendInput(ScriptedRival::Block(rival->isLeft, frame));
    c2s::Request report;
    report.mutable_cq_round_end()->set_endframe(EndFrame);
    report.mutable_cq_round_end()->set_loseteamside(1);
    rival->game->Send(c2s::ROUND_END, report);
    WaitUntil("the round's end", [] { return Service().currentRound == 2; }, peers::MatchPatience);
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
    peers::FightRound(*this, 1);
    WaitUntil("the second round", [] { return Model().RoundCount == 2; }, peers::MatchPatience);
    rival->game.reset();
    ExpectWinByForfeit();
}

TEST_F(OnlineMatch, IsWonWhenTheRivalStallsInTheFight)
{
    StartFight();
    rival->isStalling = true;
    Wait(5);
    const auto sent = [&] { return world.Seen("game INPUT_KEY_SYNC").size(); };
    WaitUntil("the player to be ahead", [&] { return sent() > 2u * Service().ConfirmFrame; }, peers::MatchPatience);
    world.Advance(30);
    ExpectWinByForfeit();
}

TEST_F(OnlineMatch, TheSearchGoesOnWhenTheRivalLeavesBeforeTheFight)
{
    Meet(MatchMode::Single);
    WaitFor(eUIType::V_SingleMatchLobby_canvas, peers::MatchPatience);
    WaitUntilClosed(eUIType::P_WaitUser_canvas, peers::MatchPatience);
    rival->game.reset();
    WaitFor(SceneType::Lobby, peers::MatchPatience);
    WaitForText("Searching");

    rival->Search();
    peers::AcceptMatch(*this);
    peers::PickFighters(*this, MatchMode::Single, {0, 1, 2});
    EXPECT_TRUE(peers::WaitForRound(*this));
}

TEST_F(OnlineMatch, TheLobbyIsReachedWhenTheRivalLeavesWhileTheDuelLoads)
{
    Meet(MatchMode::Single);
    rival->getsReady = false;
    peers::PickFighters(*this, MatchMode::Single, {0, 1, 2});
    rival->game.reset();
    WaitFor(eUIType::P_SystemPopup, peers::MatchPatience);
    Tap("P_SystemPopup/m_objOkBtn");
    WaitFor(SceneType::Lobby);

    rival->Search();
    peers::FindMatch(*this, MatchMode::Single);
    WaitFor(eUIType::V_SingleMatchLobby_canvas, peers::MatchPatience);
}

TEST_F(OnlineMatch, AKickLeadsToTheLobby)
{
    StartFight();
    c2s::Response kick;
    kick.mutable_sn_player_kick()->set_account_id(MyInfo::Account()->AccountID);
    world.On("game PLAYER_KICK").Send(kick.SerializeAsString());
    WaitFor(eUIType::P_SystemPopup, peers::MatchPatience);
    Tap("P_SystemPopup/m_objOkBtn");
    WaitFor(SceneType::Lobby);
    WaitUntil("the server to know", [&] { return ServerMatch().sides[1].hasDroppedOut; }, peers::MatchPatience);
}

TEST_F(OnlineMatch, MaintenanceLeadsToTheTitle)
{
    StartFight();
    world.On("lobby SERVER_MAINTENANCE").Send();
    WaitForText("Maintenance", peers::MatchPatience);
    afterFrame = nullptr;
    Tap("P_SystemPopup/m_objOkBtn");
    ReturnToLobby();
    EXPECT_TRUE(ServerMatch().sides[1].hasDroppedOut);
}

TEST_F(OnlineMatch, ACutConnectionLeadsToTheTitle)
{
    StartFight();
    afterFrame = nullptr;
    world.Game().CutConnections();
    WaitFor(eUIType::P_SystemPopup, peers::MatchPatience);
    Tap("P_SystemPopup/m_objOkBtn");
    ReturnToLobby();
}
} // namespace
