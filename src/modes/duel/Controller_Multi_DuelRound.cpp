// The start and the end of a round.
#include "app/messages/MessageDispatcher.h"
#include "app/ui/UIBase.h"
#include "app/ui/UIManager.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/managers/CameraManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/movement/Movement.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/fighter/Team.h"
#include "battle/entities/stage/MovingWallCenterPosition.h"
#include "battle/netcode/loop/NetCodeManager.h"
#include "battle/netcode/snapshots/GameStateSync.h"
#include "battle/ui/hud/UIView_DuelInterface.h"
#include "battle/ui/hud/UIView_ProgressiveInterface.h"
#include "battle/ui/pad/UIView_Controller.h"
#include "core/ids/account.h"
#include "core/ids/net.h"
#include "core/ids/tables.h"
#include "core/ids/views.h"
#include "core/scene/EngineExts.h"
#include "data/model/account/User.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/match/IGameRuleData.h"
#include "data/model/match/InGameData.h"
#include "data/tables/battle/GameInfoModeTable.h"
#include "engine/system/Clock.h"
#include "engine/ui/Tween.h"
#include "modes/duel/Controller_Multi_Duel.h"
#include "modes/duel/DuelSceneAction.h"
#include "modes/duel/RoundHandOver.h"
#include "modes/team/UIPopup_TeamInterview.h"
#include "net/NetworkManager.h"
#include "net/realtime/CNetworkManager.h"
#include "net/realtime/records.pb.h"

// The round display shows this number as "extra round".
static constexpr int32_t ExtraRoundNumber = 6;

// The tweens of the cover between two rounds.
static constexpr std::string_view CoverClosing = "1";
static constexpr std::string_view CoverOpening = "2";

static Ref<Tween> FindCoverTween(std::string_view id)
{
    const auto cover = UIManager::Instance->FindComponent<UIBase>(eUIType::P_NextRoundCover_canvas);
    if (!cover)
        return nullptr;
    for (const Ref<Tween>& tween : cover->object->FindAllBelow<Tween>(Which::All))
        if (tween->id == id)
            return tween;
    return nullptr;
}

// Shows one of the cover's tweens instead of the other, and waits for its end.
static Routine PlayCoverTween(std::string_view id, std::string_view otherId)
{
    if (const Ref<Tween> other = FindCoverTween(otherId))
        other->object->SetActive(false);
    const Ref<Tween> tween = FindCoverTween(id);
    if (!tween)
        co_return;
    tween->object->SetActive(true);
    tween->ToStart();
    tween->Play();
    while (tween && tween->IsRunning() && tween->IsPlaying())
        co_await NextFrame();
}

static void CloseCover(eUIType cover)
{
    UIManager::Instance->ClosePopupUI(UIManager::Instance->FindComponent<UIBase>(cover));
}

static int32_t EventGroupOf(const Character& fighter)
{
    return fighter.CharacterData() ? fighter.CharacterData()->CharacterEventGroupIndex() : -1;
}

static void MarkDuelLoser(Character& fighter)
{
    if (fighter.battle)
        fighter.battle->LoseDuelMode = true;
    fighter.VisibleShadow(true);
}

// Leaves no trace of how long the fighter has been standing there.
static void SettleInStance(Character& fighter)
{
    // The first step reports the end of the last animation, and the second forgets that animation.
    fighter.animationDriver->PlayAnimation(AnimationState::Idle_Battle);
    fighter.animationDriver->LocalUpdate();
    fighter.animationDriver->LocalUpdate();
    fighter.animationDriver->PlayAnimation(AnimationState::Idle_Battle);
    fighter.RefreshColliderPosition();
}

void Controller_Multi_Duel::ResetRound()
{
    NetCodeManager::GetService()->Reset();
    m_handOver->RestorePoints();
    for (Character* fighter : {MyFighter(), OtherFighter()})
        if (fighter)
            SettleInStance(*fighter);
    m_handOver->Save();
}

Routine Controller_Multi_Duel::GameStartAction(Action endCallback)
{
    CameraManager* cameras = CameraManager::Instance();
    if (GameCameraBase* camera = cameras->Current())
        camera->transform->SetRotation(Quat());
    cameras->pauseUpdateIngameCamera = false;

    // No wait may come before this reset: it keeps the inputs of two rounds apart.
    ResetRound();

    Initialize_BGM();
    ShowUI(false);
    InGameManager::Instance()->ActiveCharacterPreloadEffect();
    InGameManager::Instance()->AllActorLock(true);

    // The round starts from this state, however long the presentation takes.
    m_handOver->Save();
    const float introLength = PlayIntros();

    if (model->RoundCount >= 2)
        co_await PlayCoverTween(CoverOpening, CoverClosing);
    CloseCover(eUIType::P_IntroCover_canvas);
    co_await ShowRoundNumber();

    ShowUI(true);
    if (UIView_Controller* pad = uiController())
        pad->PlayTweenAnimation();
    co_await Seconds(introLength - 2);
    if (UIView_DuelInterface* hud = uiDuelInterface())
        co_await hud->ShowReadyEffect();

    CloseCover(eUIType::P_NextRoundCover_canvas);
    GameStartActionImpl(endCallback);
}

