#include "net/NetworkManager.h"

#include "app/scenes/SceneManager.h"
#include "app/ui/UIManager.h"
#include "core/ids/scenes.h"
#include "core/scene/ToolsProgram.h"
#include "core/text/StringFormatter.h"
#include "engine/base/Reset.h"
#include "net/RetryQuestion.h"
#include "net/realtime/CNetworkManager.h"
#include "platform/RegionSelectorManager.h"

namespace {
struct QueuedRetry {
    std::function<void()> action;
    const void* owner;
};
} // namespace

static SecureKey s_dataTableKey;
static SecureKey s_localizingTableKey;
static std::vector<QueuedRetry> s_retrySendList;

static const bool s_resetsHub = OnReset([] {
    s_dataTableKey = {};
    s_localizingTableKey = {};
    s_retrySendList.clear();
    NetworkManager::szCertKey.clear();
    NetworkManager::SockServerIP.clear();
    NetworkManager::nServerPort = NetworkManager::DefaultServerPort;
    NetworkManager::matchResourceReturn = false;
    NetworkManager::IsReceivedUserKick = false;
    NetworkManager::IsReceivedUserKickReservation = false;
    NetworkManager::IsAllUserKicked = false;
    NetworkManager::IsDisconnectState = false;
});

CNetworkManager* NetworkManager::TCP_UDP()
{
    return CNetworkManager::Instance();
}

const SecureKey& NetworkManager::DataTable()
{
    return s_dataTableKey;
}

const SecureKey& NetworkManager::LocalizingTable()
{
    return s_localizingTableKey;
}

void NetworkManager::SetDataTable(SecureKey key)
{
    s_dataTableKey = std::move(key);
}

void NetworkManager::SetLocalizingTable(SecureKey key)
{
    s_localizingTableKey = std::move(key);
}

bool NetworkManager::IsConnect()
{
    return CNetworkManager::IsInstantiated() && TCP_UDP()->is_connected(SERVER_GROUP::LOBBY_SERVER);
}

bool NetworkManager::IsConnectGameServer()
{
    return CNetworkManager::IsInstantiated() && TCP_UDP()->is_connected(SERVER_GROUP::GAME_SERVER);
}

void NetworkManager::ConnectLobbyServer()
{
    // While a chosen region doesn't answer, this goes back to the one before.
    if (!IsConnect())
        RegionSelectorManager::Instance()->CancelChange();
    TCP_UDP()->connect(SockServerIP, nServerPort, SERVER_GROUP::LOBBY_SERVER);
}

void NetworkManager::DisconnectLobbyServer()
{
    TCP_UDP()->disconnect(SERVER_GROUP::LOBBY_SERVER);
}

void NetworkManager::ConnectGameServer(const std::string& ip, int32_t port, bool enableReconnect)
{
    TCP_UDP()->ConnectGameServer(ip, port);
    TCP_UDP()->SetReconnectEnable(SERVER_GROUP::GAME_SERVER, enableReconnect);
}

void NetworkManager::DisconnectGameserver()
{
    TCP_UDP()->DisconnectGameServer();
}

void NetworkManager::ConnectGameServer_UDP(const std::string& ip, int32_t port)
{
    TCP_UDP()->ConnectGameServer_UDP(ip, port);
}

void NetworkManager::AddRetry(std::function<void()> retry, const void* owner)
{
    s_retrySendList.push_back({std::move(retry), owner});
}

void NetworkManager::RemoveRetry(const void* owner)
{
    const auto found = std::ranges::find(s_retrySendList, owner, &QueuedRetry::owner);
    if (found != s_retrySendList.end())
        s_retrySendList.erase(found);
}

void NetworkManager::SendRetryListAll()
{
    const std::vector<QueuedRetry> retries = std::exchange(s_retrySendList, {});
    for (const QueuedRetry& retry : retries | std::views::reverse)
        if (retry.action)
            retry.action();
}

void NetworkManager::ClearRetryList()
{
    s_retrySendList.clear();
}

bool NetworkManager::IsResponseWaiting()
{
    return !s_retrySendList.empty();
}

void NetworkManager::SetUserKickReservation(bool allUsers)
{
    IsReceivedUserKickReservation = true;
    IsAllUserKicked = allUsers;
}

static std::string_view TakeDisconnectTag()
{
    if (std::exchange(NetworkManager::matchResourceReturn, false))
        return "System.Corvane.Referee.Result.Reset.Desc.01.Name";
    if (SceneManager::IsInGameSceneCurrent())
        return "System.Corvane.Matching.PopUp.Disconneted.Desc.Name";
    return "System.Corvane.Matching.PopUp.Disconneted.Desc.02.Name";
}

void NetworkManager::ShowDisconnectPopup()
{
    if (!Ombrine::Tools::IsEnterLobbyScene || IsDisconnectState)
        return;
    IsDisconnectState = true;

    // The popup only leads to a restart. A connection to the lobby server that came back behind it would go on with a
    // search, and bring an offer that the player can't see. An attempt to reach the game server again would cover the
    // popup with the busy indicator, and lasts for seconds where nothing answers.
    TCP_UDP()->DisconnectLobbyServer();
    TCP_UDP()->DisconnectGameServer();

    // A kick closes the connections too, and its own message says why.
    if (IsReceivedUserKick)
        return;
    const std::string text = FormatTag(TakeDisconnectTag());
    if (!UIManager::Instance)
        return;
    const auto show = [text] {
        UIManager::Instance->ShowSystemMsg_CustomButton(
            FormatTag("System.Corvane.Matching.PopUp.Disconneted.Title.Name"), text,
            FormatTag("System.Corvane.Matching.PopUp.Disconneted.Button.Restart.Name"), "", SystemMsgType::Type_OKONLY,
            SceneManager::RestartGame, nullptr);
    };
    RetryQuestion::Ask({.show = show, .retry = {}});
}

// --- Nothing calls these yet ---

bool NetworkManager::IsSocketConnected(SERVER_GROUP group)
{
    return CNetworkManager::IsInstantiated() && TCP_UDP()->is_socketConnected(group);
}

bool NetworkManager::IsConnectUDP()
{
    return CNetworkManager::IsInstantiated() && TCP_UDP()->is_connectedUDP(SERVER_GROUP::LOBBY_SERVER);
}
