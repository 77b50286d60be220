#pragma once
#include "engine/scene/Component.h"
#include "net/realtime/RealtimeFwd.h"

class Timer;

namespace VoriRid {
class CNetworkService;
class CUserToken;
} // namespace VoriRid

namespace VoriRidEngine {
class CVoriRidEventManager;

// One connection as the main thread sees it. Each fixed step delivers all messages that have arrived and at most one
// status: connected before the messages, fail or disconnected after them.
class CVoriRidEngineService : public Component {
public:
    // Runs before the connection manager, which runs before the fight.
    static constexpr int32_t StepOrder = -200;

    CVoriRidEngineService();
    ~CVoriRidEngineService() override;

    // Gives up an earlier connection or attempt without a report, and drops the messages that it has yet to deliver.
    void connect(const std::string& host, int32_t port);

    // Returns true, and later reports disconnected, when a connection was open. An attempt that is under way ends too,
    // and is reported as failed.
    bool disconnect();

    // Stays true after a close by the server, until the step that reports it.
    bool is_connected() const;

    // When the message that is being delivered reached this machine, by `Clock::RealTime`. Measure a latency up to this
    // moment: the present one also holds the wait for the next frame.
    double MessageArrival() const { return m_messageArrival; }

    // Waits until the socket thread has had its turn. Whoever runs frames faster than in real time calls it, so that
    // messages don't fall behind the game's time.
    static void AwaitSocketThread();

    // Without a connection the request is lost.
    void send(const c2s::Request& request);

    // Keep-alives stop by themselves when one falls due without a connection. In a fight, whose timers run too, they
    // come up to twice as often.
    void Start_Keep_Alive(float intervalSeconds);

    void End_Keep_Alive();

    // Returns the sequence number that the echo will carry.
    int32_t SendKeepAlive();

    void OnCreated() override;
    void OnFixedStep() override;

    void OnDestroyed() override { DropToken(); }

    // Nothing calls these yet.

    bool Is_SocketConnected() const;

    // As "address:port", or empty without a connection.
    std::string tcp_localEndPoint() const;

    std::string tcp_remoteEndPoint() const;

    // Like `send`, for any thread. It stays with the present connection, and keeps the socket thread alive.
    std::function<void(const c2s::Request&)> DirectSender() const;

    SERVER_GROUP ServerGroup{};
    std::function<void(NETWORK_EVENT, SERVER_GROUP)> appcallback_on_status_changed;
    std::function<void(const c2s::Response&)> appcallback_on_message;

    FIELDS_OF(CVoriRidEngineService, Component)

private:
    void LocalUpdate();
    std::optional<NETWORK_EVENT> TakeStatus();
    void ReportStatus(NETWORK_EVENT status);
    void Keep_alive_Send();
    bool CloseSocket();
    void DropToken();

    // Is shared by all connections, and counts on through a restart of the game.
    static inline uint32_t KeepAliveSequence = 0;

    // The socket thread must outlive the token, so it is declared first.
    std::shared_ptr<VoriRid::CNetworkService> m_service;
    std::shared_ptr<CVoriRidEventManager> event_manager;
    std::shared_ptr<VoriRid::CUserToken> m_token;
    int32_t m_connection = 0;
    double m_messageArrival = 0;

    std::unique_ptr<Timer> m_keepAliveTimer;
};
} // namespace VoriRidEngine
