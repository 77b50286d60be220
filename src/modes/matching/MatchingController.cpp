#include "modes/matching/MatchingController.h"

#include "app/messages/MessageDispatcher.h"
#include "app/messages/TelegramCenter.h"
#include "app/popups/Notice.h"
#include "app/popups/UIPopup_System.h"
#include "app/scenes/SceneManager.h"
#include "app/services/GameDefine.h"
#include "app/ui/UIManager.h"
#include "core/ids/account.h"
#include "core/ids/net.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "core/patterns/Phases.h"
#include "core/text/StringFormatter.h"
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
#include "net/web/WebPipeline.h"
#include "platform/RegionSelectorManager.h"

namespace {
enum class SearchPhase {
    Idle,

    // The lobby server has yet to confirm the search.
    Requested,
    Searching,

    // The player has yet to accept the match.
    Found,

    // The lobby server has yet to say what becomes of the match.
    Answered,
    Connecting,

    // The player is in the match lobby, or on the way there.
    InRoom,
};

enum class SearchEvent {
    Request,
    Confirmation,
    Refusal,
    Stop,

    // The lobby server has found a match already, and its message is on the way.
    StopTooLate,

    Offer,
    Answer,

    // A match has come about, or has fallen through. In the latter case the lobby server may search on.
    Match,
    SearchGoesOn,
    NextSearchAwaited,

    RoomReached,
    End,
};

constexpr PhaseSet<SearchPhase> AnySearch = {
    SearchPhase::Idle,     SearchPhase::Requested,  SearchPhase::Searching, SearchPhase::Found,
    SearchPhase::Answered, SearchPhase::Connecting, SearchPhase::InRoom,
};

constexpr PhaseStep<SearchPhase, SearchEvent> SearchSteps[] = {
    // Another request doesn't begin the wait anew: whoever asks again and again must hear that nobody answers.
    {SearchEvent::Request, {SearchPhase::Idle}, SearchPhase::Requested},
    {SearchEvent::Confirmation,
     {SearchPhase::Idle, SearchPhase::Requested, SearchPhase::Searching, SearchPhase::Answered},
     SearchPhase::Searching},
    {SearchEvent::Refusal, {SearchPhase::Idle, SearchPhase::Requested, SearchPhase::Searching}, SearchPhase::Idle},

    // A search that the server knows and the client doesn't has a stop button too.
    {SearchEvent::Stop,
     {SearchPhase::Idle, SearchPhase::Requested, SearchPhase::Searching, SearchPhase::Found, SearchPhase::Answered},
     SearchPhase::Idle},
    {SearchEvent::Offer,
     {SearchPhase::Idle, SearchPhase::Requested, SearchPhase::Searching, SearchPhase::Found, SearchPhase::Answered},
     SearchPhase::Found},
    {SearchEvent::Answer, {SearchPhase::Found}, SearchPhase::Answered},
    {SearchEvent::StopTooLate, {SearchPhase::Searching}, SearchPhase::Answered},
    {SearchEvent::Match,
     {SearchPhase::Idle, SearchPhase::Requested, SearchPhase::Searching, SearchPhase::Found, SearchPhase::Answered},
     SearchPhase::Connecting},

    // The lobby server has the last word, also when a match lobby has called the search off meanwhile.
    {SearchEvent::SearchGoesOn, AnySearch, SearchPhase::Searching},
    {SearchEvent::NextSearchAwaited, {SearchPhase::Connecting, SearchPhase::InRoom}, SearchPhase::Answered},

    {SearchEvent::RoomReached, {SearchPhase::Connecting}, SearchPhase::InRoom},
    {SearchEvent::End, AnySearch, SearchPhase::Idle},
};

// How many seconds the servers have to end the phase.
std::optional<double> PatienceIn(SearchPhase phase)
{
    switch (phase) {
    // A request that falls into a reconnection never gets an answer. The player can simply search again.
    case SearchPhase::Requested: return 5;

    // The others may still take all the time to accept.
    case SearchPhase::Answered: return TableData::ConfigTable::MatchingAcceptLimitSec() + 15;
    case SearchPhase::Connecting: return 30;
    default: return std::nullopt;
    }
}

// The search and its steps, for as long as the controller exists.
class MatchSearch : public IHandleMessage {
public:
    explicit MatchSearch(UIUnit_BattleMatch* view);

