#include "modes/matching/MatchLobbyController.h"

#include "app/messages/Telegram.h"
#include "app/scenes/SceneManager.h"
#include "app/settings/OptionManager.h"
#include "app/sound/SoundManager.h"
#include "app/ui/UIManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "core/ids/account.h"
#include "core/ids/net.h"
#include "core/ids/scenes.h"
#include "core/ids/settings.h"
#include "core/ids/views.h"
#include "core/patterns/Phases.h"
#include "core/text/StringDefine.h"
#include "data/model/account/MyInfo.h"
#include "data/model/account/OtherInfo.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/match/MatchLobbyModel.h"
#include "data/model/match/Multi_DuelModeModel.h"
#include "data/tables/fighters/CharacterTable.h"
#include "data/tables/system/BgmTable.h"
#include "engine/base/Assert.h"
#include "engine/system/Clock.h"
#include "lobby/home/BattleReadyController.h"
#include "modes/matching/FighterPickView.h"
#include "modes/matching/MatchLobbyScene.h"
#include "modes/matching/MatchingController.h"
#include "modes/matching/MatchingPopups.h"
#include "net/NetworkManager.h"
#include "net/RetryQuestion.h"
#include "net/realtime/CNetworkManager.h"

namespace match_lobby {
using Phase = MatchLobbyPhase;
using Event = MatchLobbyEvent;

static constexpr PhaseSet<Phase> Open = {
    Phase::Opening,      Phase::Entering, Phase::Picking,  Phase::Ready,
    Phase::LeftToServer, Phase::PickOver, Phase::Ordering, Phase::Starting,
};

static constexpr PhaseStep<Phase, Event> Steps[] = {
    {Event::ViewOpened, {Phase::Opening}, Phase::Entering},
    {Event::EverybodyIn, {Phase::Entering}, Phase::Picking},
    {Event::PickConfirmed, {Phase::Picking}, Phase::Ready},
    {Event::PickMissed, {Phase::Picking}, Phase::LeftToServer},
    {Event::PickClosed, {Phase::Entering, Phase::Picking, Phase::Ready}, Phase::PickOver},
    {Event::OrderOpened, {Phase::PickOver}, Phase::Ordering},
    {Event::DuelReady,
     {Phase::Entering, Phase::Picking, Phase::Ready, Phase::LeftToServer, Phase::Ordering},
     Phase::Starting},
    {Event::MatchOff, Open, Phase::Left},
};

// How many seconds after its countdown the server has to end the phase. A local server gives up earlier, and says so.
// The other phases end by themselves.
static std::optional<int32_t> PatienceIn(Phase phase)
{
    switch (phase) {
    case Phase::Entering: return 45;
    case Phase::Picking: return 20;
    case Phase::Ready:
    case Phase::LeftToServer: return 60;
    case Phase::Ordering: return 35;
    default: return std::nullopt;
    }
}
} // namespace match_lobby

static constexpr std::string_view MatchCancelled = "System.Corvane.Matching.TimeNotice.MadeUp.Refuse.01.Name";

static void CloseWaitPopup()
{
    UIManager& ui = *UIManager::Instance;
    ui.ClosePopupUI(ui.FindComponent<UIPopup_WaitUser>(eUIType::P_WaitUser_canvas));
}

MatchLobbyController::MatchLobbyController(const MatchLobbyParam& param) : ModelBattle(param.ModelBattle)
{
    InGameManager::Instance()->SetRuleData(param.RuleData);
}

void MatchLobbyController::InitilizePacketHandler()
{
    ASSERT(!weak_from_this().expired(), "without an owner every callback would be skipped");
    BattleReadyPacketHandler& handler = *BattleReadyController::Instance()->PacketHandler;
    handler.onMatchRoomEnter = Guarded(&MatchLobbyController::OnMatchRoomEnter);
    handler.onMatchRoomEnterNotify = Guarded(&MatchLobbyController::OnMatchRoomEnterNotify);
    handler.onPlayerKick = Guarded(&MatchLobbyController::RecvUserKick);
    SetTCPCallBack(handler);
    NetworkManager::ConnectLobbyServer();
}

void MatchLobbyController::Terminate()
{
    RetryQuestion::Withdraw(this);
    BattleReadyController::Instance()->Release();
}

void MatchLobbyController::HandleMessage(const Telegram& telegram)
{
    using Message = TelegramMessage::UI;
    if (m_phase == MatchLobbyPhase::Left)
        return;
    switch (telegram.message.As<Message>()) {
    case Message::UIClick_SingleMatchSelectCharacter:
        return OnClickFighter(telegram.dataArgs.Get<int32_t>(0).value_or(0),
                              telegram.dataArgs.Get<bool>(1).value_or(false));
    case Message::UINotify_DuelTimerEnd: return TimerEnd();
    case Message::GameServerDisconnected:
    case Message::GameServerConnectFail: return OnConnectionLost();
    default: return;
    }
}

