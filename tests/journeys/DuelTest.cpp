#include "app/messages/MessageDispatcher.h"
#include "app/scenes/SceneManager.h"
#include "app/sound/SoundManager.h"
#include "app/ui/UIManager.h"
#include "battle/combat/controllers/CharacterBattleController.h"
#include "battle/combat/projectiles/ProjectileManager.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/fighter/Pet.h"
#include "battle/netcode/commands/NetCommandInputSync.h"
#include "battle/netcode/roles/TeamPlayerRole.h"
#include "battle/skillfx/cutscene/SimpleCutscene.h"
#include "battle/ui/hud/CharacterMarker.h"
#include "battle/ui/hud/UIUnit_Combo.h"
#include "battle/ui/hud/UIView_DuelInterface.h"
#include "bots/PracticeTour.h"
#include "core/ids/account.h"
#include "core/ids/scenes.h"
#include "core/ids/tables.h"
#include "core/ids/views.h"
#include "core/scene/ToolsProgram.h"
#include "data/model/account/OtherInfo.h"
#include "data/model/match/BaseRule.h"
#include "data/tables/battle/ModeTable.h"
#include "economy/currency/CurrencyManager.h"
#include "engine/audio/Audio.h"
#include "engine/graphics/Camera.h"
#include "engine/ui/RectTransform.h"
#include "modes/duel/Controller_Multi_Duel.h"
#include "modes/team/UIPopup_TeamInterview.h"
#include "modes/team/UIUnit_WinnerInfo.h"
#include "net/realtime/CNetworkManager.h"
#include "net/realtime/handlers/DuelPacketHandler.h"
#include "servers/game/ReplayWriter.h"
#include "tests/battle/support/RandomPlayer.h"
#include "tests/support/Journey.h"
#include "tests/support/LoggedProblems.h"

namespace {
using SyncSimulation::InputData;
using SyncSimulation::NetCodeType;

constexpr const char* Rival = "P00002";
constexpr const char* TeamMate = "P00003";

struct RuleWithRoundTime : SingleMatchRule {
    explicit RuleWithRoundTime(int32_t seconds) : SingleMatchRule(TableData::ModeTable::Find(10001)), seconds(seconds)
    {}

    int32_t PlayTime() const override { return seconds; }

    int32_t seconds;
};

// The test stands in for the game server and for the rival's client.
struct Duel : Journey {
    // Takes what the netcode would send to the server.
    template <class Role>
    struct Connection : Role {
        Connection(NetCodeBase* service, Duel* duel) : Role(service), duel(duel) {}

        void SendInputKey(const InputData& input) override { duel->Record(duel->isOnTheLeft, input); }

        void SendRoundEndImpl(std::string_view loser, int32_t, bool, NetCodeBase::RoundEndReason, int32_t) override
        {
            this->netCode->m_sendRoundEnd = true;
            duel->reportedLoser = loser;
        }

        Duel* duel;
    };

    static NetCodeBase& Service() { return *NetCodeManager::GetService(); }

    static Character& Mine() { return *InGameManager::Instance()->currentControlCharacter(); }

    static Character& Other() { return *InGameManager::Instance()->currentOtherCharacter(); }

