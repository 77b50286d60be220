#include "app/messages/MessageDispatcher.h"
#include "app/scenes/SceneManager.h"
#include "battle/combat/controllers/CharacterBattleController.h"
#include "battle/netcode/commands/NetCommandInputSync.h"
#include "data/model/account/OtherInfo.h"
#include "data/model/match/BaseRule.h"
#include "data/tables/battle/ModeTable.h"
#include "economy/currency/CurrencyManager.h"
#include "modes/duel/Controller_Multi_Duel.h"
#include "net/realtime/CNetworkManager.h"
#include "net/realtime/handlers/DuelPacketHandler.h"
#include "peers/PracticeTour.h"
#include "peers/ReplayWriter.h"
#include "tests/battle/support/RandomPlayer.h"
#include "tests/support/Journey.h"

namespace {
using SyncSimulation::InputData;
using SyncSimulation::NetCodeType;

constexpr const char* Rival = "P00002";

// The test stands in for the game server and for the rival's client. The player fights on the left.
struct Duel : Journey {
    // Takes what the netcode would send to the server.
    struct Connection : NetCodeTCP_Player {
        Connection(NetCodeBase* service, Duel* duel) : NetCodeTCP_Player(service), duel(duel) {}

        void SendInputKey(const InputData& input) override { duel->Record(true, input); }

        void SendRoundEndImpl(std::string_view, int32_t, bool, NetCodeBase::RoundEndReason, int32_t) override
        {
            netCode->m_sendRoundEnd = true;
        }

        Duel* duel;
    };

    static NetCodeBase& Service() { return *NetCodeManager::GetService(); }

    static Character& Mine() { return *InGameManager::Instance()->currentControlCharacter(); }

    static Character& Other() { return *InGameManager::Instance()->currentOtherCharacter(); }

    static std::shared_ptr<GameData::OtherUser> UserWith(const std::string& account, std::vector<int32_t> fighters)
    {
        const auto user = std::make_shared<GameData::OtherUser>();
        user->AccountID = account;
        user->Nickname = account == Rival ? "Tomasz" : "Mika";
        for (const int32_t fighter : fighters)
            user->AddCharacterCard(fighter, account, false, INT32_MAX);
        user->AddTeamDeck({TeamDeckType::Duel, fighters, {account, account, account}});
        return user;
    }

    static MatchUserData MatchDataOf(const std::shared_ptr<GameData::OtherUser>& user)
    {
        MatchUserData data;
        data.SetUserInfo(user->AccountID, user->Nickname, AccountTierGrade::Bronze);
        data.SetCharacterList(user->GetTeamDeck(TeamDeckType::Duel)->Cards());
        return data;
    }

    // Both teams have Ash, and each side has an order of its own.
    void Enter(NetCodeType role)
    {
        const auto me = UserWith(MyInfo::Account()->AccountID, {1, 2, 3});
        const auto rival = UserWith(Rival, {4, 1, 5});
        MyInfo::Instance()->GetSelectedTeamDeck()->UpdateData(TeamDeckType::Duel,
                                                              me->GetTeamDeck(TeamDeckType::Duel)->Cards());
        OtherInfo::Instance()->leftSideUser = me;
        OtherInfo::Instance()->ClearAll();
        OtherInfo::Instance()->AddOtherInfo(rival);
        const auto rule = std::make_shared<SingleMatchRule>(TableData::ModeTable::Find(10001));
        rule->SetIsChangeFighterAtNextRound(changesBothFighters);
        InGameManager::Instance()->SetRuleData(rule);

        model = std::make_shared<Multi_DuelModeModel>(ModeType::Multi_SingleMatch);
        model->netCodeType = role;
        model->MyTeamType = c2s::TEAM_LEFT;
        model->SetMatchUseData(MatchDataOf(me), MatchDataOf(rival));
        model->m_myCharacterSequence = {2, 1, 3};
        model->m_otherCharacterSequence = {1, 3, 2};
        model->StageIndex = 1;
        if (role == NetCodeType::Replayer) {
            const std::string file = replay.ToBytes();
            model->m_playedData.assign(file.begin(), file.end());
            model->ReplayResult = eGameResult::Lose;
        }
        SceneManager::ChangeCurrentScene(SceneType::Multi_Duel, true, LoadingTipType::Mode_FriendlyMatch, model);
        WaitFor(SceneType::Multi_Duel);
    }

