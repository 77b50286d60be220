// What reaches the duel from the server, from the battle and from the player.
#include "app/messages/MessageDispatcher.h"
#include "app/popups/Notice.h"
#include "app/scenes/SceneManager.h"
#include "app/ui/UIManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/fighter/Team.h"
#include "battle/netcode/commands/NetCommandBase.h"
#include "battle/netcode/loop/NetCodeManager.h"
#include "battle/netcode/loop/NetCodeStrategies.h"
#include "battle/netcode/roles/NetCodeController_Practice.h"
#include "battle/ui/hud/UIView_DuelInterface.h"
#include "battle/ui/pad/UIView_Controller.h"
#include "core/ids/account.h"
#include "core/ids/battle.h"
#include "core/ids/scenes.h"
#include "core/text/StringExts.h"
#include "core/text/StringFormatter.h"
#include "data/model/account/MyInfo.h"
#include "data/tables/system/ConfigTable.h"
#include "engine/system/Application.h"
#include "engine/system/Clock.h"
#include "modes/duel/Controller_Multi_Duel.h"
#include "modes/duel/DuelSceneAction.h"
#include "modes/duel/DuelSceneSocket.h"
#include "modes/duel/Scene_Multi_Duel.h"
#include "modes/matching/MatchingController.h"
#include "modes/tutorial/TutorialController.h"
#include "net/Controller_NetworkError.h"
#include "net/NetworkManager.h"
#include "net/RetryQuestion.h"
#include "net/realtime/CNetworkManager.h"
#include "net/realtime/handlers/DuelPacketHandler.h"
#include "net/web/calls/LogCalls.h"
#include "platform/VQCrash.h"

static bool IsSentByControlledFighter(const Telegram& telegram)
{
    const Character* fighter = InGameManager::Instance()->currentControlCharacter();
    return fighter && fighter->entityID() == telegram.sender;
}

static void AnnounceSkillHit(int64_t sender)
{
    // A receiver may change the list, so it is walked by index.
    const InGameManager::Actors& actors = InGameManager::Instance()->ActivatedActorIter();
    for (size_t i = 0; i < actors.size(); ++i)
        if (const auto* fighter = dynamic_cast<Character*>(actors[i].Get()))
            MessageDispatcher::DispatchMessage(sender, fighter->entityID(), TelegramMessage::Actor::SkillHit,
                                               TelegramArgs(AnimationState::None));
}

void Scene_Multi_Duel::ShowMatchEndedPopup(std::string_view titleTag, std::function<void()> ok) const
{
    const auto show = [title = FormatTag(titleTag), ok = WhileRunning(std::move(ok))] {
        UIManager::Instance->ShowSystemMsg(title, FormatTag("System.V_ModeMultiDuelFriendly.Text.16.Name"),
                                           SystemMsgType::Type_OKONLY, ok, {});
    };
    RetryQuestion::Ask({.show = show, .retry = {}, .owner = this});
}

void Scene_Multi_Duel::RecvGameStart()
{
    if (!Model().Advance(DuelEvent::BattleStart))
        return;
    if (Model().netCodeType != NetCodeType::Practice)
        NetworkManager::WEB<LogCalls>()->Send_VSL_Funnel(LogCalls::ConvertPvPFunnelType());
    UIManager::Instance->ShowLoadingScreen(false);
    MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::Scene::GameStart, 1);
    NetCodeManager::GetService()->BattleStart();
}

void Scene_Multi_Duel::RecvRoundStart(bool)
{
    if (Model().m_gameEndByAbuse || !Model().Advance(DuelEvent::RoundStart))
        return;
    Model().Ending.StartRound(Model().IsExtraRound);
    TCPLatencyModel::ClearLatency();
    TCPLatencyModel::StartLatencyRecord();
    controller->action->ExecuteRoundStart();
}