    // The second fighter of the deck may be somebody else's.
    static std::shared_ptr<GameData::OtherUser> UserWith(const std::string& account, std::vector<int32_t> fighters,
                                                         const std::string& secondOwner)
    {
        const auto user = std::make_shared<GameData::OtherUser>();
        user->AccountID = account;
        user->Nickname = account == Rival ? "Tomasz" : "Mika";
        const std::vector<std::string> owners = {account, secondOwner, account};
        for (size_t slot = 0; slot < fighters.size(); ++slot)
            user->AddCharacterCard(fighters[slot], owners[slot], false, INT32_MAX);
        user->AddTeamDeck({TeamDeckType::Duel, fighters, owners});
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
    void AskForDuel(NetCodeType role, const std::string& replayFile = {})
    {
        const std::string& account = MyInfo::Account()->AccountID;
        const auto me = UserWith(account, {1, 2, 3}, role == NetCodeType::TeamPlayer ? TeamMate : account);
        const auto rival = UserWith(Rival, {4, 1, 5}, Rival);
        MyInfo::Instance()->GetSelectedTeamDeck()->UpdateData(TeamDeckType::Duel,
                                                              me->GetTeamDeck(TeamDeckType::Duel)->Cards());
        OtherInfo::Instance()->leftSideUser = me;
        OtherInfo::Instance()->ClearAll();
        OtherInfo::Instance()->AddOtherInfo(rival);
        const auto rule = std::make_shared<RuleWithRoundTime>(roundSeconds);
        rule->SetIsChangeFighterAtNextRound(changesBothFighters);
        InGameManager::Instance()->SetRuleData(rule);

        model = std::make_shared<Multi_DuelModeModel>(ModeType::Multi_SingleMatch);
        model->netCodeType = role;
        model->MyTeamType = isOnTheLeft ? c2s::TEAM_LEFT : c2s::TEAM_RIGHT;
        model->SetMatchUseData(MatchDataOf(me), MatchDataOf(rival));
        model->m_myCharacterSequence = {2, 1, 3};
        model->m_otherCharacterSequence = {1, 3, 2};
        model->StageIndex = 1;
        model->m_playedData.assign(replayFile.begin(), replayFile.end());
        model->ReplayResult = eGameResult::Lose;
        SceneManager::ChangeCurrentScene(SceneType::Multi_Duel, true, LoadingTipType::Mode_FriendlyMatch, model);
    }

    void Enter(NetCodeType role, const std::string& replayFile = {})
    {
        AskForDuel(role, replayFile);
        WaitFor(SceneType::Multi_Duel);
    }

    void StartMatch()
    {
        StartInLobby();
        Enter(NetCodeType::Player);
        Service().socket = std::make_unique<Connection<NetCodeTCP_Player>>(&Service(), this);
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
                NetCommandInputSync::Receive(Record(!isOnTheLeft, {{pad.stick, 0}, pad.action, ++sentFrame}));
            }
            Input::PutKey(Key('q'), Service().m_currentFrame % 400 < 5);
            return Service().RoundEnd;
        };
        WaitUntil("the round's end", play, 200);
        Input::PutKey(Key('q'), false);
        replay.EndRound(Service().m_currentFrame);
    }

    Routine SendIdleInputs(bool isLeft)
    {
        for (int32_t frame = Service().delayBufferSize + 1; frame <= Service().maxSyncFrame; ++frame) {
            if (Service().RoundEnd)
                break;
            NetCommandInputSync::Receive(Record(isLeft, {.syncFrame = frame}));
            co_await NextFrame();
        }
    }

    // The rival stands still until the time is up.
    void WaitOutRound()
    {
        Other().StartRoutine(SendIdleInputs(!isOnTheLeft));
        WaitUntil("the round's end", [] { return Service().RoundEnd; });
        EXPECT_EQ(Service().m_currentFrame, roundSeconds * 60);
    }

    void StartFight()
    {
        StartRound();
        bots::WaitForFight(*this);
    }

    void WaitForRound(int32_t round)
    {
        WaitUntil("the next fighters", [&] { return model->RoundCount == round; }, 30);
    }

    static void EndBattle(c2s::eTEAM_TYPE winner)
    {
        c2s::Response result;
        result.mutable_sa_battle_end()->set_win_team_type(winner);
        Deliver(c2s::BATTLE_END, result);
    }

    static void Kick(const std::string& account)
    {
        c2s::Response kick;
        kick.mutable_sn_player_kick()->set_account_id(account);
        Deliver(c2s::PLAYER_KICK, kick);
    }