bool MatchLobbyController::Advance(MatchLobbyEvent event, int32_t countdown)
{
    const std::optional<MatchLobbyPhase> next = NextPhase(match_lobby::Steps, m_phase, event);
    if (!next)
        return false;
    if (m_phase == MatchLobbyPhase::Entering)
        CloseWaitPopup();
    m_phase = *next;
    m_phaseDeadline.reset();
    if (const std::optional<int32_t> patience = match_lobby::PatienceIn(m_phase))
        m_phaseDeadline = Clock::RealTime() + countdown + *patience;
    if (m_phase != MatchLobbyPhase::Left)
        ModelBattle->RoomState = RoomStateIn(m_phase);
    return true;
}

void MatchLobbyController::OnUpdate()
{
    if (m_phaseDeadline && Clock::RealTime() > *m_phaseDeadline)
        AbandonRoom();
}

bool MatchLobbyController::IsMe(std::string_view accountId)
{
    return accountId == MyInfo::Account()->AccountID;
}

// --- Entering the room ---

void MatchLobbyController::BeginFighterPick(BGMFileType music)
{
    MyInfo::Instance()->SetSelectedTeamDeckType(TeamDeckType::Duel);
    OtherInfo::Instance()->ClearAll();
    SoundManager::Instance()->PlayBGM(TableData::BgmTable::GetBGMFileName(music), /*loop=*/true, /*force=*/false,
                                      /*saveBGM=*/true);
    ModelBattle->RoomState = RoomStateIn(m_phase);
}

void MatchLobbyController::EnterRoom(FighterPickView* view)
{
    m_pickView = view;
    UIManager& ui = *UIManager::Instance;
    ui.EnableTopMenu(false);
    ui.ShowLoadingScreen(false);
    if (!Advance(MatchLobbyEvent::ViewOpened))
        return;
    if (!view || !MatchingController::HasRoom() || !NetworkManager::IsConnectGameServer())
        return AbandonRoom();
    UpdateFatigueUI();
    OnUIEnter();
    if (m_matchRoomEnterNotify)
        ShowRoom();
    else
        ui.OpenPopupUI(eUIType::P_WaitUser_canvas);
}

void MatchLobbyController::OnUIEnter()
{
    NetworkManager::TCP_UDP()->RequestMatchRoomEnter(MatchingController::RoomID,
                                                     OptionManager::Instance()->GetBool(SettingType::AutoGuard));
}

MatchUserPtr MatchLobbyController::MakeMember(const c2s::MatchUserInfo& user)
{
    auto member = std::make_shared<MatchUserData>();
    member->SetOtherInfo(user);
    member->SetMatchInfo();
    return member;
}

void MatchLobbyController::OnMatchRoomEnter(const c2s::Response::MatchRoomEnterResponse& room)
{
    if (room.result_type() != c2s::SUCCESS) {
        if (m_phase == MatchLobbyPhase::Entering)
            AbandonRoom();
        return;
    }

    // Once the picks have begun, new records would lose them.
    if (m_matchRoomEnterNotify && ModelBattle->MyTeamType != c2s::eTEAM_TYPE{})
        return;
    for (const c2s::MatchUserInfo& user : room.user_info_list()) {
        if (IsMe(user.account_id())) {
            ModelBattle->MyTeamSlotType = user.team_slot_type();
            ModelBattle->MyTeamType = user.team_type();
        }
    }
    AddMembers(room);
    if (m_matchRoomEnterNotify)
        RefreshTeamInfo();
}

void MatchLobbyController::OnMatchRoomEnterNotify()
{
    m_matchRoomEnterNotify = true;
    if (m_phase == MatchLobbyPhase::Entering)
        ShowRoom();
}

void MatchLobbyController::EnableViewBody()
{
    if (m_pickView)
        m_pickView->EnableBody(true);
}

void MatchLobbyController::ShowRoom()
{
    EnableViewBody();
    RefreshTeamInfo();
    Advance(MatchLobbyEvent::EverybodyIn, StartSelectTimer());
}

// --- Picking ---

void MatchLobbyController::OnClickFighter(int32_t characterIndex, bool isSelect)
{
    const CharacterData::CardList& cards = Model().CharacterList;
    if (const int32_t position = CharacterData::FindSlotOf(cards, characterIndex); position >= 0)
        FighterSelect(cards[position], isSelect);
}

bool MatchLobbyController::RequestMatchCharacterChange(const CharacterData::CardPtr& card, int32_t slot)
{
    if (m_phase != MatchLobbyPhase::Picking)
        return false;
    NetworkManager::TCP_UDP()->RequestMatchCharacterChange(card, slot);
    return true;
}

void MatchLobbyController::ShowMyPicks()
{
    MatchLobbyModel& model = Model();
    model.UpdateFatigue();
    if (m_pickView && model.MyMatchData && model.MyMatchData->Characters)
        m_pickView->UpdateSelectData(*model.MyMatchData->Characters);
    UpdateFatigueUI();
}

void MatchLobbyController::UpdateFatigueUI()
{
    if (!m_pickView)
        return;
    const FatigueChecker& budget = Model().FatigueChecker;
    const FatigueData* account = MyInfo::Account()->FatigueData.get();
    m_pickView->SetAccountFatigue(budget.CurrentValue, budget.CheckValue, account ? account->Value : 0,
                                  account ? account->MaxValue : 0);
}