void Scene_Multi_Duel::RecvRoundEnd(std::string_view player1AccountId, std::string_view player2AccountID,
                                    c2s::eROUND_END_REASON reason, int32_t endFrame)
{
    const std::string statistics = TCPLatencyModel::GetLatencyStatistics();
    const std::string title =
        fmt::format("RoundLatency: {}_{}", MatchingController::RoomID, TCPLatencyModel::RoundCount);
    TCPLatencyModel::ClearLatency();
    TCPLatencyModel::StopLatencyRecord();
    NetCodeManager::GetService()->AddRoundEndInfo(player1AccountId, player2AccountID, reason, endFrame);

    // This comes last, because it throws when the device's crash reporter fails.
    if (!statistics.empty())
        VQCrash::ReportCustomLog(title, statistics);
}

// A server may not wait for those who only watch, so they may have some of the round's frames still to play.
static bool IsShortOfRoundEnd(const NetCodeBase& service)
{
    const int32_t next = service.m_currentFrame + 1;
    return service.m_enableSync && !service.RoundEnd && service.m_roundEndInfo &&
           next <= service.m_roundEndInfo->endFrame && service.HasRealInputs(next);
}

Routine Scene_Multi_Duel::AcceptNextRoundInStep(bool isRoundEnd, bool isExtraRound)
{
    while (controller->m_isRoundReadyProcess() || IsShortOfRoundEnd(*NetCodeManager::GetService()))
        co_await NextFrame();
    AcceptNextRound(isRoundEnd, isExtraRound);
}

void Scene_Multi_Duel::RecvAcceptNextRound(bool isRoundEnd, bool isExtraRound)
{
    if (NetCodeManager::GetService()->IsPlayerRole())
        StartRoutine(AcceptNextRoundInStep(isRoundEnd, isExtraRound));
    else
        AcceptNextRound(isRoundEnd, isExtraRound);
}

void Scene_Multi_Duel::AcceptNextRound(bool isRoundEnd, bool isExtraRound)
{
    const DuelPhase phase = Model().Phase();
    if (Model().m_gameEndByAbuse || !Model().Advance(isRoundEnd ? DuelEvent::BattleDecided : DuelEvent::RoundOver))
        return;
    Model().IsExtraRound = isExtraRound;
    if (phase == DuelPhase::Fighting) {
        NetCodeBase* service = NetCodeManager::GetService();
        service->action->CharacterRoundEnd();
        const SyncSimulation::RoundEndData end = service->m_roundEndInfo.value_or(SyncSimulation::RoundEndData());
        controller->RoundEnd(end.player1AccountId, end.player2AccountID, end.reason);
    } else {
        Model().Ending.EndByLeaving();

        // The display of a round's end goes on to that of the battle by itself.
        if (phase != DuelPhase::RoundEnd)
            controller->action->RoundEndAction(false);
    }
    if (isRoundEnd)
        controller->socket->NotifyGameEnd();
}

void Scene_Multi_Duel::RecvBattleEnd(const c2s::Response_SA_Battle_End& battleEnd)
{
    NetworkManager::WEB<LogCalls>()->Send_VSL_Funnel(LogCalls::ConvertPvPEndFunnelType());
    Model().SetBattleEndData(battleEnd);

    // That was all that the client still needed, and a server may end together with its match.
    NetworkManager::TCP_UDP()->SetReconnectEnable(SERVER_GROUP::GAME_SERVER, false);
}

void Scene_Multi_Duel::RecvState(NetCommandBase* command)
{
    if (command)
        command->Excute();
}

void Scene_Multi_Duel::RecvLeaveRoom(std::string_view accountID)
{
    if (StringExts::EqualsIgnoreCase(accountID, MyInfo::Account()->AccountID))
        Dismiss();
}

void Scene_Multi_Duel::Dismiss()
{
    if (!Model().Advance(DuelEvent::Dismissal))
        return;
    NetCodeManager::GetService()->kickInRoom = true;
    const auto leave = [this] {
        NetworkManager::TCP_UDP()->RequestLeaveRoom(false, LeaveReason::UserClickLeaveRoom);
        NetworkManager::TCP_UDP()->DisconnectGameServer();
        controller->GoToLobby(Controller_Lobby::LobbyParam::EnterCause::None);
    };
    ShowMatchEndedPopup("System.Corvane.PopUp.EndBattle.Title.Name", leave);
}