// Whoever is new on the stage plays an intro. Returns the length of the longer one, in seconds.
float Controller_Multi_Duel::PlayIntros()
{
    const float volume = TableData::GameInfoModeTable::GetFloat(GameInfoModeType::Duel_Intro_Volume_Target, 0.5f);
    const bool areBothNew =
        model->Result == eGameResult::Draw || InGameManager::Instance()->RuleData()->IsChangeFighterAtNextRound();

    const auto enter = [&](Character* fighter, eGameResult replacedAfter) {
        if (!fighter)
            return 0.0f;
        fighter->animationDriver->PlayAnimation(AnimationState::Idle_Battle);
        if (!areBothNew && model->Result != replacedAfter)
            return 0.0f;
        fighter->voices.SetSoundVolume(volume);
        return fighter->CharacterMotion(AnimationState::Intro, true);
    };
    const float mine = enter(MyFighter(), eGameResult::Lose);
    const float other = enter(OtherFighter(), eGameResult::Win);
    return std::max(mine, other);
}

Routine Controller_Multi_Duel::ShowRoundNumber()
{
    UIView_DuelInterface* hud = uiDuelInterface();
    if (!hud)
        co_return;
    hud->SetActive(true);
    for (const Ref<Tween>& tween : hud->object->FindAllBelow<Tween>())
        tween->Play();
    co_await hud->ShowRoundEffect(model->IsExtraRound ? ExtraRoundNumber : model->RoundCount);
}

void Controller_Multi_Duel::GameStartActionImpl(const Action& endCallback)
{
    // The saved state doesn't hold the effects of an intro that still runs, so they are ended first.
    for (Character* fighter : {MyFighter(), OtherFighter()})
        if (fighter)
            SettleInStance(*fighter);
    m_handOver->RestoreAll();

    // The wall moves only under the sync, so it still holds the limits of an earlier round.
    LocalLateUpdate();

    for (Character* fighter : {MyFighter(), OtherFighter()}) {
        if (!fighter)
            continue;
        fighter->voices.SetSoundVolume(1);
        fighter->Immotal = false;
        EngineExts::SafeSetEnable(fighter->movement, true);
    }
    InGameManager::Instance()->AllActorLock(false);
    InGameManager::Instance()->StartGameTime();
    InitController();
    ShowMarker();
    if (!model->m_gameEnd())
        NetCodeManager::GetService()->SetEnableSync(true);
    SyncSimulation::GameStateSync::Instance()->StartRecord(MyFighter(), OtherFighter(), m_movingWall);
    if (endCallback)
        endCallback();
}

void Controller_Multi_Duel::KeepEndFrame()
{
    m_handOver->Save();
}

void Controller_Multi_Duel::KeepVerdict(const Character& fighter)
{
    m_handOver->KeepPointsOf(fighter);
}

void Controller_Multi_Duel::RoundEnd(std::string_view player1AccountID, std::string_view player2AccountID,
                                     c2s::eROUND_END_REASON reason)
{
    model->Advance(DuelEvent::RoundOver);
    action->ExecuteRoundEnd(player1AccountID, player2AccountID, reason);
}

Routine Controller_Multi_Duel::IEnumRoundEnd(c2s::eROUND_END_REASON reason)
{
    // A simulation that was switched off short of the end frame never gets there.
    const double giveUpTime = Clock::RealTime() + 3;
    while (!NetCodeManager::GetService()->RoundEnd && Clock::RealTime() < giveUpTime)
        co_await NextFrame();
    RoundEndDuel(reason);
}

void Controller_Multi_Duel::RoundEndDuel(c2s::eROUND_END_REASON reason)
{
    // A replay knows only the frame.
    NetCodeBase* service = NetCodeManager::GetService();
    const bool isTimeUp = reason == c2s::TIME_OUT || service->m_currentFrame >= service->maxSyncFrame;
    service->SetEnableSync(false);
    action->RoundEndAction(isTimeUp);
}