void MatchLobbyController::PlayVoiceSound(int32_t characterIndex)
{
    if (characterIndex < 1)
        return SoundManager::Instance()->PlaySound(StringDefine::ReleaseSlotSound);
    if (const CharacterProto* fighter = TableData::CharacterTable::Find(characterIndex))
        fighter->PlayGetCharacterSound01(nullptr, 0);
    SoundManager::Instance()->PlaySound(StringDefine::InsertSlotSound);
}

// --- The hand-over to the duel ---

void MatchLobbyController::StoreMatchData(const c2s::Response::MatchSequenceCompleteNotify& match)
{
    const auto copy = [](auto& list, const auto& sent) { list.assign(sent.begin(), sent.end()); };
    ModelBattle->StageIndex = match.stage_index();
    ModelBattle->UpdateOrder = match.is_update_order();
    copy(ModelBattle->MatchSkillList, match.match_skill_list());
    copy(ModelBattle->MatchJewelryList, match.match_jewelry_list());
    copy(ModelBattle->MatchTitleList, match.match_title_list());
    copy(ModelBattle->AccountProfileList, match.account_profile_list());
    copy(ModelBattle->ClientOptionList, match.client_option_list());
}

void MatchLobbyController::PlayStart()
{
    NetworkManager::TCP_UDP()->SendKeepAliveTimeIncrease();
    Advance(MatchLobbyEvent::DuelReady);
    MatchingController::Release();
    SceneManager::ChangeCurrentScene(SceneType::Multi_Duel, /*loadingImage=*/true, LoadingTipType::Mode_FriendlyMatch,
                                     ModelBattle);
}

// --- Leaving ---

void MatchLobbyController::RecvUserKick(const c2s::Response::SN_Player_Kick& kick)
{
    OnLeaveRoom(kick.account_id(), kick.kick_type());
}

void MatchLobbyController::OnLeaveRoom(const std::string& accountId, c2s::eLEAVE_ROOM_TYPE type)
{
    if (!Advance(MatchLobbyEvent::MatchOff))
        return;

    // A connection that the server leaves open would bar that of the next match.
    if (IsMe(accountId))
        NetworkManager::DisconnectGameserver();
    if (IsMe(accountId) && type == c2s::KICK_MATCH_RETRY) {
        MatchingController::AwaitNextSearch();
        return GoToLobby(EnterCause::ReMatching);
    }
    MatchingController::CanceledMatching();
    if (IsMe(accountId))
        return GoToLobby(EnterCause::None,
                         type == c2s::KICK_MATCH_DODGE_PENALTY ? "Game.Match.TooLate" : MatchCancelled);
    LeaveWithMessage(FormatTag("System.DuelUI.FriendlyMatch.LeaveRoomMSG.Name", NameOfMember(accountId)));
}

void MatchLobbyController::LeaveFailedMatch()
{
    if (!Advance(MatchLobbyEvent::MatchOff))
        return;
    MatchingController::CanceledMatching();
    LeaveWithMessage(FormatTag(MatchCancelled));
}

void MatchLobbyController::LeaveWithMessage(std::string text)
{
    CNetworkManager* network = NetworkManager::TCP_UDP();
    network->RequestLeaveRoom(/*reconnect=*/false, TCPData_ClientLeaveRoomReason::UserClickLeaveRoom);
    network->DisconnectGameServer();
    if (NetworkManager::IsDisconnectState)
        return;
    const auto show = [text = std::move(text)] {
        UIManager::Instance->ShowSystemMsg(
            "", text, SystemMsgType::Type_OKONLY, [] { GoToLobby(EnterCause::None); }, nullptr);
    };
    RetryQuestion::Ask({.show = show, .retry = {}, .owner = this});
}

// A room can't be entered again, so the popup's restart is the only way on.
void MatchLobbyController::OnConnectionLost()
{
    Advance(MatchLobbyEvent::MatchOff);
    NetworkManager::TCP_UDP()->DisconnectGameServer();
    NetworkManager::ShowDisconnectPopup();
}

void MatchLobbyController::AbandonRoom()
{
    Advance(MatchLobbyEvent::MatchOff);
    if (NetworkManager::IsConnectGameServer())
        NetworkManager::TCP_UDP()->RequestLeaveRoom(/*reconnect=*/false, {});
    NetworkManager::DisconnectGameserver();
    if (MatchingController::HasRoom())
        MatchingController::CanceledMatching();
    GoToLobby(MatchingController::Matching() ? EnterCause::ReMatching : EnterCause::None, MatchCancelled);
}

void MatchLobbyController::GoToLobby(EnterCause cause, std::string_view noticeTag)
{
    SceneManager::ChangeCurrentScene(SceneType::Lobby, /*loadingImage=*/false, LoadingTipType::None,
                                     std::make_shared<Controller_Lobby::LobbyParam>(cause, noticeTag));
}
