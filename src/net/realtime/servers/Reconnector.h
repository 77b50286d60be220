#pragma once
#include "net/realtime/servers/HandlerContainers.h"

namespace Net {
// Connects again after a lost or failed connection, in rounds whose waits grow: 0.1, 0.3, 0.6 seconds, and up to 10.
class Reconnector : public IBasePacketHandler, public IStateHandler {
public:
    Reconnector(SERVER_GROUP group, std::function<void()> connect, int32_t maxRound)
        : m_serverGroup(group), m_connect(std::move(connect)), MaxReconnectRound(maxRound)
    {}

    void HandlePacket(const c2s::Response& response) override;

    void OnConnected() override { End(true); }

    void OnDisconnected() override { m_needToStart = true; }

    void OnFail() override;

    void Update();

    // Starts a round after all messages of the step, so that a kick among them can prevent it.
    void LateUpdate();

    bool IsRunning() const { return m_reconnectRound > 0; }

    // The next attempt goes to another address, and needn't wait as long as after many failures.
    void ForgetFailures();

    bool Enable = false;

private:
    static constexpr float DefaultDelayTime = 0.1f; // seconds
    static constexpr float MaxDelayTime = 10;       // seconds

    void StartRound();
    void Stop();
    void End(bool success);

    const SERVER_GROUP m_serverGroup;
    const std::function<void()> m_connect;
    const int32_t MaxReconnectRound;

    int32_t m_reconnectRound = 0;
    float m_currentRetryDelayTime = 0; // seconds
    float m_elapsedTime = 0;           // seconds
    bool m_isWaitingRoundTime = false;
    bool m_isKicked = false;
    bool m_needToStart = false;
};
} // namespace Net