    // The rival stands still, with one hit point left.
    void KnockOutRival()
    {
        Other().StartRoutine(SendIdleInputs(!isOnTheLeft));
        Other().SetCurrentHP(1);
        bots::LandAHit(*this);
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

    // The referee's word about both fighters at the round's end.
    static void DeliverVerdict(int32_t myHp, int32_t otherHp)
    {
        c2s::Response verdict;
        for (const auto& [account, hp] : {std::pair(MyInfo::Account()->AccountID, myHp), {Rival, otherHp}}) {
            auto* entry = verdict.mutable_sa_referee_roundend()->add_user_check_data_list();
            entry->set_account_id(account);
            entry->set_hp(hp);
            entry->set_rage(111);
            entry->set_guard(222);
        }
        Deliver(c2s::REFEREE_ROUNDEND, verdict);
    }

    void TearDown() override
    {
        for (const std::string& line : problems.Take())
            EXPECT_FALSE(line.starts_with("A rollback found no")) << line;
        Journey::TearDown();
    }

    LoggedProblems problems;
    std::shared_ptr<Multi_DuelModeModel> model;
    servers::ReplayWriter replay;
    bool changesBothFighters = false;
    bool isOnTheLeft = true;
    int32_t roundSeconds = 60;

    // Whom the client named at the last round's end. Is empty for a draw.
    std::optional<std::string> reportedLoser;
};

// The server of the match is slow and that of the replay answers at once, so the two runs spend different times between
// their rounds, as two clients do.
TEST_F(Duel, AMatchGoesToItsResultAndItsReplayEndsAlike)
{
    StartMatch();
    std::vector<FightState> starts;
    std::vector<std::pair<Fixed64, Fixed64>> ends;
    for (int32_t round = 1; round <= 2; ++round) {
        WaitForRound(round);
        Frames(47);
        StartRound();
        bots::WaitForFight(*this);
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
    Enter(NetCodeType::Replayer, replay.ToBytes());
    for (size_t round = 0; round < ends.size(); ++round) {
        SCOPED_TRACE(round);
        bots::WaitForFight(*this);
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

TEST_F(Duel, TheRefereesVerdictHoldsInTheNextRound)
{
    StartMatch();
    StartFight();
    KnockOutRival();
    DeliverVerdict(700, 0);
    EndRound(false);
    WaitForRound(2);
    StartFight();
    EXPECT_EQ(Mine().currentHp(), Fixed64(700));
    EXPECT_EQ(Mine().BattleController()->CurrentGuardPoint(), Fixed64(222));

    // The referee has seen the rival survive, and win.
    const Character* rival = &Other();
    KnockOutRival();
    DeliverVerdict(0, 50);
    EndRound(false);
    WaitForRound(3);
    StartFight();
    EXPECT_EQ(&Other(), rival);
    EXPECT_EQ(Other().currentHp(), Fixed64(50));
    EXPECT_FALSE(Other().IsDead());
}

TEST_F(Duel, TheCameraKeepsWhomAShotKnocksOutFromAfar)
{
    StartMatch();
    StartFight();
    Mine().ResetPosition(Other().position() + Vec3{6.5f, 0, 0});
    Other().SetCurrentHP(1);
    Other().StartRoutine(SendIdleInputs(!isOnTheLeft));
    Press(Key('q'));
    WaitUntil("the round's end", [] { return Service().RoundEnd; });
    EndRound(false);
    for (int32_t frame = 0; frame < 150; ++frame) {
        Frames(1);
        for (const Character* fighter : {&Mine(), &Other()}) {
            const Vec3 head = fighter->transform->FindBelow("Bip001 Head")->Position();
            const float seenAt = GameDefine::gameCamera->WorldToViewport(head).x;
            ASSERT_LT(std::abs(seenAt - 0.5f), 0.5f) << "frame " << frame;
        }
    }
}

TEST_F(Duel, AMarkerLiesBelowTheControlledFighterInEachRound)
{
    const auto expectMarker = [] {
        const std::vector<Ref<CharacterMarker>> markers = World::FindAll<CharacterMarker>();
        ASSERT_EQ(markers.size(), 1);
        EXPECT_NEAR(markers[0]->transform->Position().x, Mine().position().x, 0.1f);
    };
    changesBothFighters = true;
    StartMatch();
    StartFight();
    expectMarker();
    Picture("GroundMarker");
    KnockOutRival();
    Mine().SetCurrentHP(0);
    EndRound(false);
    WaitForRound(2);
    StartFight();
    expectMarker();
}

TEST_F(Duel, AnExtraRoundIsFoughtAtHalfHealthAndTheWinnerSpeaks)
{
    changesBothFighters = true;
    StartMatch();
    StartRound();
    bots::WaitForFight(*this);
    EXPECT_EQ(World::FindAll<Pet>().size(), 1u) << "the rival's fighter has a pet";
    KnockOutRival();
    EndRound(false, true);
    Wait(2.2);
    Picture("KnockOut");
    WaitForRound(2);

    StartRound();
    Wait(1);
    Picture("ExtraRound");
    bots::WaitForFight(*this);
    EXPECT_EQ(Mine().Index(), 1);
    EXPECT_EQ(Other().Index(), 5);
    EXPECT_TRUE(World::FindAll<Pet>().empty()) << "the pet leaves with its fighter";
    EXPECT_EQ(Mine().normalizedHp(), 0.5f);
    EXPECT_EQ(Other().normalizedHp(), 0.5f);
    KnockOutRival();
    EndRound(true, true);

    WaitForText("Still warm. Who's next?", 30);
    Tap("P_TeamInterview_canvas");
    Wait(5);
    EXPECT_FALSE(IsOpen(eUIType::V_Result_canvas)) << "the result waits for the server";
    EndBattle(c2s::TEAM_LEFT);
    WaitFor(eUIType::V_Result_canvas);
    EXPECT_EQ(model->FinalResult, eGameResult::Win);
    EXPECT_TRUE(model->RoundResultList().back().IsExtraRound);
}

// The loss waits for the end of the intro, holds although the player is not behind, and needs no word from the server.
TEST_F(Duel, LeavingForTheBackgroundTooOftenLoses)
{
    StartMatch();
    StartRound();
    LookAway(9);

    // On a desktop the match goes on meanwhile, so this doesn't count.
    Application::Machine().runsInBackground = true;
    MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::Scene::ApplicationFocus, true);
    EXPECT_FALSE(model->m_gameEnd());

    LookAway(1);
    EXPECT_TRUE(model->m_gameEnd());
    EXPECT_FALSE(model->IsGameEnd());

    WaitFor(eUIType::V_Result_canvas, 60);
    EXPECT_EQ(model->FinalResult, eGameResult::Lose);
    EXPECT_EQ(model->WinCharacter.Get(), &Other());
}

// Otherwise the opponent would wait for whoever has minimised the window.
TEST_F(Duel, ARoundBeginsWhileTheWindowIsMinimised)
{
    StartMatch();
    StartRound();
    const auto isAnnounced = [] {
        const auto cutscene = World::Find<SimpleCutscene>();
        return cutscene && cutscene->state == Cutscene::State::Playing;
    };
    WaitUntil("the announcement", isAnnounced);
    Application::paused.Raise(true);
    bots::WaitForFight(*this);
}

// The server has announced an extra round, but the one whose end is shown was none.
TEST_F(Duel, WhoIsForcedOutBeforeAnExtraRoundHasFoughtNone)
{
    StartMatch();
    StartFight();
    KnockOutRival();
    EndRound(false, /*isExtraRound=*/true);
    LookAway(10);
    WaitFor(eUIType::V_Result_canvas, 60);
    EXPECT_EQ(model->FinalResult, eGameResult::Lose);
    ASSERT_EQ(model->RoundResultList().size(), 1u);
    EXPECT_FALSE(model->RoundResultList().back().IsExtraRound);
}

// The loss comes when the intro is over, and the round's end has been waiting for that too.
TEST_F(Duel, ALateMessageDoesNotUndoTheLoss)
{
    StartMatch();
    StartRound();
    LookAway(10);
    EndRound(false);
    WaitFor(eUIType::V_Result_canvas, 60);
    EXPECT_EQ(model->FinalResult, eGameResult::Lose);
    EXPECT_EQ(model->RoundCount, 1);
}

TEST_F(Duel, WhatWasPressedBeforeAKnockOutDoesNotFollowIt)
{
    StartMatch();
    StartFight();
    Other().StartRoutine(SendIdleInputs(!isOnTheLeft));
    Press(Key('q'));
    WaitUntil("the skill", [] { return Mine().currentSkill(); });
    const Skill* lastBlow = Mine().currentSkill();
    Mine().battle->SetReservedSkill(AnimationState::Skill02);
    Other().SetCurrentHP(0);
    WaitUntil("the round's end", [] { return Service().RoundEnd; });
    EndRound(false);
    afterFrame = [=] { EXPECT_TRUE(!Mine().currentSkill() || Mine().currentSkill() == lastBlow); };
    WaitForRound(2);
}

TEST_F(Duel, TheWinnerIsSafeFromTheLosersShots)
{
    StartMatch();
    StartFight();
    Other().StartRoutine(SendIdleInputs(!isOnTheLeft));
    Other().Attack(AnimationState::Skill01, false);
    const auto isShotInTheAir = [] { return !ProjectileManager::Instance()->projectiles().empty(); };
    WaitUntil("the shot", isShotInTheAir);
    Other().SetCurrentHP(0);
    WaitUntil("the round's end", [] { return Service().RoundEnd; });
    EndRound(false);
    Frames(5);
    EXPECT_FALSE(isShotInTheAir());
}

TEST_F(Duel, ARoundEndThatIsAnnouncedTwiceCountsOnce)
{
    StartMatch();
    StartFight();
    KnockOutRival();
    EndRound(false);
    EndRound(false);
    WaitForRound(2);
    Wait(10);
    EXPECT_EQ(model->RoundCount, 2);
}

TEST_F(Duel, NoOtherSkillFollowsTheLastBlow)
{
    StartMatch();
    StartFight();
    KnockOutRival();
    Mine().battle->SetReservedSkill(AnimationState::Skill01);
    EndRound(false);
    WaitUntil("the blow to run out", [] {
        const Skill* skill = Mine().currentSkill();
        EXPECT_FALSE(skill && skill->state() == AnimationState::Skill01);
        return !Mine().IsAttacking();
    });
}

// Neither the player's absence nor the server's silence takes the victory away, or keeps the player in the duel.
TEST_F(Duel, ADecidedBattleIsOverWithoutAWordFromTheServer)
{
    StartMatch();
    Ombrine::Tools::IsEnterLobbyScene = true;
    StartFight();
    KnockOutRival();
    EndRound(true);
    LookAway(10);
    MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::UI::GameServerDisconnected);
    Wait(0.5);
    EXPECT_FALSE(IsOpen(eUIType::P_SystemPopup));

    WaitFor(eUIType::P_TeamInterview_canvas, 30);
    Wait(6);
    Tap("P_TeamInterview_canvas");
    WaitFor(eUIType::V_Result_canvas, 40);
    EXPECT_EQ(model->FinalResult, eGameResult::Win);
    Tap("V_Result_canvas/Next");
    WaitFor(SceneType::Lobby);
}

TEST_F(Duel, AServerThatFallsSilentBeforeARoundOrInItLeadsToTheLobby)
{
    StartMatch();
    for (const bool isInRound : {false, true}) {
        if (isInRound) {
            Enter(NetCodeType::Player);
            Deliver(c2s::BATTLE_START, {});
            StartFight();
        }
        WaitForText("The match is over.", 60);
        Tap("P_SystemPopup/m_objOkBtn");
        WaitFor(SceneType::Lobby);
    }
}

TEST_F(Duel, WhenTimeIsUpEqualHealthIsADrawAndMoreHealthWins)
{
    roundSeconds = 4;
    StartMatch();
    StartFight();
    WaitOutRound();
    EXPECT_EQ(reportedLoser, "");
    EndRound(false);
    WaitForText("TIME OVER");
    WaitForText("DRAW");
    WaitForRound(2);
    EXPECT_EQ(model->Result, eGameResult::Draw);
    EXPECT_FALSE(model->WinCharacter);
    EXPECT_EQ(Mine().Index(), 1) << "both sides change";
    EXPECT_EQ(Other().Index(), 5);

    StartFight();
    Mine().SetCurrentHP(Mine().MaxHp() / 2);
    WaitOutRound();
    EXPECT_EQ(reportedLoser, MyInfo::Account()->AccountID);
    EndRound(true);
    EndBattle(c2s::TEAM_RIGHT);
    WaitFor(eUIType::P_TeamInterview_canvas, 30);
    WaitFor(eUIType::V_Result_canvas, 30);
    EXPECT_EQ(model->FinalResult, eGameResult::Lose);
    EXPECT_EQ(model->WinCharacter.Get(), &Other());
}

// "Round 1", "Ready" and "Fight", then "Time over" and "Draw".
TEST_F(Duel, TheMusicRisesOnlyBehindTheAnnouncersLastWord)
{
    roundSeconds = 4;
    StartMatch();
    int32_t rises = 0;
    bool isRising = false;
    afterFrame = [&, last = 1.0f]() mutable {
        const float volume = SoundManager::Instance()->audioBGM()->volume;
        rises += volume > last && !isRising;
        isRising = volume > last;
        last = volume;
    };
    StartFight();
    WaitOutRound();
    EXPECT_EQ(rises, 1);
    EndRound(false);
    WaitForText("DRAW");
    Wait(2);
    EXPECT_EQ(rises, 2);
}

// Nobody has won, so nobody is interviewed, and both players are told that they lost.
TEST_F(Duel, ADoubleKnockOutEndsTheBattleWithoutAWinner)
{
    StartMatch();
    StartFight();
    Other().StartRoutine(SendIdleInputs(false));
    Mine().SetCurrentHP(0);
    Other().SetCurrentHP(0);
    WaitUntil("the round's end", [] { return Service().RoundEnd; });
    EXPECT_EQ(reportedLoser, "");
    EndRound(true);
    EndBattle(c2s::TEAM_NONE);
    WaitFor(eUIType::V_Result_canvas, 30);
    EXPECT_EQ(model->FinalResult, eGameResult::Lose);
    EXPECT_FALSE(model->WinCharacter);
}

TEST_F(Duel, ThePlayerOnTheRightFightsFromThereAndWinsWithThatSide)
{
    isOnTheLeft = false;
    StartMatch();
    StartFight();
    EXPECT_LT(Mine().position().x, Other().position().x) << "on the screen x grows to the left";
    UIView_DuelInterface* hud = InGameManager::Instance()->DuelInterface();
    hud->ShowComboCount(12);
    EXPECT_EQ(hud->m_unitCombo->transform->Parent(), hud->m_comboSpot[1].Get());
    Picture("RightSide");
    KnockOutRival();
    EXPECT_EQ(reportedLoser, Rival);
    EndRound(true);
    EndBattle(c2s::TEAM_RIGHT);
    WaitFor(eUIType::P_TeamInterview_canvas, 30);
    Wait(6);
    const auto interview = UIManager::Instance->FindComponent<UIPopup_TeamInterview>(eUIType::P_TeamInterview_canvas);
    const Ref<UIUnit_WinnerInfo> trophy = interview->object->FindBelow<UIUnit_WinnerInfo>();
    EXPECT_EQ(trophy->transform->LocalPosition().x, 0) << "it would stand over another fighter";

    // On a screen that shows the arena, the trophy would have room to slide.
    trophy->transform->Parent()->object->Get<RectTransform>()->SetWidth(1920);
    trophy->object->SetActive(false);
    trophy->object->SetActive(true);
    Wait(6);
    EXPECT_GT(trophy->transform->LocalPosition().x, 100) << "the winner stands on the right";
    Tap("P_TeamInterview_canvas");
    WaitFor(eUIType::V_Result_canvas);
    EXPECT_EQ(model->FinalResult, eGameResult::Win);
}

TEST_F(Duel, ATeamPlayerWatchesTheTeamMateAndThenTakesOver)
{
    roundSeconds = 4;
    StartInLobby();
    Enter(NetCodeType::TeamPlayer);
    Service().socket = std::make_unique<Connection<NetCodeTCP_TeamPlayer>>(&Service(), this);
    Deliver(c2s::BATTLE_START, {});
    StartFight();
    EXPECT_FALSE(IsOpen(eUIType::V_Controller_canvas));
    Picture("Watching");
    Mine().SetCurrentHP(Mine().MaxHp() / 2);
    Mine().StartRoutine(SendIdleInputs(true));
    WaitOutRound();
    EXPECT_EQ(reportedLoser, TeamMate);
    EndRound(false);

    WaitForRound(2);
    StartFight();
    EXPECT_TRUE(IsOpen(eUIType::V_Controller_canvas));
    KnockOutRival();
    EXPECT_EQ(reportedLoser, Rival);
}

TEST_F(Duel, OnlyThePlayersOwnKickEndsTheMatch)
{
    StartMatch();
    StartFight();
    Kick(Rival);
    Back();
    WaitForText("You can't go back right now.");
    EXPECT_FALSE(IsOpen(eUIType::P_SystemPopup));

    Kick("p00001");
    WaitForText("The match is over.");
    EXPECT_TRUE(Service().kickInRoom);
    Wait(0.5);
    Picture("Kicked");
    Tap("P_SystemPopup/m_objOkBtn");
    WaitFor(SceneType::Lobby);
}

TEST_F(Duel, ALostConnectionIsShownWhileTheBattleIsOpen)
{
    StartMatch();
    Ombrine::Tools::IsEnterLobbyScene = true;
    StartFight();
    MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::UI::UIUpdate_UserDisconnnect, std::string(Rival));
    WaitForText("Tomasz has left the match.");
    Wait(0.5);
    Picture("RivalLeft");

    MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::UI::GameServerDisconnected);
    WaitForText("The connection was lost during the match.");
    Wait(0.5);
    Picture("Disconnected");
}

