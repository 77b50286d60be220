#include "modes/matching/MatchingController.h"

#include "app/messages/MessageDispatcher.h"
#include "app/messages/TelegramCenter.h"
#include "app/popups/Notice.h"
#include "app/services/GameDefine.h"
#include "app/ui/UIManager.h"
#include "core/ids/account.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "data/model/match/PenaltyManager.h"
#include "data/tables/system/ConfigTable.h"
#include "economy/currency/CurrencyManager.h"
#include "economy/seasons/BattleModeScheduleController.h"
#include "engine/base/Reset.h"
#include "lobby/account/AccountLevelController.h"
#include "modes/matching/MatchingPopups.h"
#include "modes/matching/UIUnit_BattleMatch.h"
#include "net/NetworkManager.h"
#include "net/realtime/CNetworkManager.h"
#include "net/realtime/handlers/MatchingPacketHandler.h"
#include "platform/RegionSelectorManager.h"

namespace {
// The state of the search and its steps, for as long as the controller exists.
class MatchSearch : public IHandleMessage {
public:
    explicit MatchSearch(UIUnit_BattleMatch* view);

    void Confirm(int32_t modeIndex);
    void CheckPing(bool pcOnly, int32_t modeIndex);
    void OnFindConfirm(bool pcOnly, int32_t modeIndex);
    void RequestMatchingCancel();
    void RequestMatchingAccept(bool accept);
    void HandleMessage(const Telegram& telegram) override;

    Ref<UIUnit_BattleMatch> m_view;
    bool m_matching = false;

private:
    void SetPacketCallback();
    void OpenBadPingWarning(bool pcOnly, int32_t modeIndex);
    void OnMatchResponse(const c2s::Response::MatchResponse& response);
    void OnMatchCancelResponse(const c2s::Response::MatchCancelResponse& response);
    void OnMatchReadyNotify();
    void OnMatchAcceptRefuseNotify(const c2s::Response::MatchAcceptRefuseNotify& notify);
    void OnMatchComplete(const c2s::Response::MatchCompleteNotify& notify);
    bool CheckPenaltyTime(c2s::eRESULT_TYPE result, int32_t seconds);
    void ShowMatching(int32_t waitingTime);
    void EndSearch();
    void OnGameServerUnreachable();

