#include "net/realtime/CNetworkManager.h"

#include "app/messages/MessageDispatcher.h"
#include "app/scenes/SceneManager.h"
#include "app/ui/UIManager.h"
#include "core/ids/scenes.h"
#include "engine/system/Application.h"
#include "engine/system/Clock.h"
#include "net/Controller_NetworkError.h"
#include "net/NetworkManager.h"
#include "net/realtime/requests.pb.h"
#include "net/realtime/responses.pb.h"
#include "net/realtime/servers/Reconnector.h"
#include "net/realtime/servers/ServerPackages.h"
#include "net/realtime/servers/UserStatemachine.h"

REGISTER(CNetworkManager);

// All that belongs to the connection to one server.
struct CNetworkManager::Server {
    Ref<VoriRidEngine::CVoriRidEngineService> service;
    std::unique_ptr<Net::ServerPackageBase> package;
    std::optional<Net::Reconnector> reconnector;
    Net::PacketHandlerContainer packetHandlers;
    Net::StateHandlerContainer stateHandlers;

    // The handler of the present screen. It is gone when its life has expired.
    Net::IBasePacketHandler* contentHandler = nullptr;
    std::weak_ptr<void> contentHandlerLife;

    // The keep-alive whose echo has to prove that the connection survived a pause.
    std::optional<int32_t> awaitedEcho;
    float echoWaitTime = 0; // seconds
};

static constexpr SERVER_GROUP UsingServerGroups[] = {SERVER_GROUP::LOBBY_SERVER, SERVER_GROUP::GAME_SERVER};

// The requests whose reply is awaited.
static bool IsResponseInstantMessage(c2s::MessageType type)
{
    return type == c2s::ROOM_ID_RANDOM || type == c2s::ENTER_ROOM_REQUEST || type == c2s::CLIENT_CONNECT_INFO;
}

CNetworkManager::CNetworkManager() = default;
CNetworkManager::~CNetworkManager() = default;

void CNetworkManager::OnCreated()
{
    m_userState = std::make_unique<TCPPackage::UserState::UserStatemachine>(
        std::bind_front(&CNetworkManager::SendRequestMissingPacket, this));
    m_lobby =
        MakeServer<Net::LobbyServerPackage>(SERVER_GROUP::LOBBY_SERVER, KeepAliveTimeLobbyserver,
                                            LobbyServerMaxReconnectRound, &CNetworkManager::on_message_lobbyserver);
    m_game = MakeServer<Net::GameServerPackage>(SERVER_GROUP::GAME_SERVER, KeepAliveTimeGamesever,
                                                GameServerMaxReconnectRound, &CNetworkManager::on_message_gameserver);
    m_lobby->reconnector->Enable = true;
    Application::paused.Add(this, [this](bool isPaused) { OnApplicationPause(isPaused); });
}

void CNetworkManager::OnDestroyed()
{
    for (const SERVER_GROUP group : UsingServerGroups)
        if (const auto service = ServerOf(group).service) {
            service->SetEnabled(false);
            service->disconnect();
        }
}

template <class Package>
std::unique_ptr<CNetworkManager::Server> CNetworkManager::MakeServer(
    SERVER_GROUP group, float keepAliveTime, int32_t maxReconnectRound,
    void (CNetworkManager::*onMessage)(const c2s::Response&))
{
    auto server = std::make_unique<Server>();
    server->service = object->Add<VoriRidEngine::CVoriRidEngineService>();
    server->service->ServerGroup = group;
    server->service->appcallback_on_status_changed = std::bind_front(&CNetworkManager::on_status_changed, this);
    server->service->appcallback_on_message = std::bind_front(onMessage, this);
    server->package = std::make_unique<Package>(*this, server->service, keepAliveTime);
    server->reconnector.emplace(group, [this, group] { ConnectLastTarget(group); }, maxReconnectRound);
    server->packetHandlers.AddCallback(server->package.get());
    server->packetHandlers.AddCallback(&*server->reconnector);
    server->packetHandlers.AddCallback(m_userState.get());
    server->stateHandlers.AddCallback(server->package.get());
    server->stateHandlers.AddCallback(&*server->reconnector);
    return server;
}

CNetworkManager::Server& CNetworkManager::ServerOf(SERVER_GROUP group) const
{
    if (group != SERVER_GROUP::LOBBY_SERVER && group != SERVER_GROUP::GAME_SERVER)
        throw std::invalid_argument("The client has no connection to this server group.");
    return group == SERVER_GROUP::LOBBY_SERVER ? *m_lobby : *m_game;
}