TEST_F(Duel, ATimeOutWithoutAConnectionLosesOnceItIsConfirmed)
{
    StartMatch();
    StartFight();
    MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::Scene::DuelIndicatorTimeOut);
    WaitForText("The match is over.");
    EXPECT_FALSE(Service().EnableSync());
    EXPECT_FALSE(model->IsGameEnd());
    Tap("P_SystemPopup/m_objOkBtn");
    WaitFor(eUIType::V_Result_canvas, 60);
    EXPECT_EQ(model->FinalResult, eGameResult::Lose);
    Wait(2);
    Picture("ForcedLoss");
}

TEST_F(Duel, AJudgeStartsAtOnceOnTheLeftAndHasNoPad)
{
    isOnTheLeft = false;
    StartInLobby();
    Enter(NetCodeType::Judge);
    EXPECT_TRUE(model->m_isMyPosLeft());
    EXPECT_TRUE(InGameManager::Instance()->playStarted);
    EXPECT_TRUE(IsOpen(eUIType::V_DuelInterface_canvas));
    EXPECT_FALSE(IsOpen(eUIType::V_Controller_canvas));
}

TEST_F(Duel, WhatCanNotBePlayedLeadsBackToTheLobbyWithOneError)
{
    const std::pair<NetCodeType, std::string> cases[] = {{NetCodeType::Observer, ""},
                                                         {NetCodeType::Replayer, "no replay"}};
    StartInLobby();
    for (const auto& [role, file] : cases) {
        SCOPED_TRACE(static_cast<int32_t>(role));
        AskForDuel(role, file);
        WaitUntil("the duel's scene", [] { return SceneManager::IsCurrentScene(SceneType::Multi_Duel); });
        WaitFor(SceneType::Lobby);
        EXPECT_EQ(model->RoundCount, 0);
        EXPECT_EQ(TakeErrors().size(), 1u);
    }
}
} // namespace