    MatchingPacketHandler m_packetHandler;
};

std::unique_ptr<MatchSearch> s_search;

const bool s_resetsSearch = OnReset([] {
    s_search = nullptr;
    MatchingController::RoomID = 0;
    MatchingController::ModeIndex = 0;
});

// Returns null before Init, after Release, and once the widget has been destroyed.
MatchSearch* CurrentSearch()
{
    return s_search && s_search->m_view ? s_search.get() : nullptr;
}

// Makes an action for a popup or a button, which may outlast the search that it was made for.
template <class... Argument>
std::function<void(Argument...)> SearchStep(void (MatchSearch::*step)(Argument...))
{
    return [step](Argument... arguments) {
        if (MatchSearch* search = CurrentSearch())
            (search->*step)(arguments...);
    };
}

void OnClickMatchingCancel()
{
    UIManager::Instance->ShowSystemMsg_CustomButton(FormatTag("System.Corvane.Matching.PopUp.Stop.Title.Name"),
                                                    FormatTag("System.Corvane.Matching.PopUp.Stop.Desc.Name"),
                                                    FormatTag("System.Corvane.Matching.PopUp.Stop.Button.Stop.Name"),
                                                    FormatTag("System.Corvane.Matching.PopUp.Stop.Button.Cancel.Name"),
                                                    SystemMsgType::Type_OkCancel,
                                                    SearchStep(&MatchSearch::RequestMatchingCancel), nullptr);
}

// Returns false, and shows nothing, unless the result says that the player lacks fatigue or action points.
bool ShowLackOfPoints(c2s::eRESULT_TYPE result)
{
    switch (result) {
    case c2s::MATCH_NOT_ENOUGH_FATIGUE:
    case c2s::WEB_PLAYER_DETAIL_INFO_NOT_ENOUGH_FATIGUE:
    case c2s::WEB_CORVANE_INFO_NOT_ENOUGH_FATIGUE:
        BattleModeScheduleController::ShowNotEnoughFatigueMessage();
        return true;
    case c2s::WEB_CORVANE_INFO_NOT_ENOUGH_AP: BattleModeScheduleController::ShowNotEnoughAPMessage(); return true;
    default: return false;
    }
}

std::string_view TagOfRefusedSearch(c2s::eRESULT_TYPE result)
{
    switch (result) {
    case c2s::MATCH_NOT_ROTATION: return "System.Corvane.TCPError.001.Name";
    case c2s::MATCH_PREV_GAME_NOT_FINISH: return "System.Corvane.TeamMatch.Desc.CanNotMatch.02.Name";
    case c2s::MATCH_ALREADY_MATCHING: return "System.Corvane.TCPError.004.Name";
    case c2s::MATCH_NOT_PROGRESS_MODE: return "System.Corvane.MatchModeSelect.TimeNotice.Cloesd.01.Name";
    default: return "System.Corvane.TCPError.005.Name";
    }
}

MatchSearch::MatchSearch(UIUnit_BattleMatch* view) : m_view(view)
{
    SetPacketCallback();
    TelegramCenter::Instance()->AddObserver(this, TelegramMessage::UI::LobbyServerDisconnected);
    TelegramCenter::Instance()->AddObserver(this, TelegramMessage::UI::GameServerConnectFail);
}

void MatchSearch::SetPacketCallback()
{
    m_packetHandler.onMatchResponse = SearchStep(&MatchSearch::OnMatchResponse);
    m_packetHandler.onMatchCancelResponse = SearchStep(&MatchSearch::OnMatchCancelResponse);
    m_packetHandler.onMatchReadyNotify = SearchStep(&MatchSearch::OnMatchReadyNotify);
    m_packetHandler.onMatchAcceptRefuseNotify = SearchStep(&MatchSearch::OnMatchAcceptRefuseNotify);
    m_packetHandler.onMatchCompleteNotify = SearchStep(&MatchSearch::OnMatchComplete);
}

void MatchSearch::Confirm(int32_t modeIndex)
{
    if (!TableData::ConfigTable::UseMatchingConfirmPopup())
        return CheckPing(/*pcOnly=*/false, modeIndex);
    const int32_t lastWait = MatchingPacketHandler::m_matchingEstimatedTime;
    UIPopup_MatchingConfirm::Open(SearchStep(&MatchSearch::CheckPing), modeIndex,
                                  lastWait != 0 ? lastWait : TableData::ConfigTable::MatchingEstimatedSec());
}

void MatchSearch::CheckPing(bool pcOnly, int32_t modeIndex)
{
    constexpr int32_t tooSlow = 0;
    constexpr int32_t weak = 1;
    const auto region = RegionSelectorManager::Instance()->GetCurrenctRegionServerInfo();
    const int32_t grade = RegionSelectorManager::GetIndexByLatency(region ? region->LatencyAverage() : 0);
    if (grade == tooSlow)
        Notice("System.Corvane.Matching.TimeNotice.CancelMatching.03.Name");
    else if (grade == weak)
        OpenBadPingWarning(pcOnly, modeIndex);
    else
        OnFindConfirm(pcOnly, modeIndex);
}

void MatchSearch::OpenBadPingWarning(bool pcOnly, int32_t modeIndex)
{
    UIPopup_MatchingConfirmBadPing::Open(SearchStep(&MatchSearch::OnFindConfirm), pcOnly, modeIndex);
}

void MatchSearch::OnFindConfirm(bool pcOnly, int32_t modeIndex)
{
    m_packetHandler.RegistHandler();
    Log::Info("modeIndex: {}", modeIndex);
    NetworkManager::TCP_UDP()->RequestMatching(modeIndex, pcOnly, /*isPc=*/false);
}

void MatchSearch::OnMatchResponse(const c2s::Response::MatchResponse& response)
{
    const c2s::eRESULT_TYPE result = response.result_type();
    if (CheckPenaltyTime(result, response.penalty_time()) || NetworkManager::IsDisconnectState)
        return;
    if (result == c2s::SUCCESS) {
        BattleModeScheduleController::ClosePopup();
        m_matching = true;
        return ShowMatching(response.waiting_time());
    }
    if (!ShowLackOfPoints(result))
        Notice(TagOfRefusedSearch(result));

    // A search that the server knows already keeps its stop button.
    m_matching = false;
    m_view->ShowMatching(result == c2s::MATCH_ALREADY_MATCHING);
    m_view->SetStopAction(OnClickMatchingCancel);
}

void MatchSearch::ShowMatching(int32_t waitingTime)
{
    m_view->Initialize();
    m_view->ShowMatching(true);
    m_view->StartMatching(OnClickMatchingCancel, waitingTime);
}

void MatchSearch::EndSearch()
{
    m_matching = false;
    m_view->ShowMatching(false);
}

void MatchSearch::RequestMatchingCancel()
{
    m_packetHandler.RegistHandler();
    NetworkManager::TCP_UDP()->RequestMatchingCancel();
}

void MatchSearch::OnMatchCancelResponse(const c2s::Response::MatchCancelResponse& response)
{
    if (NetworkManager::IsDisconnectState)
        return;
    const c2s::eRESULT_TYPE result = response.result_type();
    if (result == c2s::MATCH_ALREADY_COMPLETE) {
        m_view->ShowMatching(false);
    } else if (result == c2s::MATCH_PROGRESS_MODE_END) {
        Notice("System.Corvane.MatchModeSelect.TimeNotice.Cloesd.02.Name");
        EndSearch();
    } else if (result == c2s::SUCCESS || ShowLackOfPoints(result)) {
        EndSearch();
    }
}

void MatchSearch::OnMatchReadyNotify()
{
    m_view->ShowMatching(false);
    m_view->ShowMatchingAccept(true);
    m_view->StartMatchingAccept(TableData::ConfigTable::MatchingAcceptLimitSec(),
                                SearchStep(&MatchSearch::RequestMatchingAccept));
}

void MatchSearch::RequestMatchingAccept(bool accept)
{
    m_view->StopMatchingAcceptTimer();
    m_packetHandler.RegistHandler();
    NetworkManager::TCP_UDP()->RequestMatchingAccept(accept);
}

void MatchSearch::OnMatchAcceptRefuseNotify(const c2s::Response::MatchAcceptRefuseNotify& notify)
{
    if (CheckPenaltyTime(notify.result_type(), notify.penalty_time()) || NetworkManager::IsDisconnectState)
        return;
    m_view->ShowMatchingAccept(false);
    if (notify.result_type() == c2s::MATCH_REFUSE_USER_CONTINUE_MATCH) {
        // The server searches on, also when a match lobby has called the search off meanwhile.
        m_matching = true;
        ShowMatching(MatchingPacketHandler::m_matchingEstimatedTime);
        return Notice("System.Corvane.Matching.TimeNotice.MadeUp.Refuse.02.Name", 3);
    }
    m_matching = false;
    m_packetHandler.UnregistHandler();
    Notice("System.Corvane.Matching.TimeNotice.MadeUp.Refuse.01.Name", 3);
}

bool MatchSearch::CheckPenaltyTime(c2s::eRESULT_TYPE result, int32_t seconds)
{
    if (result != c2s::MATCH_DODGE_PENALTY && result != c2s::MATCH_REFUSE_PENALTY)
        return false;
    EndSearch();
    m_view->ShowMatchingAccept(false);
    PenaltyManager::SetPenaltyData(GameDefine::dtServerTimeNow() + TimeSpan::OfSeconds(seconds),
                                   result == c2s::MATCH_DODGE_PENALTY ? PenaltyType::Dodge : PenaltyType::Refuse);
    PenaltyManager::ShowMessage();
    MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage::UI::UIRefresh_BattleModeSelect);
    return true;
}

