#pragma once
#include "core/ids/net.h"
#include "net/realtime/transport/CVoriRidEngineService.h"

namespace RegionSelector {
// A small connection to one region's lobby server, which times pings. Until Disconnect it reconnects by itself.
class RegionSelectVoriRid {
public:
    // Takes over the service's callbacks.
    RegionSelectVoriRid(Ref<VoriRidEngine::CVoriRidEngineService> service, std::string ip, int32_t port);
    ~RegionSelectVoriRid();
    RegionSelectVoriRid(const RegionSelectVoriRid&) = delete;
    RegionSelectVoriRid& operator=(const RegionSelectVoriRid&) = delete;

    // Does nothing while a connection stands or an attempt is under way.
    void Connect();
    void Disconnect();

    bool Connected() const { return m_currentState == ConnectingState::Connected; }

    void SendPing();

    bool IsSendPing() const { return m_sendTime.has_value(); }

    // Returns the seconds that the last ping took, once.
    std::optional<double> TakeSample() { return std::exchange(m_sample, std::nullopt); }

private:
    void OnStatus(NETWORK_EVENT status);
    void OnReceive(const c2s::Response& response);

    Ref<VoriRidEngine::CVoriRidEngineService> m_service;
    const std::string m_ip;
    const int32_t m_port;
    ConnectingState m_currentState = ConnectingState::Disconnected;
    bool m_isAlive = false;
    std::optional<double> m_sendTime; // by `Clock::RealTime`
    std::optional<double> m_sample;
};
} // namespace RegionSelector
