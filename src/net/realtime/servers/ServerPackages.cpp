#include "net/realtime/servers/ServerPackages.h"

#include "app/messages/MessageDispatcher.h"
#include "app/messages/TelegramCenter.h"
#include "app/popups/UIPopup_TimeNotice.h"
#include "app/scenes/SceneManager.h"
#include "app/ui/UIManager.h"
#include "core/ids/net.h"
#include "core/ids/scenes.h"
#include "core/text/StringFormatter.h"
#include "data/model/match/TCPLatencyModel.h"
#include "engine/system/Clock.h"
#include "net/NetworkManager.h"
#include "net/realtime/CNetworkManager.h"
#include "net/realtime/responses.pb.h"
#include "net/web/WebResults.h"
#include "platform/RegionSelectorManager.h"

namespace Net {
using UiMessage = TelegramMessage::UI;

// Turns LOGIN_SERVER_MAINTENANCE into "LoginServerMaintenance". An unknown result gives its number.
static std::string ResultName(c2s::eRESULT_TYPE result)
{
    std::string name;
    bool startsWord = true;
    for (const char letter : c2s::eRESULT_TYPE_Name(result)) {
        if (letter != '_')
            name += startsWord ? letter : static_cast<char>(std::tolower(letter));
        startsWord = letter == '_';
    }
    return name.empty() ? std::to_string(result) : name;
}

static void ShowLoginFailure(const std::string& text, c2s::eRESULT_TYPE result)
{
    Log::Warning("Socket Response Error: {}{}", text, ResultName(result));
    if (UIManager::IsInstantiated())
        UIPopup_TimeNotice::Open(text + ResultName(result), 3);
}

void ServerPackageBase::Connect(const std::string& ip, int32_t port)
{
    if (m_service->is_connected())
        return;
    m_sessionID.reset();
    SetAddress(ip, port);
    ConnectLastServer();
}

void ServerPackageBase::ConnectLastServer()
{
    m_service->connect(m_cachedServerIP, m_cachedServerPort);
    ConnectProcess();
}

bool ServerPackageBase::Disconnect()
{
    m_sessionID.reset();
    return m_service->disconnect();
}

void ServerPackageBase::SetAddress(const std::string& ip, int32_t port)
{
    m_cachedServerIP = ip;
    m_cachedServerPort = port;
}

void ServerPackageBase::BeginSession(int64_t sessionId)
{
    m_service->Start_Keep_Alive(KeepAliveTime);
    m_sessionID = sessionId;
}

// --- The lobby server ---

void LobbyServerPackage::HandlePacket(const c2s::Response& response)
{
    if (response.type() == c2s::SERVER_USER_CONNECTION && response.has_sa_server_user_connection())
        OnConnection(response);
    else if (response.type() == c2s::LOGIN && response.has_sa_login())
        OnLobbyLogin(response);
    else if (response.type() == c2s::RECONNECT_LOBBY && response.has_sa_reconnect_lobby())
        OnReconnectLobby(response);
    else if (response.type() == c2s::LOGIN_DUPLICATION_CLIENT_DISCONNECT)
        OnLoginDuplication();
}

void LobbyServerPackage::OnConnected()
{
    RegionSelectorManager::Instance()->ChangeServerSuccess();
    LimitLogin();
    if (IsExistSession())
        m_service->Start_Keep_Alive(KeepAliveTime);
}

void LobbyServerPackage::LimitLogin()
{
    constexpr double patience = 10; // seconds
    const auto end = [this] {
        // The login's answer may wait behind a change of screen.
        if (!m_service->IsEnabled())
            return LimitLogin();
        Log::Warning("The lobby server has not answered the login");
        m_networkManager.disconnect(SERVER_GROUP::LOBBY_SERVER);
    };
    m_loginLimit.Stop();
    m_loginLimit = m_service->After(patience, end);
}

void LobbyServerPackage::OnDisconnected()
{
    m_loginLimit.Stop();
    MessageDispatcher::DispatchMessageToCenter(0, UiMessage::LobbyServerDisconnected);
}

void LobbyServerPackage::OnConnection(const c2s::Response& response)
{
    const c2s::eRESULT_TYPE result = response.sa_server_user_connection().result_type();
    if (result == c2s::SERVER_USER_CONNECTION_MAX)
        m_networkManager.disconnect(SERVER_GROUP::LOBBY_SERVER);
    else if (result == c2s::SUCCESS && IsExistSession())
        m_networkManager.SendReconnectLobbyServer(CNetworkManager::OwnAccountID(), SessionID());
    else
        m_networkManager.RequestLogin();
}

void LobbyServerPackage::OnLobbyLogin(const c2s::Response& response)
{
    m_loginLimit.Stop();
    switch (const c2s::eRESULT_TYPE result = response.sa_login().result_type()) {
    case c2s::SUCCESS:
        BeginSession(response.sa_login().session_id());
        return MessageDispatcher::DispatchMessageToScene(0, UiMessage::LobbyServerLoginSuccess);
    case c2s::WEB_CONNECT_REGION_INVALID_CERT_KEY:
        m_networkManager.DisconnectLobbyServer();
        if (UIManager::IsInstantiated())
            UIManager::Instance->ShowSystemMsg(
                FormatTag("BuildSystem.Sdk.ContinuePopup16.Name"), FormatTag("BuildSystem.Maintenance.Text9.Name"),
                SystemMsgType::Type_OKONLY, SceneManager::RestartGame, SceneManager::RestartGame);
        return;
    case c2s::LOGIN_SERVER_MAINTENANCE:
        SceneManager::KickUser(true, true);
        return MessageDispatcher::DispatchMessageToScene(0, UiMessage::LobbyServerMaintenance);
    default: return ShowLoginFailure("Login Failed : ", result);
    }
}

// When the session is refused, the CommunityManager logs in anew.
void LobbyServerPackage::OnReconnectLobby(const c2s::Response& response)
{
    if (response.sa_reconnect_lobby().result_type() == c2s::SUCCESS)
        m_loginLimit.Stop();
}

void LobbyServerPackage::OnLoginDuplication()
{
    m_networkManager.DisconnectGameServer();
    m_networkManager.DisconnectLobbyServer();
    WebResults::ProcessLoginDuplication();
}

// --- The game server ---

static void ReportLatency(const std::string& accountId, int32_t milliseconds, int64_t badLatencyTime)
{
    Telegram telegram(0, 0, UiMessage::UIUpdate_Latency, milliseconds);
    telegram.dataString = accountId;
    telegram.dataLong2 = badLatencyTime;
    MessageDispatcher::DispatchMessageToScene(telegram);
}

static void OnKeepAliveCallback(const c2s::Response::SA_KeepAlive& echo, double arrival)
{
    constexpr int64_t ticksPerMillisecond = 10'000;
    constexpr double ticksPerSecond = 1000.0 * ticksPerMillisecond;
    const int64_t arrivedAt = Clock::LocalTicks() - std::llround((Clock::RealTime() - arrival) * ticksPerSecond);
    const int64_t ticks = arrivedAt - std::clamp<int64_t>(echo.send_time(), 0, arrivedAt);
    const auto latency = static_cast<int32_t>(std::min<int64_t>(ticks / ticksPerMillisecond, INT32_MAX));
    TCPLatencyModel::AddLatency(latency);
    ReportLatency(CNetworkManager::OwnAccountID(), latency, /*badLatencyTime=*/0);
}

static void OnPingCallback(const c2s::Response::SN_Ping_Latency& notice)
{
    Telegram telegram(0, 0, UiMessage::UIUpdate_BadLatency, notice.account_id());
    telegram.dataLong = notice.latency();
    telegram.dataLong2 = notice.badlatency_duration_time();
    MessageDispatcher::DispatchMessageToCenter(telegram);
    if (notice.account_id() != CNetworkManager::OwnAccountID())
        ReportLatency(notice.account_id(), notice.latency(), notice.badlatency_duration_time());
}

static void TellSceneAndCenter(UiMessage message)
{
    MessageDispatcher::DispatchMessageToScene(0, message);
    MessageDispatcher::DispatchMessageToCenter(0, message);
}

void GameServerPackage::ConnectProcess()
{
    CNetworkManager::ShowIndicator(true, IndicatorCall::GameServerConnect);
}

bool GameServerPackage::Disconnect()
{
    MessageDispatcher::DispatchMessageToCenter(0, UiMessage::GameServerReconnectStop);

    // An address that answers nothing keeps an attempt open for seconds, and nobody waits for it any more.
    CNetworkManager::ShowIndicator(false, IndicatorCall::GameServerConnect);
    return ServerPackageBase::Disconnect();
}

void GameServerPackage::HandlePacket(const c2s::Response& response)
{
    const c2s::MessageType type = response.type();
    if (type == c2s::KEEP_ALIVE && response.has_sa_keep_alive())
        OnKeepAliveCallback(response.sa_keep_alive(), m_service->MessageArrival());
    else if (type == c2s::PING_LATENCY && response.has_sn_ping_latency())
        OnPingCallback(response.sn_ping_latency());
    else if (type == c2s::USER_DISCONNECT_NOTIFY && response.has_user_disconnect_notify())
        MessageDispatcher::DispatchMessageToScene(0, UiMessage::UIUpdate_UserDisconnnect,
                                                  response.user_disconnect_notify().account_id());
    else if (type == c2s::CLIENT_CONNECT_INFO && response.has_sa_client_connect_info())
        OnGameserverLogin(response);
    else if (type == c2s::RECONNECT_PVP_FRIEND && response.has_sa_reconnect_pvp_friend())
        OnReconnectCallback(response);
}

void GameServerPackage::OnConnected()
{
    CNetworkManager::ShowIndicator(false, IndicatorCall::GameServerConnect);
    if (IsExistSession()) {
        m_networkManager.RequestReconnect(SessionID());
        m_service->Start_Keep_Alive(KeepAliveTime);
    } else {
        m_networkManager.RequestClientInfo();
    }
    TellSceneAndCenter(UiMessage::GameServerConnected);
}

void GameServerPackage::OnDisconnected()
{
    TellSceneAndCenter(UiMessage::GameServerDisconnected);
}

void GameServerPackage::OnFail()
{
    CNetworkManager::ShowIndicator(false, IndicatorCall::GameServerConnect);
    MessageDispatcher::DispatchMessageToScene(0, UiMessage::GameServerConnectFail);
}

void GameServerPackage::OnGameserverLogin(const c2s::Response& response)
{
    const auto& reply = response.sa_client_connect_info();
    if (reply.result_type() == c2s::NOTHING_BATTLE_RESULT) {
        m_networkManager.DisconnectGameServer();
        return MessageDispatcher::DispatchMessageToScene(0, UiMessage::UIUpdate_ChampionshipMatchingFailed);
    }
    if (reply.result_type() == c2s::SUCCESS)
        BeginSession(reply.session_id());
    else
        ShowLoginFailure("Gameserver Login Failed : ", reply.result_type());
    MessageDispatcher::DispatchMessageToCenter(0, UiMessage::GameServerLoginResult,
                                               static_cast<int32_t>(ReconnectState::ConnectSuccess));
}

void GameServerPackage::OnReconnectCallback(const c2s::Response& response)
{
    const auto state = static_cast<ReconnectState>(response.sa_reconnect_pvp_friend().state());
    MessageDispatcher::DispatchMessageToCenter(0, UiMessage::GameServerLoginResult, static_cast<int32_t>(state));
    if (state == ReconnectState::UserStateNone || state == ReconnectState::UserStatePlayEnd)
        m_sessionID.reset();
}

ServerReconnector::ServerReconnector()
{
    for (const UiMessage message :
         {UiMessage::GameServerDisconnected, UiMessage::GameServerLoginResult, UiMessage::GameServerReconnectStop})
        TelegramCenter::Instance()->AddObserver(this, message);
}

void ServerReconnector::HandleMessage(const Telegram& telegram)
{
    if (telegram.message == UiMessage::GameServerLoginResult) {
        Finish(static_cast<ReconnectState>(telegram.dataInt));
    } else if (telegram.message == UiMessage::GameServerReconnectStop) {
        m_isAlive = false;
    } else if (Enable) {
        m_isAlive = true;
        m_elapsedTime = 0;
    }
}

void ServerReconnector::Update()
{
    if (!m_isAlive || !Enable)
        return;
    m_elapsedTime += Clock::FixedDelta();
    if (m_elapsedTime >= TimeOutSeconds)
        Finish(ReconnectState::TimeOut);
}

void ServerReconnector::Finish(ReconnectState state)
{
    m_isAlive = false;
    Telegram telegram(0, 0, UiMessage::ServerReconnectResult, static_cast<int32_t>(state));
    telegram.dataString = NameOf(state);
    MessageDispatcher::DispatchMessageToScene(telegram);
}
} // namespace Net
