#include "net/realtime/RegionSelectVoriRid.h"

#include "core/ids/net.h"
#include "engine/system/Clock.h"
#include "net/realtime/requests.pb.h"
#include "net/realtime/responses.pb.h"

namespace RegionSelector {
RegionSelectVoriRid::RegionSelectVoriRid(Ref<VoriRidEngine::CVoriRidEngineService> service, std::string ip,
                                         int32_t port)
    : m_service(service), m_ip(std::move(ip)), m_port(port)
{
    service->appcallback_on_status_changed = [this](NETWORK_EVENT status, SERVER_GROUP) { OnStatus(status); };
    service->appcallback_on_message = [this](const c2s::Response& response) { OnReceive(response); };
}

RegionSelectVoriRid::~RegionSelectVoriRid()
{
    if (!m_service)
        return;
    m_service->appcallback_on_status_changed = nullptr;
    m_service->appcallback_on_message = nullptr;
}

void RegionSelectVoriRid::Connect()
{
    m_isAlive = true;
    if (m_currentState != ConnectingState::Disconnected)
        return;
    m_sendTime.reset();
    m_sample.reset();
    m_currentState = ConnectingState::Connecting;
    m_service->connect(m_ip, m_port);
}

void RegionSelectVoriRid::Disconnect()
{
    m_isAlive = false;
    if (m_service && m_service->disconnect())
        m_currentState = ConnectingState::Disconnecting;
}

void RegionSelectVoriRid::SendPing()
{
    c2s::Request ping;
    ping.set_type(c2s::CLIENT_PING);
    m_sendTime = Clock::RealTime();
    m_service->send(ping);
}

void RegionSelectVoriRid::OnStatus(NETWORK_EVENT status)
{
    if (status != NETWORK_EVENT::connected) {
        m_currentState = ConnectingState::Disconnected;
        if (m_isAlive)
            Connect();
        return;
    }
    m_currentState = ConnectingState::Connected;
    if (m_isAlive)
        SendPing();
    else
        Disconnect();
}

void RegionSelectVoriRid::OnReceive(const c2s::Response& response)
{
    if (response.type() != c2s::CLIENT_PING || !m_sendTime)
        return;
    m_sample = m_service->MessageArrival() - *m_sendTime;
    m_sendTime.reset();
}
} // namespace RegionSelector