Net::GameServerPackage& CNetworkManager::GamePackage() const
{
    return static_cast<Net::GameServerPackage&>(*m_game->package);
}

void CNetworkManager::HoldMessages(bool hold)
{
    m_holdsMessages = hold;
    for (const SERVER_GROUP group : UsingServerGroups)
        ServerOf(group).service->SetEnabled(!hold);
}

void CNetworkManager::OnFixedStep()
{
    CheckServerResponseWait();
    GamePackage().Update();
    m_userState->Update();
    if (!m_holdsMessages)
        m_lobbySilence += Clock::FixedDelta();
    for (const SERVER_GROUP group : UsingServerGroups) {
        ServerOf(group).reconnector->Update();
        UpdateSocketDead(group);
        ServerOf(group).reconnector->LateUpdate();
    }
}

void CNetworkManager::ShowIndicator(bool show, IndicatorCall caller)
{
    if (UIManager::IsInstantiated())
        UIManager::Instance->ShowIndicator(show, caller);
}

// --- Connections ---

void CNetworkManager::connect(const std::string& ip, int32_t port, SERVER_GROUP group)
{
    ServerOf(group).package->Connect(ip, port);
}

void CNetworkManager::ConnectGameServer(const std::string& ip, int32_t port)
{
    m_isConnectingGameServer = true;
    connect(ip, port, SERVER_GROUP::GAME_SERVER);
}

void CNetworkManager::ConnectLastTarget(SERVER_GROUP group)
{
    ServerOf(group).package->ConnectLastServer();
}

void CNetworkManager::ForceReconnectLobbyServer(const std::string& ip, int32_t port)
{
    m_lobby->package->SetAddress(ip, port);
    m_lobby->reconnector->ForgetFailures();
}

bool CNetworkManager::disconnect(SERVER_GROUP group)
{
    return ServerOf(group).package->Disconnect();
}

void CNetworkManager::DisconnectGameServer()
{
    m_isConnectingGameServer = false;
    SetReconnectEnable(SERVER_GROUP::GAME_SERVER, false);
    disconnect(SERVER_GROUP::GAME_SERVER);

    // A reply of the game server can't come any more.
    if (m_lastSendRequest)
        EndResponseWait();
}

void CNetworkManager::DisconnectLobbyServer()
{
    SetReconnectEnable(SERVER_GROUP::LOBBY_SERVER, false);
    disconnect(SERVER_GROUP::LOBBY_SERVER);
}

void CNetworkManager::SetReconnectEnable(SERVER_GROUP group, bool enable)
{
    ServerOf(group).reconnector->Enable = enable;
    if (group == SERVER_GROUP::GAME_SERVER)
        GamePackage().SetServerReconnecterEnable(enable);
}

void CNetworkManager::udp_connect(const std::string&, int32_t, SERVER_GROUP)
{
    throw std::logic_error("UDP is not acceptable");
}

bool CNetworkManager::is_connected(SERVER_GROUP group) const
{
    return ServerOf(group).service->is_connected();
}

void CNetworkManager::on_status_changed(NETWORK_EVENT status, SERVER_GROUP group)
{
    // An echo that the last connection owed says nothing about the next one.
    StopSocketDeadCheck(group);
    Net::StateHandlerContainer& handlers = ServerOf(group).stateHandlers;
    if (status == NETWORK_EVENT::fail)
        handlers.Dispatch(&Net::IStateHandler::OnFail);
    else if (status == NETWORK_EVENT::connected)
        handlers.Dispatch(&Net::IStateHandler::OnConnected);
    else if (status == NETWORK_EVENT::disconnected)
        handlers.Dispatch(&Net::IStateHandler::OnDisconnected);
}

// --- Packet handlers ---

void CNetworkManager::AddPacketHandler(Net::IBasePacketHandler* handler, SERVER_GROUP group)
{
    ServerOf(group).packetHandlers.AddCallback(handler);
}

void CNetworkManager::RemovePacketHandler(const Net::IBasePacketHandler* handler, SERVER_GROUP group)
{
    ServerOf(group).packetHandlers.RemoveCallback(handler);
}