void Controller_Multi_Duel::JudgeRound(bool timeOut)
{
    const Character* mine = MyFighter();
    const Character* other = OtherFighter();
    if (mine && other)
        model->Ending.EndRound(mine->normalizedHp(), other->normalizedHp(), timeOut, model->IsGameEnd());
}

void Controller_Multi_Duel::OnExecuteRoundEnd()
{
    // Who has won a round that somebody has left is known with the match's result.
    if (model->Ending.RoundCause() != DuelEnding::Cause::PlayerLeft)
        SetRoundResult();
    InGameManager::Instance()->InGameData->SetPlayTime(InGameManager::Instance()->GetPlayTime(true));
    InGameManager::Instance()->StopGameTime();
    NetCodeManager::GetService()->ReturnRingBuffer(model->Result);
    if (!model->m_gameEndByAbuse && !model->IsGameEnd() && MyFighter() && OtherFighter())
        MarkDuelOutcome();
}

// Enters the round's end into the list of results and into the fighters' records.
void Controller_Multi_Duel::SetRoundResult()
{
    Character* mine = MyFighter();
    Character* other = OtherFighter();
    if (model->m_gameEndByAbuse || !mine || !other)
        return;
    model->Result = model->Ending.RoundResult();
    model->WinCharacter = WinnerOf(model->Result);
    if (Character* winner = model->WinCharacter)
        SetInGameData(*winner, winner == mine ? *other : *mine);
    model->SetRoundResultData({model->RoundCount, mine->Index(), OwnerOf(mine), other->Index(), OwnerOf(other),
                               model->Result, model->IsGameEnd() && model->Ending.IsExtraRound()});
}

Character* Controller_Multi_Duel::WinnerOf(eGameResult result)
{
    if (result == eGameResult::Draw)
        return nullptr;
    return result == eGameResult::Win ? MyFighter() : OtherFighter();
}

void Controller_Multi_Duel::SetInGameData(Character& winner, Character& loser)
{
    if (loser.InGameData)
        loser.InGameData->SetResult(eGameResult::Lose);
    if (InGameFighterData* record = winner.InGameData.get()) {
        record->SetResult(eGameResult::Win);
        record->IsKO = model->Ending.RoundCause() == DuelEnding::Cause::KnockOut;
        record->IsPerpectKO = model->Ending.IsPerfect();
    }
}

// The HUD's slots show who is out, and under the change-fighter rule also who has won.
void Controller_Multi_Duel::MarkDuelOutcome()
{
    const bool marksWinner = InGameManager::Instance()->RuleData()->IsChangeFighterAtNextRound();
    for (Character* fighter : {MyFighter(), OtherFighter()}) {
        if (fighter != model->WinCharacter.Get())
            MarkDuelLoser(*fighter);
        else if (marksWinner && fighter->battle)
            fighter->battle->WinDuelMode = true;
    }
}

Routine Controller_Multi_Duel::ShowRoundEndUI()
{
    if (model->m_gameEndByAbuse || !MyFighter() || !OtherFighter()) {
        co_await Seconds(5);
        GoToLobby(Controller_Lobby::LobbyParam::EnterCause::None);
        co_return;
    }

    ShowController(false);
    using Cause = DuelEnding::Cause;
    const Cause cause = *model->Ending.RoundCause();
    if (cause == Cause::KnockOut)
        co_await ShowKnockOut();
    if (cause == Cause::KnockOut && !model->IsGameEnd())
        StartRoutine(ShowWinner());
    if (cause == Cause::TimeUp && uiDuelInterface())
        co_await uiDuelInterface()->ShowResultTimeOver();
    if (cause != Cause::PlayerLeft && model->Result == eGameResult::Draw)
        co_await ShowOutcome(eGameResult::Draw);
    if (model->IsGameEnd() && model->Ending.IsDecidedByKnockOut())
        co_await ShowMatchWinner();

    if (!model->IsGameEnd())
        co_await ShowResultMotions(cause == Cause::TimeUp);
    if (IsNextRoundDue()) {
        UIManager::Instance->OpenPopupUI(eUIType::P_NextRoundCover_canvas, UIManager::BlurOffParam);
        co_await PlayCoverTween(CoverClosing, CoverOpening);
        CameraManager::Instance()->StopCameraWorking();
    }
    if (model->IsGameEnd())
        co_await ShowBattleEndUI();
}