    ~MatchSearch() override { m_phaseWatch.Stop(); }

    // Leads the search to its next phase. Returns false when the event has no meaning in the present one.
    bool Advance(SearchEvent event);

    void Confirm(int32_t modeIndex);
    void CheckPing(bool pcOnly, int32_t modeIndex);
    void OnFindConfirm(bool pcOnly, int32_t modeIndex);
    void AskWhetherToStop();
    void RequestMatchingCancel();
    void RequestMatchingAccept(bool accept);

    // Calls off a search that has found no match yet. Otherwise the server would go on with it.
    void StopSearchAtServer();

    void HandleMessage(const Telegram& telegram) override;

    SearchPhase Phase() const { return m_phase; }

    // A search is under way.
    bool m_matching() const { return m_phase > SearchPhase::Requested; }

    Ref<UIUnit_BattleMatch> m_view;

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
    void CloseStopQuestion();
    void EndSearch();
    void LoseMatch();
    void CheckWayToRoom();

    MatchingPacketHandler m_packetHandler;
    SearchPhase m_phase = SearchPhase::Idle;

    // Ends a phase in which only a server can help the player on, once nothing more is to be expected from it.
    RoutineHandle m_phaseWatch;

    // The mode of the last request.
    int32_t m_modeIndex = 0;

