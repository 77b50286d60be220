#include "net/realtime/transport/CVoriRidEngineService.h"

#include "battle/combat/timers/Timer.h"
#include "core/ids/core.h"
#include "engine/system/Application.h"
#include "engine/system/Clock.h"
#include "net/realtime/requests.pb.h"
#include "net/realtime/responses.pb.h"
#include "net/realtime/transport/CUserToken.h"
#include "startup/ProgramSettings.h"

REGISTER(VoriRidEngine::CVoriRidEngineService);

namespace VoriRidEngine {
CVoriRidEngineService::CVoriRidEngineService() : event_manager(std::make_shared<CVoriRidEventManager>()) {}

CVoriRidEngineService::~CVoriRidEngineService()
{
    DropToken();
}

void CVoriRidEngineService::OnCreated()
{
    m_keepAliveTimer = std::make_unique<Timer>(/*useAlways=*/true);
    Application::quitting.Add(this, [this] { DropToken(); });
}

void CVoriRidEngineService::connect(const std::string& host, int32_t port)
{
    DropToken();

    // A keep-alive of the last connection could fall into the key exchange of this one, where no server can read it.
    End_Keep_Alive();
    if (!m_service)
        m_service = VoriRid::CNetworkService::Shared();
    m_token = std::make_shared<VoriRid::CUserToken>(*m_service, event_manager, ++m_connection,
                                                    ProgramSettings::Current().realtimeKey);
    m_token->connect(host, port);
}

bool CVoriRidEngineService::disconnect()
{
    // The new number mutes what the socket has yet to report, also that it has just connected.
    if (CloseSocket()) {
        event_manager->enqueue_network_event({NETWORK_EVENT::clientdisconnected, ++m_connection});
        return true;
    }

    // An attempt that nobody answers would otherwise last for seconds.
    if (m_token) {
        DropToken();
        event_manager->enqueue_network_event({NETWORK_EVENT::fail, ++m_connection});
    }
    return false;
}

bool CVoriRidEngineService::CloseSocket()
{
    if (!is_connected())
        return false;
    DropToken();
    return true;
}

void CVoriRidEngineService::DropToken()
{
    if (const auto token = std::exchange(m_token, nullptr))
        token->disconnect();
}

bool CVoriRidEngineService::is_connected() const
{
    return m_token && m_token->HasConnected();
}

void CVoriRidEngineService::AwaitSocketThread()
{
    if (const auto service = VoriRid::CNetworkService::Running())
        service->AwaitTurn();
}

void CVoriRidEngineService::send(const c2s::Request& request)
{
    if (m_token)
        m_token->send(request);
}

void CVoriRidEngineService::OnFixedStep()
{
    LocalUpdate();
    m_keepAliveTimer->Update();
}

void CVoriRidEngineService::LocalUpdate()
{
    const std::optional<NETWORK_EVENT> status = TakeStatus();
    if (status == NETWORK_EVENT::connected)
        ReportStatus(*status);
    while (const auto message = event_manager->dequeue_network_message()) {
        if (m_token && message->connection != m_connection)
            continue;
        m_messageArrival = message->arrivedAt;

        // A handler that fails costs its own message, but neither the later ones nor the status.
        try {
            if (appcallback_on_message)
                appcallback_on_message(*message->response);
        } catch (...) {
            LogException("a real-time packet handler");
        }
    }
    if (status && status != NETWORK_EVENT::connected)
        ReportStatus(*status);
}

// Folds the two reports of one close, the client's and the socket's, into one status.
std::optional<NETWORK_EVENT> CVoriRidEngineService::TakeStatus()
{
    const auto event = event_manager->dequeue_network_event();
    if (!event)
        return std::nullopt;
    if (event->status == NETWORK_EVENT::clientdisconnected)
        return NETWORK_EVENT::disconnected;
    if (event->connection != m_connection)
        return std::nullopt;

    // The attempt is over. Otherwise disconnect would report it once more.
    if (event->status == NETWORK_EVENT::fail)
        DropToken();
    if (event->status != NETWORK_EVENT::serverdisconnected)
        return event->status;
    return CloseSocket() ? std::optional(NETWORK_EVENT::disconnected) : std::nullopt;
}

void CVoriRidEngineService::ReportStatus(NETWORK_EVENT status)
{
    if (appcallback_on_status_changed)
        appcallback_on_status_changed(status, ServerGroup);
}

void CVoriRidEngineService::Start_Keep_Alive(float intervalSeconds)
{
    m_keepAliveTimer->SetTimer(intervalSeconds, [this] { Keep_alive_Send(); });
    m_keepAliveTimer->SetType(Timer::TimeType::Engine_UnscaledDeltaTime);
    m_keepAliveTimer->Start();
}

void CVoriRidEngineService::End_Keep_Alive()
{
    m_keepAliveTimer->Stop();
}

void CVoriRidEngineService::Keep_alive_Send()
{
    if (!is_connected())
        return;
    m_keepAliveTimer->Start();
    SendKeepAlive();
}

int32_t CVoriRidEngineService::SendKeepAlive()
{
    c2s::Request request;
    request.set_type(c2s::KEEP_ALIVE);
    request.set_sequence(static_cast<int32_t>(KeepAliveSequence++));
    request.mutable_cq_keep_alive()->set_send_time(Clock::LocalTicks());
    send(request);
    return request.sequence();
}

// --- Nothing calls these yet ---

bool CVoriRidEngineService::Is_SocketConnected() const
{
    return m_token && m_token->IsOpen();
}

std::string CVoriRidEngineService::tcp_localEndPoint() const
{
    return is_connected() ? m_token->localEndPoint : "";
}

std::string CVoriRidEngineService::tcp_remoteEndPoint() const
{
    return is_connected() ? m_token->remoteEndPoint : "";
}

std::function<void(const c2s::Request&)> CVoriRidEngineService::DirectSender() const
{
    return [service = m_service, connection = std::weak_ptr(m_token)](const c2s::Request& request) {
        if (const auto token = connection.lock())
            token->send(request);
    };
}
} // namespace VoriRidEngine