void CNetworkManager::SetContentsPacketHandler(Net::IBasePacketHandler* handler, SERVER_GROUP group)
{
    RemovePacketHandler(GetPacketHandler(group), group);
    AddPacketHandler(handler, group);
    ServerOf(group).contentHandler = handler;
    ServerOf(group).contentHandlerLife = handler ? handler->Life() : std::weak_ptr<void>();
}

Net::IBasePacketHandler* CNetworkManager::GetPacketHandler(SERVER_GROUP group) const
{
    const Server& server = ServerOf(group);
    return server.contentHandlerLife.expired() ? nullptr : server.contentHandler;
}

void CNetworkManager::on_message_gameserver(const c2s::Response& response)
{
    ReceiveKeepAlive(SERVER_GROUP::GAME_SERVER, response);

    // A reply that comes after its time-out is dropped: the player's retry asks for it again.
    if (!m_isResponseWait && IsResponseInstantMessage(response.type()))
        return;
    ReceiveResponseWaitCheck(response);
    m_game->packetHandlers.Dispatch(&Net::IBasePacketHandler::HandlePacket, response);
}

void CNetworkManager::on_message_lobbyserver(const c2s::Response& response)
{
    m_lobbySilence = 0;
    ReceiveKeepAlive(SERVER_GROUP::LOBBY_SERVER, response);
    m_lobby->packetHandlers.Dispatch(&Net::IBasePacketHandler::HandlePacket, response);
    ReceiveResponseWaitCheck(response);
}

// --- Sending, and awaiting a reply ---

void CNetworkManager::send(const c2s::Request& request, bool isUdp, SERVER_GROUP group)
{
    if (isUdp || (group == SERVER_GROUP::GAME_SERVER && m_isResponseWait))
        return;
    if (!is_connected(group)) {
        Telegram telegram(0, 0, TelegramMessage::Scene::TCPSendFailed, static_cast<int32_t>(group));
        telegram.dataInt2 = request.type();
        return MessageDispatcher::DispatchMessageToScene(telegram);
    }
    SendResponseWaitCheck(request);
    ServerOf(group).service->send(request);
}

void CNetworkManager::PrepareLogin(SERVER_GROUP group)
{
    // Nobody could read a keep-alive that crossed the server's new key. The login's success starts them again.
    ServerOf(group).service->End_Keep_Alive();

    // A login that was lost together with its connection would hold this one back.
    if (m_lastSendRequest && m_lastSendRequest->type() == c2s::CLIENT_CONNECT_INFO &&
        group == SERVER_GROUP::GAME_SERVER)
        ReleaseLastSendPacket();
}

void CNetworkManager::SendResponseWaitCheck(const c2s::Request& request)
{
    if (m_isResponseWait || !IsResponseInstantMessage(request.type()))
        return;
    ShowIndicator(true, IndicatorCall::TCP);
    if (&request != m_lastSendRequest.get())
        m_lastSendRequest = std::make_unique<c2s::Request>(request);
    m_isResponseWait = true;
    m_waitTime = 0;
}

void CNetworkManager::ReceiveResponseWaitCheck(const c2s::Response& response)
{
    if (!m_lastSendRequest)
        return;
    const bool isRefusal = response.type() == c2s::USER_STATE_ERROR;
    if ((isRefusal ? response.sn_user_state_error().packettype() : response.type()) != m_lastSendRequest->type())
        return;
    EndResponseWait();
}

// Also takes back what the wait has shown.
void CNetworkManager::EndResponseWait()
{
    NetworkManager::RemoveRetry(this);
    ShowIndicator(false, IndicatorCall::TCP);
    Controller_NetworkError::Close();
    ReleaseLastSendPacket();
}

void CNetworkManager::ReleaseLastSendPacket()
{
    m_isResponseWait = false;
    m_waitTime = 0;
    m_lastSendRequest.reset();
}

void CNetworkManager::CheckServerResponseWait()
{
    if (!m_isResponseWait || m_holdsMessages)
        return;
    m_waitTime += Clock::FixedDelta();
    if (m_waitTime > ResponseWaitTime)
        OfferRetry();
    else if (m_waitTime > ResponseLateTime && !Controller_NetworkError::IsOpenUI())
        Controller_NetworkError::OnErrorMultiPlayWaiting(c2s::MessageType_Name(m_lastSendRequest->type()));
}