    // Is held by the popup that asks whether to stop, for as long as it shows that question.
    std::weak_ptr<void> m_stopQuestion;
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
    if (MatchSearch* search = CurrentSearch())
        search->AskWhetherToStop();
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

// Over a connection that has gone without a word, no message would ever end a search. `patience` is in seconds.
void EndSilentConnection(float patience)
{
    if (NetworkManager::TCP_UDP()->LobbySilence() > patience)
        NetworkManager::DisconnectLobbyServer();
}

MatchSearch::MatchSearch(UIUnit_BattleMatch* view) : m_view(view)
{
    SetPacketCallback();
    TelegramCenter::Instance()->AddObserver(this, TelegramMessage::UI::LobbyServerDisconnected);
    TelegramCenter::Instance()->AddObserver(this, TelegramMessage::UI::ReconnectResult);
}

bool MatchSearch::Advance(SearchEvent event)
{
    const std::optional<SearchPhase> next = NextPhase(SearchSteps, m_phase, event);
    if (!next)
        return false;
    m_phase = *next;
    m_phaseWatch.Stop();
    if (const std::optional<double> patience = PatienceIn(m_phase))
        m_phaseWatch = m_view->After(*patience, SearchStep(&MatchSearch::LoseMatch));
    else if (m_phase == SearchPhase::Searching)
        m_phaseWatch = m_view->After(1, [] { EndSilentConnection(15); }, 1);
    else if (m_phase == SearchPhase::InRoom)
        m_phaseWatch = m_view->After(1, SearchStep(&MatchSearch::CheckWayToRoom), 1);
    return true;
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
    Advance(SearchEvent::Request);
    m_modeIndex = modeIndex;
    Log::Info("modeIndex: {}", modeIndex);
    NetworkManager::TCP_UDP()->RequestMatching(modeIndex, pcOnly, /*isPc=*/false);
}

void MatchSearch::OnMatchResponse(const c2s::Response::MatchResponse& response)
{
    const c2s::eRESULT_TYPE result = response.result_type();
    if (CheckPenaltyTime(result, response.penalty_time()) || NetworkManager::IsDisconnectState)
        return;
    if (!Advance(result == c2s::SUCCESS ? SearchEvent::Confirmation : SearchEvent::Refusal))
        return;
    if (result == c2s::SUCCESS) {
        BattleModeScheduleController::ClosePopup();
        return ShowMatching(response.waiting_time());
    }
    if (!ShowLackOfPoints(result))
        Notice(TagOfRefusedSearch(result));

    // A search that the server knows already keeps its stop button.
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
    Advance(SearchEvent::End);
    m_view->ShowMatching(false);
    m_view->ShowMatchingAccept(false);
}

void MatchSearch::AskWhetherToStop()
{
    const auto question = std::make_shared<int32_t>();
    m_stopQuestion = question;
    const auto stop = [question, step = SearchStep(&MatchSearch::RequestMatchingCancel)] { step(); };
    UIManager::Instance->ShowSystemMsg_CustomButton(FormatTag("System.Corvane.Matching.PopUp.Stop.Title.Name"),
                                                    FormatTag("System.Corvane.Matching.PopUp.Stop.Desc.Name"),
                                                    FormatTag("System.Corvane.Matching.PopUp.Stop.Button.Stop.Name"),
                                                    FormatTag("System.Corvane.Matching.PopUp.Stop.Button.Cancel.Name"),
                                                    SystemMsgType::Type_OkCancel, stop, nullptr);
}

void MatchSearch::CloseStopQuestion()
{
    if (m_stopQuestion.expired())
        return;
    if (const auto popup = UIManager::Instance->FindComponent<UIPopup_System>(eUIType::P_SystemPopup))
        popup->OnClickCancel();
}

void MatchSearch::StopSearchAtServer()
{
    const bool isKnownToServer = m_phase == SearchPhase::Requested || m_phase == SearchPhase::Searching;
    if (isKnownToServer && NetworkManager::IsConnect())
        NetworkManager::TCP_UDP()->RequestMatchingCancel();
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
        Advance(SearchEvent::StopTooLate);
        return m_view->ShowMatching(false);
    }
    if (result == c2s::MATCH_PROGRESS_MODE_END)
        Notice("System.Corvane.MatchModeSelect.TimeNotice.Cloesd.02.Name");
    else if (result != c2s::SUCCESS && !ShowLackOfPoints(result))
        return;
    if (Advance(SearchEvent::Stop))
        EndSearch();
}

void MatchSearch::OnMatchReadyNotify()
{
    if (!Advance(SearchEvent::Offer))
        return;
    CloseStopQuestion();
    UIManager::Instance->CloseSystemTimeNotice();
    m_view->ShowMatching(false);
    m_view->ShowMatchingAccept(true);
    m_view->StartMatchingAccept(TableData::ConfigTable::MatchingAcceptLimitSec(),
                                SearchStep(&MatchSearch::RequestMatchingAccept));
}

void MatchSearch::RequestMatchingAccept(bool accept)
{
    m_view->StopMatchingAcceptTimer();
    if (!Advance(SearchEvent::Answer))
        return;
    m_packetHandler.RegistHandler();
    NetworkManager::TCP_UDP()->RequestMatchingAccept(accept);
}

void MatchSearch::OnMatchAcceptRefuseNotify(const c2s::Response::MatchAcceptRefuseNotify& notify)
{
    if (CheckPenaltyTime(notify.result_type(), notify.penalty_time()) || NetworkManager::IsDisconnectState)
        return;
    m_view->ShowMatchingAccept(false);
    if (notify.result_type() == c2s::MATCH_REFUSE_USER_CONTINUE_MATCH) {
        Advance(SearchEvent::SearchGoesOn);
        ShowMatching(MatchingPacketHandler::m_matchingEstimatedTime);
        return Notice("System.Corvane.Matching.TimeNotice.MadeUp.Refuse.02.Name", 3);
    }
    EndSearch();
    m_packetHandler.UnregistHandler();
    Notice("System.Corvane.Matching.TimeNotice.MadeUp.Refuse.01.Name", 3);
}

bool MatchSearch::CheckPenaltyTime(c2s::eRESULT_TYPE result, int32_t seconds)
{
    if (result != c2s::MATCH_DODGE_PENALTY && result != c2s::MATCH_REFUSE_PENALTY)
        return false;
    EndSearch();
    PenaltyManager::SetPenaltyData(GameDefine::dtServerTimeNow() + TimeSpan::OfSeconds(seconds),
                                   result == c2s::MATCH_DODGE_PENALTY ? PenaltyType::Dodge : PenaltyType::Refuse);
    PenaltyManager::ShowMessage();
    MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage::UI::UIRefresh_BattleModeSelect);
    return true;
}