void Scene_Multi_Duel::RecvUseStamp(std::string_view accountID, int32_t stampIndex)
{
    Telegram stamp(0, 0, TelegramMessage::Scene::TCPTournamentEmoticon, accountID);
    stamp.dataInt = stampIndex;
    MessageDispatcher::DispatchMessageToScene(stamp);
}

void Scene_Multi_Duel::HandleMessage(const Telegram& telegram)
{
    if (!controller || controller->IsTerminated())
        return;
    if (telegram.message.value < static_cast<int32_t>(TelegramMessage::Scene::Max)) {
        HandleSceneMessage(telegram);
        return;
    }
    HandleHudMessage(telegram);
    HandleInterfaceMessage(telegram);
}

void Scene_Multi_Duel::HandleSceneMessage(const Telegram& telegram)
{
    using Message = TelegramMessage::Scene;
    switch (telegram.message.As<Message>()) {
    case Message::GameStart:
        UIManager::Instance->CloseSystemTimeNotice();
        controller->socket->NotifyRoundReady();
        break;
    case Message::StartNextRound: controller->ReadyNextCharacter(); break;
    case Message::RoundEndRecv:
        if (const auto end = telegram.dataArgs.Get<SyncSimulation::RoundEndData>(0))
            RecvRoundEnd(end->player1AccountId, end->player2AccountID, end->reason, end->endFrame);
        break;
    case Message::ShowIngameUI: controller->ShowUI(telegram.dataBool); break;
    case Message::ApplicationFocus:
        if (telegram.dataBool)
            CountResume();
        break;
    case Message::SkillHit: AnnounceSkillHit(telegram.sender); break;
    case Message::DuelIndicatorTimeOut:
        if (!controller->socket->is_connected(SERVER_GROUP::GAME_SERVER))
            SetInGameEnd(LeaveReason::TimeOutAndDisconnected);
        break;
    default: break;
    }
}

void Scene_Multi_Duel::HandleHudMessage(const Telegram& telegram)
{
    using Message = TelegramMessage::UI;
    switch (telegram.message.As<Message>()) {
    case Message::UIChange_SkillGauge:
        if (UIView_DuelInterface* hud = controller->uiDuelInterface())
            hud->UpdatePowerGaugeUI(telegram.sender, telegram.dataFloat);
        if (IsSentByControlledFighter(telegram) && controller->uiController())
            controller->uiController()->AllCheckRagePoint();
        break;
    case Message::UIChange_SkillTimer:
        if (IsSentByControlledFighter(telegram) && controller->uiController())
            controller->uiController()->AllCheckCoolTime();
        break;
    case Message::UIChange_HPBar: controller->UpdateActorHP(dynamic_cast<Character*>(telegram.data.Get())); break;
    case Message::UIChange_ComboText:
        if (IsSentByControlledFighter(telegram) && controller->uiDuelInterface())
            controller->uiDuelInterface()->ShowComboCount(telegram.dataInt, false);
        break;
    case Message::UIChange_ComboEffect:
        if (UIView_DuelInterface* hud = controller->uiDuelInterface())
            hud->ShowComboEffect(telegram.dataString, telegram.dataInt);
        break;
    default: break;
    }
}