    void StartMatch()
    {
        StartInLobby();
        Enter(NetCodeType::Player);
        Service().socket = std::make_unique<Connection>(&Service(), this);
        Deliver(c2s::BATTLE_START, {});
    }

    static void Deliver(c2s::MessageType type, c2s::Response message)
    {
        message.set_type(type);
        CNetworkManager::Instance()->GetPacketHandler(SERVER_GROUP::GAME_SERVER)->HandlePacket(message);
    }

    void StartRound()
    {
        c2s::Response start;
        start.mutable_sa_round_start();
        Deliver(c2s::ROUND_START, start);
        replay.StartRound();
    }

    std::string Record(bool isLeft, const InputData& input)
    {
        NetCommandInputSync::instance()->Set(isLeft, input, 0, 0);
        const std::string block = NetCommandInputSync::instance()->ToBytes();
        replay.AddInput(block);
        return block;
    }

    // The rival attacks at random. The player only strikes back now and then, and so loses.
    void FightRound()
    {
        RandomPlayer rival(model->RoundCount);
        int32_t sentFrame = Service().delayBufferSize;
        const auto play = [&] {
            while (sentFrame < Service().m_currentFrame + 3) {
                const PadInput pad = rival.Next(Other(), Mine());
                NetCommandInputSync::Receive(Record(false, {{pad.stick, 0}, pad.action, ++sentFrame}));
            }
            Input::PutKey(Key('q'), Service().m_currentFrame % 400 < 5);
            return Service().RoundEnd;
        };
        WaitUntil("the round's end", play, 200);
        Input::PutKey(Key('q'), false);
        replay.EndRound(Service().m_currentFrame);
    }

    Routine SendIdleInputs()
    {
        for (int32_t frame = Service().delayBufferSize + 1; !Service().RoundEnd; ++frame) {
            NetCommandInputSync::Receive(Record(false, {.syncFrame = frame}));
            co_await NextFrame();
        }
    }

    // The rival stands still, with one hit point left.
    void KnockOutRival()
    {
        Other().StartRoutine(SendIdleInputs());
        Other().SetCurrentHP(1);
        peers::LandAHit(*this);
        WaitUntil("the round's end", [] { return Service().RoundEnd; });
    }

    static void EndRound(bool isLast, bool isExtraRound = false)
    {
        c2s::Response end;
        end.mutable_sn_round_end()->set_reason(Service().IsExistDeadCharacter() ? c2s::HP_ZERO : c2s::TIME_OUT);
        end.mutable_sn_round_end()->set_roundendframe(Service().m_currentFrame);
        Deliver(c2s::ROUND_END, end);
        c2s::Response next;
        next.mutable_match_accept_next_round_notify()->set_is_round_end(isLast);
        next.mutable_match_accept_next_round_notify()->set_is_extra_round(isExtraRound);
        Deliver(c2s::ACCEPT_NEXT_ROUND, next);
    }

    static FightState State()
    {
        SyncSimulation::GameState state;
        state.Serialize({&Mine(), &Other(), nullptr});

        // The animator of grabs idles along, and each grab starts it anew.
        state.Player1.catchInfo.animatorLayer = {};
        state.Player2.catchInfo.animatorLayer = {};
        return FightState(state, Mine(), Other());
    }