void MatchSearch::OnMatchComplete(const c2s::Response::MatchCompleteNotify& notify)
{
    m_view->ShowMatching(false);
    m_view->ShowMatchingAccept(false);
    if (notify.connect_port() < 1 || notify.connect_port() > UINT16_MAX)
        return OnGameServerUnreachable();
    MatchingController::RoomID = notify.room_id();
    MatchingController::ModeIndex = notify.mode_index();
    AccountLevelController::Instance()->SetPrevActionPoint(CurrencyManager::Instance()->AP());
    NetworkManager::ConnectGameServer(notify.connect_ip(), notify.connect_port(), /*enableReconnect=*/true);
}

// The match is lost, but the player may search for another.
void MatchSearch::OnGameServerUnreachable()
{
    m_matching = false;
    NetworkManager::TCP_UDP()->DisconnectGameServer();
    if (!NetworkManager::IsDisconnectState)
        Notice("System.Corvane.TCPError.005.Name");
}

void MatchSearch::HandleMessage(const Telegram& telegram)
{
    if (!MatchingController::Matching())
        return;
    if (telegram.message == TelegramMessage::UI::GameServerConnectFail)
        return OnGameServerUnreachable();
    NetworkManager::ShowDisconnectPopup();
    MatchingController::InitializeView();
}
} // namespace

void MatchingController::Init()
{
    if (CurrentSearch() || !UIManager::Instance)
        return;
    const Ref<UIUnit_BattleMatch> view =
        UIManager::Instance->FindComponent<UIUnit_BattleMatch>(eUIType::V_Matching_canvas);
    if (!view)
        return;
    UIManager::Instance->RegisterAsPreloaded(view->object);
    s_search = std::make_unique<MatchSearch>(view);
}

void MatchingController::Release()
{
    if (MatchSearch* search = CurrentSearch()) {
        search->m_view->ShowMatching(false);
        search->m_view->SetActive(false);
    }
    s_search = nullptr;
}

void MatchingController::InitializeView()
{
    if (MatchSearch* search = CurrentSearch()) {
        search->m_view->Initialize();
        search->m_matching = false;
    }
}

void MatchingController::RequestMatching(int32_t modeIndex)
{
    MatchSearch* search = CurrentSearch();
    if (search && !CheckMatchingProgress())
        search->Confirm(modeIndex);
}

bool MatchingController::Matching()
{
    const MatchSearch* search = CurrentSearch();
    return search && search->m_matching;
}

bool MatchingController::CheckMatchingProgress()
{
    if (!Matching())
        return false;
    Notice("System.Corvane.TCPError.004.Name");
    return true;
}

void MatchingController::ShowUnableMenuOnMatching()
{
    Notice("System.Corvane.Matching.TimeNotice.NotUsableMenu.01.Name");
}

void MatchingController::CanceledMatching()
{
    if (s_search)
        s_search->m_matching = false;
}

void MatchingController::ChangePivotTop()
{
    if (MatchSearch* search = CurrentSearch())
        search->m_view->ChangeTopPivot();
}

void MatchingController::ChangePivotBottom()
{
    if (MatchSearch* search = CurrentSearch())
        search->m_view->ChangeBottomPivot();
}

void MatchingController::ChangePivotRight()
{
    if (MatchSearch* search = CurrentSearch())
        search->m_view->ChangeRightPivot();
}