void Scene_Multi_Duel::HandleInterfaceMessage(const Telegram& telegram)
{
    using Message = TelegramMessage::UI;
    switch (telegram.message.As<Message>()) {
    case Message::BackButtonClick: EscapeEvent(); break;
    case Message::StartGameTime:
        if (Team* other = InGameManager::Instance()->currentOtherTeam())
            InGameManager::Instance()->ShowAICharacterFollow(true, other->activeCharacter());
        break;
    case Message::UIUpdate_Latency:
        Model().SetLatency(telegram.dataString, telegram.dataInt, telegram.dataLong2);
        break;
    case Message::GameServerDisconnected:
        if (Model().NeedsGameServer())
            NetworkManager::ShowDisconnectPopup();
        break;
    case Message::ReconnectResult:
        if (telegram.dataInt == static_cast<int32_t>(SERVER_GROUP::GAME_SERVER))
            OnReconnected(telegram.dataBool);
        break;
    case Message::UIClick_ResultClickNext: controller->OnChangeLobby(); break;
    case Message::UIUpdate_UserDisconnnect: controller->UpdateUserDisconnect(telegram.dataString); break;
    default: break;
    }
}

// A player who keeps leaving for the background stalls the opponent, and loses for it. Where the program runs on in the
// background, nobody is stalled.
void Scene_Multi_Duel::CountResume()
{
    if (!NetCodeManager::GetService()->IsPlayerRole() || Application::Machine().runsInBackground)
        return;
    const int32_t count = ++InGameManager::Instance()->m_reConnectCount;
    if (count >= TableData::ConfigTable::GetInt(TableData::ConfigType::NetworkDelayWaitCount, 10))
        SetInGameEnd(LeaveReason::ReconnectCountOver);
}

void Scene_Multi_Duel::EscapeEvent()
{
    if (!controller)
        return;
    const NetCodeType role = Model().netCodeType;
    if (role != NetCodeType::Replayer && role != NetCodeType::Practice) {
        if (UIView_DuelInterface* hud = controller->uiDuelInterface())
            hud->ShowMessage(FormatTag("System.Corvane.Matching.TimeNotice.CanNotABB.01.Name"), 2, Priority::Low);
        return;
    }
    if (role == NetCodeType::Practice && TutorialController::Processing) {
        Notice("System.Corvane.Tutorial.TimeNotice.CanNotExit.Name");
        return;
    }
    if (!InGameManager::Instance()->gameStart)
        return;

    UIManager::Instance->CloseSystemTimeNotice();
    if (role == NetCodeType::Replayer)
        AskToLeaveReplay();
    else
        AskToLeavePractice();
}

void Scene_Multi_Duel::AskToLeaveReplay()
{
    const auto leave = [this] { controller->GoToLobby(Controller_Lobby::LobbyParam::EnterCause::None); };
    UIManager::Instance->ShowSystemMsg(FormatTag("System.ClientCode.SystemWarning02.Name"),
                                       FormatTag("System.DuelUI.ReplayPause.Name"), SystemMsgType::Type_OkCancel,
                                       WhileRunning(leave), {});
}

void Scene_Multi_Duel::AskToLeavePractice()
{
    // The fight may be paused already, by the choice of the partner's behaviour.
    const bool wasPaused = std::exchange(NetCodeController_Practice::IsPauseUpdate, true);
    const auto stay = [wasPaused] { NetCodeController_Practice::IsPauseUpdate = wasPaused; };
    const auto leave = [this] {
        // The practice ends now, so that a failed request may ask for its retry.
        Model().Advance(DuelEvent::Dismissal);
        controller->CheckAchievementUpdate(NetCodeController_Practice::ExitScene);
    };
    UIManager::Instance->ShowSystemMsg(FormatTag("System.Corvane.Practice.PopUp.Quit.Title.Name"),
                                       FormatTag("System.Corvane.Practice.PopUp.Quit.Desc.Name"),
                                       SystemMsgType::Type_OkCancel, WhileRunning(leave), stay);
}

void Scene_Multi_Duel::SetInGameEnd(LeaveReason reason)
{
    if (!Model().Advance(DuelEvent::GiveUp))
        return;
    controller->LeaveRoomReaseon = reason;
    if (controller->m_isRoundReadyProcess())
        m_gameEndAction = [this](LeaveReason stored) { ProcessSetInGameEnd(stored); };
    else
        ProcessSetInGameEnd(reason);
}