void CNetworkManager::OfferRetry()
{
    m_isResponseWait = false;
    Controller_NetworkError::CloseForcely();
    ShowIndicator(false, IndicatorCall::TCP);
    ShowIndicator(false, IndicatorCall::CoopReconnect);
    const Ref<CNetworkManager> self = this;
    const auto retry = [self] {
        if (self)
            self->OnClickSendRetry();
    };
    const auto giveUp = [self] {
        NetworkManager::ClearRetryList();
        if (self)
            self->ReleaseLastSendPacket();
    };
    NetworkManager::AddRetry(retry, this);
    Controller_NetworkError::OnErrorMultiPlayResponseFail(Controller_NetworkError::DetailReason::NoResponse,
                                                          c2s::MessageType_Name(m_lastSendRequest->type()),
                                                          NetworkManager::SendRetryListAll, giveUp);
}

void CNetworkManager::OnClickSendRetry()
{
    Controller_NetworkError::Close();
    if (m_lastSendRequest)
        send(*m_lastSendRequest, false, SERVER_GROUP::GAME_SERVER);
}

void CNetworkManager::OnClickGameRestart()
{
    ReleaseLastSendPacket();
    SceneManager::RestartGame();
}

// --- Errors ---

bool CNetworkManager::CheckNetworkErrorLobby()
{
    using Error = Controller_NetworkError;
    if (is_connected(SERVER_GROUP::LOBBY_SERVER))
        return false;
    Error::ShowNetworkErrorMessage(Error::NetworkErrorState::LobbyServerNotConnected,
                                   {Error::ServerType::Socket, Error::DetailReason::Disconnect});
    return true;
}

void CNetworkManager::ShowNetworkError()
{
    Controller_NetworkError::OnErrorDeviceNetworkError_Socket("", [] { Instance()->OnClickGameRestart(); });
}

// --- The check after a pause ---

void CNetworkManager::OnApplicationPause(bool isPaused)
{
    if (isPaused) {
        m_pausedStartTime = Clock::LocalTicks();
        return;
    }
    if (m_pausedStartTime)
        m_elapsedBackgroundTime = Clock::LocalTicks() - *m_pausedStartTime;
    for (const SERVER_GROUP group : UsingServerGroups)
        StartSocketDeadCheck(group);
}

void CNetworkManager::StartSocketDeadCheck(SERVER_GROUP group)
{
    Server& server = ServerOf(group);
    if (!is_connected(group) || server.reconnector->IsRunning())
        return;
    server.awaitedEcho = server.service->SendKeepAlive();
    server.echoWaitTime = 0;
}

void CNetworkManager::StopSocketDeadCheck(SERVER_GROUP group)
{
    ServerOf(group).awaitedEcho.reset();
}

void CNetworkManager::ReceiveKeepAlive(SERVER_GROUP group, const c2s::Response& response)
{
    if (response.type() == c2s::KEEP_ALIVE && ServerOf(group).awaitedEcho == response.sequence())
        StopSocketDeadCheck(group);
}

void CNetworkManager::UpdateSocketDead(SERVER_GROUP group)
{
    Server& server = ServerOf(group);
    if (!server.awaitedEcho || m_holdsMessages)
        return;
    server.echoWaitTime += Clock::FixedDelta();
    if (server.echoWaitTime <= SocketDeadTime)
        return;
    StopSocketDeadCheck(group);
    disconnect(group);
}

// --- Nothing calls these yet ---

bool CNetworkManager::is_socketConnected(SERVER_GROUP group) const
{
    return ServerOf(group).service->Is_SocketConnected();
}

std::string CNetworkManager::tcp_localEndPoint(SERVER_GROUP group) const
{
    return ServerOf(group).service->tcp_localEndPoint();
}

std::string CNetworkManager::tcp_remoteEndPoint(SERVER_GROUP group) const
{
    return ServerOf(group).service->tcp_remoteEndPoint();
}

std::function<void(const c2s::Request&)> CNetworkManager::DirectSender(SERVER_GROUP group) const
{
    return ServerOf(group).service->DirectSender();
}

void CNetworkManager::ShowConnectFailGameServer()
{
    if (!m_isConnectingGameServer)
        return;
    ReleaseLastSendPacket();
    for (const IndicatorCall caller :
         {IndicatorCall::TCP, IndicatorCall::GameServerConnect, IndicatorCall::CoopReconnect})
        ShowIndicator(false, caller);
    NetworkManager::ClearRetryList();
    Controller_NetworkError::Close();
    ShowNetworkError();
}