Routine Controller_Multi_Duel::ShowLastBlow()
{
    if (model->Ending.RoundCause() != DuelEnding::Cause::KnockOut || model->m_gameEndByAbuse || !MyFighter() ||
        !OtherFighter())
        co_return;
    ShowController(false);
    const float seconds = model->IsGameEnd() ? 2 : 1.3f;

    // Both fighters stay in the picture: the one who has struck from afar, and the other who flies off afterwards.
    const float distance = std::abs(MyFighter()->position().x - OtherFighter()->position().x);
    CameraManager::Instance()->ZoomCamera({.settings = {.moveType = ZoomCamera_MoveType::E04_OutQuad_x2,
                                                        .returnType = ZoomCamera_MoveType::E04_OutQuad_x2,
                                                        .targetFOV = std::clamp(distance - 10, -8.0f, -3.0f),
                                                        .moveTime = seconds,
                                                        .returnTime = 0.5f},
                                           .owner = MyFighter(),
                                           .isChangeTarget = true});
    co_await InGameManager::Instance()->SetSlow(0.1f, seconds);
}

// A double knock-out has no winner to show.
Routine Controller_Multi_Duel::ShowKnockOut()
{
    const Character* winner = model->WinCharacter;
    if (!winner || !uiDuelInterface())
        co_return;
    const std::string name = winner->UserInfo ? winner->UserInfo->Nickname : "";
    co_await uiDuelInterface()->ShowResultKO(EventGroupOf(*winner), name, model->Ending.IsPerfect());
}

// The server's result may still be on its way, and then the last round speaks for it.
Routine Controller_Multi_Duel::ShowMatchWinner()
{
    SetMatchResult();
    if (HasRole(NetCodeType::Replayer))
        co_await Seconds(2);
    else
        co_await ShowInterview();
}

Routine Controller_Multi_Duel::ShowOutcome(eGameResult result)
{
    if (UIView_DuelInterface* hud = uiDuelInterface())
        co_await hud->ShowResultEffect_WinLose(result);
    co_await Seconds(2);
}

Routine Controller_Multi_Duel::ShowWinner()
{
    if (UIView_DuelInterface* hud = uiDuelInterface(); hud && model->WinCharacter)
        co_await hud->ShowWinnerIs(EventGroupOf(*model->WinCharacter.Get()));
}

// The winner celebrates. After a time-out the others, who still stand, hang their heads.
Routine Controller_Multi_Duel::ShowResultMotions(bool timeOut)
{
    float length = 2;
    for (Character* fighter : {MyFighter(), OtherFighter()}) {
        if (fighter == model->WinCharacter.Get())
            length = std::max(length, fighter->CharacterMotion(AnimationState::Win_Action, false));
        else if (timeOut)
            length = std::max(length, fighter->CharacterMotion(AnimationState::Fail_Action, true));
    }

    if (timeOut && model->WinCharacter) {
        const Ref<UIView_ProgressiveInterface> overlay =
            UIManager::Instance->FindComponent<UIView_ProgressiveInterface>(eUIType::V_ProgressiveInterface_canvas);
        while (overlay && overlay->IsRunning() && overlay->PlayingCutscene())
            co_await NextFrame();
        co_await ShowWinner();
    }
    co_await Seconds(length);
}

Routine Controller_Multi_Duel::ShowInterview()
{
    Character* winner = model->WinCharacter;
    if (!winner)
        co_return;
    auto* popup = dynamic_cast<UIPopup_TeamInterview*>(
        UIManager::Instance->OpenPopupUI(eUIType::P_TeamInterview_canvas, UIManager::BlurOffParam));
    if (!popup)
        co_return;
    m_hasInterview = true;
    const std::string owner = OwnerOf(winner);
    co_await popup->ShowTeamInterview(winner->Team.Get(), winner->Index(), owner, model->FinalResult, model);
}

void Controller_Multi_Duel::OnExecuteNextRound()
{
    if (IsTerminated())
        return;
    if (IsNextRoundDue()) {
        NetCodeManager::GetService()->ReleaseCharacter(model->Result);
        MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::Scene::StartNextRound);
        UncoverWait();
    } else if (model->IsGameEnd() && model->m_gameEndByAbuse) {
        NetworkManager::TCP_UDP()->RequestLeaveRoom(false, TCPData_ClientLeaveRoomReason::UserClickLeaveRoom);
        NetworkManager::TCP_UDP()->DisconnectGameServer();
    }
}

// In a single match the server waits some seconds for a player who has left. The other needn't spend them in front of
// the dark cover. A team match goes on at once.
void Controller_Multi_Duel::UncoverWait()
{
    if (HasRole(NetCodeType::Player) && model->Phase() == DuelPhase::Waiting && !model->UserDisconnectList.empty())
        CloseCover(eUIType::P_NextRoundCover_canvas);
}