void MatchSearch::OnMatchComplete(const c2s::Response::MatchCompleteNotify& notify)
{
    if (!Advance(SearchEvent::Match))
        return;
    m_view->ShowMatching(false);
    m_view->ShowMatchingAccept(false);
    if (notify.connect_port() < 1 || notify.connect_port() > UINT16_MAX)
        return LoseMatch();
    MatchingController::RoomID = notify.room_id();
    MatchingController::ModeIndex = notify.mode_index() != 0 ? notify.mode_index() : m_modeIndex;
    AccountLevelController::Instance()->SetPrevActionPoint(CurrencyManager::Instance()->AP());

    // When neither side has hung up after the last match, that connection would bar this one.
    NetworkManager::DisconnectGameserver();
    NetworkManager::ConnectGameServer(notify.connect_ip(), notify.connect_port(), /*enableReconnect=*/true);
}

// The match is lost, but the player may search for another.
void MatchSearch::LoseMatch()
{
    StopSearchAtServer();
    EndSearch();
    NetworkManager::TCP_UDP()->DisconnectGameServer();
    if (!NetworkManager::IsDisconnectState)
        Notice("System.Corvane.TCPError.005.Name");

    // The next search would fail too. Nobody loses anything by a new connection now, so one missing echo is enough.
    EndSilentConnection(4);
}

// The web API may refuse the check of the tables that comes before the match lobby. Nothing leads there any more then,
// unless the player is being asked whether to try again.
void MatchSearch::CheckWayToRoom()
{
    const bool isThere = SceneManager::IsCurrentScene(SceneType::Multi_SingleMatchLobby) ||
                         SceneManager::IsCurrentScene(SceneType::Multi_TeamMatchLobby);
    const bool isChecking = !NetworkManager::WEB<WebPipeline>()->IsIdle() || NetworkManager::IsResponseWaiting();
    if (!isThere && !SceneManager::IsEnteringScene() && !isChecking)
        LoseMatch();
}

void MatchSearch::HandleMessage(const Telegram& telegram)
{
    if (telegram.message == TelegramMessage::UI::ReconnectResult) {
        const bool isGameServer = telegram.dataInt == static_cast<int32_t>(SERVER_GROUP::GAME_SERVER);
        if (isGameServer && !telegram.dataBool && m_phase >= SearchPhase::Connecting)
            LoseMatch();
    } else if (MatchingController::Matching()) {
        NetworkManager::ShowDisconnectPopup();
        MatchingController::InitializeView();
    }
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
        search->StopSearchAtServer();
        search->m_view->ShowMatching(false);
        search->m_view->SetActive(false);
    }
    s_search = nullptr;
}

void MatchingController::InitializeView()
{
    if (MatchSearch* search = CurrentSearch()) {
        search->m_view->Initialize();
        search->Advance(SearchEvent::End);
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
    return search && search->m_matching();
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
    if (MatchSearch* search = CurrentSearch())
        search->Advance(SearchEvent::End);
}

void MatchingController::ReachRoom()
{
    if (MatchSearch* search = CurrentSearch())
        search->Advance(SearchEvent::RoomReached);
}

bool MatchingController::HasRoom()
{
    const MatchSearch* search = CurrentSearch();
    return search && search->Phase() == SearchPhase::InRoom;
}

void MatchingController::AwaitNextSearch()
{
    if (MatchSearch* search = CurrentSearch())
        search->Advance(SearchEvent::NextSearchAwaited);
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