void Scene_Multi_Duel::ProcessSetInGameEnd(LeaveReason reason)
{
    // While this waited for the end of an intro, the server may have ended the match.
    if (Model().Phase() != DuelPhase::GivingUp)
        return;
    NetCodeManager::GetService()->SetEnableSync(false);
    UIManager::Instance->CloseSystemTimeNotice();
    if (reason == LeaveReason::ReconnectCountOver)
        OnClickGameLose();
    else
        ShowMatchEndedPopup("System.ClientCode.SystemWarning07.Name", [this] { OnClickGameLose(); });
}

void Scene_Multi_Duel::OnClickGameLose()
{
    if (Model().Phase() != DuelPhase::GivingUp)
        return;
    RetryQuestion::Withdraw(this);
    if (controller->socket->is_connected(SERVER_GROUP::GAME_SERVER))
        controller->socket->RequestLeaveRoom(true, controller->LeaveRoomReaseon);
    else
        SocketReconnectFail();
    NetCodeManager::GetService()->SetEnableSync(false);
    InGameManager::Instance()->HideEscapeRollCoolTime();
    controller->ForceGameEnd(eGameResult::Lose);
}

// A request for the result may have been lost with the old connection. The new one has no login, so the server learns
// from a second request who asks.
void Scene_Multi_Duel::OnReconnected(bool success)
{
    if (!success)
        return SocketReconnectFail();
    if (Model().Phase() != DuelPhase::Decided || Model().BattleEndResponse())
        return;
    controller->socket->NotifyGameEnd();
    controller->socket->RequestBattleResultRequest(MatchingController::RoomID);
}

// Tells the player when the fight waits for inputs or for the round's result: no server can tell one whose own line is
// dead. Sends the player back to the lobby when the server owes an answer or the rival's inputs, and even the server's
// own time-outs must be over. The question about a lost connection leads away by itself.
void Scene_Multi_Duel::WatchServer()
{
    constexpr double noticeTime = 2; // seconds
    constexpr double patience = 50;  // seconds
    const NetCodeBase& service = *NetCodeManager::GetService();
    const DuelPhase phase = Model().Phase();
    const bool isFighting = phase == DuelPhase::Fighting;
    const bool isAwaited = phase == DuelPhase::Loaded || phase == DuelPhase::Waiting || isFighting;
    const std::pair progress(phase, isFighting ? service.ConfirmFrame : 0);
    const bool isAsked = NetworkManager::IsDisconnectState;
    if (!isAwaited || isAsked || !service.IsPlayerRole() || std::exchange(m_progress, progress) != progress)
        m_silenceStart = Clock::UnscaledTime();
    const double silence = Clock::UnscaledTime() - m_silenceStart;

    // Nobody waits for a rival who has left a single match.
    const bool isAlone = service.netCodeType == NetCodeType::Player && !Model().UserDisconnectList.empty();

    // Another message may take the notice's place for a while.
    const UIView_DuelInterface* hud = controller->uiDuelInterface();
    const bool isTold = !hud || hud->IsMessageShown(Priority::Low);
    if (silence > patience)
        Dismiss();
    else if (isFighting && silence > noticeTime && !isAlone && !isTold)
        DuelPacketHandler::AwaitDelayedInput();
}

void Scene_Multi_Duel::SocketReconnectFail()
{
    Controller_NetworkError::OnErrorMultiPlayResponseFail(
        Controller_NetworkError::DetailReason::NoResponse, "SocketReconnectFailed",
        WhileRunning([this] { RequestBattleResultRequest(); }), [] { SceneManager::RestartGame(); });
}

void Scene_Multi_Duel::RequestBattleResultRequest()
{
    UIManager::Instance->ShowIndicator(false, IndicatorCall::ChampionShipWaitBattleEnd);

    // After the result, an open connection would bar that of the next match.
    const bool needsServer = Model().NeedsGameServer() || Model().Phase() == DuelPhase::Decided;
    if (needsServer && !controller->socket->is_connected(SERVER_GROUP::GAME_SERVER))
        controller->socket->ConnectLastTarget(SERVER_GROUP::GAME_SERVER);
}