    std::shared_ptr<Multi_DuelModeModel> model;
    peers::ReplayWriter replay;
    bool changesBothFighters = false;
};

// The server of the match is slow and that of the replay answers at once, so the two runs spend different times between
// their rounds, as two clients do.
TEST_F(Duel, AMatchGoesToItsResultAndItsReplayEndsAlike)
{
    StartMatch();
    std::vector<FightState> starts;
    std::vector<std::pair<Fixed64, Fixed64>> ends;
    for (int32_t round = 1; round <= 2; ++round) {
        WaitUntil("the next fighters", [&] { return model->RoundCount == round; }, 30);
        Frames(47);
        StartRound();
        peers::WaitForFight(*this);
        EXPECT_EQ(Mine().Index(), round == 1 ? 2 : 1);
        EXPECT_EQ(Other().Index(), 4) << "the winner stays";
        starts.push_back(State());
        FightRound();
        ends.emplace_back(Mine().currentHp(), Other().currentHp());
        Frames(13);
        EndRound(round == 2);
    }

    c2s::Response result;
    result.mutable_sa_battle_end()->set_win_team_type(c2s::TEAM_RIGHT);
    result.mutable_sa_battle_end()->set_fm(250);
    result.mutable_sa_battle_end()->set_post_exp(5);
    Deliver(c2s::BATTLE_END, result);
    WaitFor(eUIType::V_Result_canvas, 30);
    EXPECT_EQ(model->FinalResult, eGameResult::Lose);
    EXPECT_EQ(model->RoundResultList().size(), 2u);
    EXPECT_EQ(CurrencyManager::Instance()->FM, 250);
    Tap("V_Result_canvas/Next");
    WaitFor(eUIType::V_ResultReward_canvas);
    Tap("V_ResultReward_canvas/Next");
    WaitFor(SceneType::Lobby);

    replay.version = 1;
    replay.stageIndex = 1;
    replay.players = {{.accountID = MyInfo::Account()->AccountID}, {.accountID = Rival}};
    Enter(NetCodeType::Replayer);
    for (size_t round = 0; round < ends.size(); ++round) {
        SCOPED_TRACE(round);
        peers::WaitForFight(*this);
        EXPECT_EQ(Difference(State(), starts[round]), "");
        EXPECT_FALSE(IsOpen(eUIType::V_Controller_canvas));
        WaitUntil("the round's end", [] { return Service().RoundEnd; }, 200);
        EXPECT_TRUE(Mine().currentHp().Equals(ends[round].first));
        EXPECT_TRUE(Other().currentHp().Equals(ends[round].second));
    }
    WaitFor(eUIType::V_Result_canvas, 30);
    Tap("V_Result_canvas/Next");
    WaitFor(SceneType::Lobby);
}

TEST_F(Duel, AnExtraRoundIsFoughtAtHalfHealthAndTheWinnerSpeaks)
{
    changesBothFighters = true;
    StartMatch();
    StartRound();
    peers::WaitForFight(*this);
    KnockOutRival();
    EndRound(false, true);
    Wait(2.2);
    Picture("KnockOut");
    WaitUntil("the next fighters", [&] { return model->RoundCount == 2; }, 30);

    StartRound();
    Wait(1);
    Picture("ExtraRound");
    peers::WaitForFight(*this);
    EXPECT_EQ(Mine().Index(), 1);
    EXPECT_EQ(Other().Index(), 5);
    EXPECT_EQ(Mine().normalizedHp(), 0.5f);
    EXPECT_EQ(Other().normalizedHp(), 0.5f);
    KnockOutRival();
    EndRound(true, true);

    WaitForText("Still warm. Who's next?", 30);
    Tap("P_TeamInterview_canvas");
    Wait(5);
    EXPECT_FALSE(IsOpen(eUIType::V_Result_canvas)) << "the result waits for the server";
    c2s::Response result;
    result.mutable_sa_battle_end()->set_win_team_type(c2s::TEAM_LEFT);
    Deliver(c2s::BATTLE_END, result);
    WaitFor(eUIType::V_Result_canvas);
    EXPECT_EQ(model->FinalResult, eGameResult::Win);
    EXPECT_TRUE(model->RoundResultList().back().IsExtraRound);
}

// The loss waits for the end of the intro, holds although the player is not behind, and needs no word from the server.
TEST_F(Duel, LeavingForTheBackgroundTooOftenLoses)
{
    StartMatch();
    StartRound();
    for (int32_t resume = 1; resume <= 10; ++resume) {
        EXPECT_FALSE(model->m_gameEnd) << resume;
        MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::Scene::ApplicationFocus, true);
    }
    EXPECT_FALSE(model->IsGameEnd);

    WaitFor(eUIType::V_Result_canvas, 60);
    EXPECT_EQ(model->FinalResult, eGameResult::Lose);
    EXPECT_EQ(model->WinCharacter.Get(), &Other());
}
} // namespace
