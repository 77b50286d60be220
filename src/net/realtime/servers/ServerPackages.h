#pragma once
#include "app/messages/IHandleMessage.h"
#include "net/realtime/servers/HandlerContainers.h"
#include "net/realtime/transport/CVoriRidEngineService.h"

class CNetworkManager;

namespace Net {
// Connects to one server and logs in. It remembers the address and the session for reconnecting.
class ServerPackageBase : public IBasePacketHandler, public IStateHandler {
public:
    using Service = VoriRidEngine::CVoriRidEngineService;

    ServerPackageBase(CNetworkManager& manager, Ref<Service> service, float keepAliveTime)
        : m_networkManager(manager), m_service(service), KeepAliveTime(keepAliveTime)
    {}

    // Starts a new session, unless the server is connected.
    void Connect(const std::string& ip, int32_t port);

    // Keeps the session.
    void ConnectLastServer();

    // Forgets the session. Returns whether a connection was open.
    virtual bool Disconnect();

    void SetAddress(const std::string& ip, int32_t port);

    bool IsExistSession() const { return m_sessionID.has_value(); }

    int64_t SessionID() const { return m_sessionID.value_or(0); }

protected:
    // Runs when a connect has been started.
    virtual void ConnectProcess() {}

    void BeginSession(int64_t sessionId);

    CNetworkManager& m_networkManager;
    Ref<Service> m_service;
    const float KeepAliveTime; // seconds
    std::optional<int64_t> m_sessionID;

private:
    std::string m_cachedServerIP;
    int32_t m_cachedServerPort = 0;
};

// Answers the lobby server's greeting with a login, or with the session that it had.
class LobbyServerPackage : public ServerPackageBase {
public:
    using ServerPackageBase::ServerPackageBase;

    void HandlePacket(const c2s::Response& response) override;
    void OnConnected() override;
    void OnDisconnected() override;

private:
    // Forgets the session and connects anew, unless the server lets the client in soon. It may never greet, or leave
    // the session unanswered and echo keep-alives all the same.
    void LimitLogin();

    void OnConnection(const c2s::Response& response);
    void OnLobbyLogin(const c2s::Response& response);
    void OnReconnectLobby(const c2s::Response& response);
    void OnLoginDuplication();

    RoutineHandle m_loginLimit;
};

// Waits for the login that should follow a lost game connection, and tells the scene how that ended. None listens yet.
class ServerReconnector : public IHandleMessage {
public:
    ServerReconnector();

    void HandleMessage(const Telegram& telegram) override;
    void Update();

    bool Enable = false;

private:
    static constexpr float TimeOutSeconds = 10;

    void Finish(ReconnectState state);

    bool m_isAlive = false;
    float m_elapsedTime = 0; // seconds
};

// Logs in to a game server, and reports the latencies of the match.
class GameServerPackage : public ServerPackageBase {
public:
    using ServerPackageBase::ServerPackageBase;

    bool Disconnect() override;
    void HandlePacket(const c2s::Response& response) override;
    void OnConnected() override;
    void OnDisconnected() override;
    void OnFail() override;

    void Update() { m_serverReconnector.Update(); }

    void SetServerReconnecterEnable(bool enable) { m_serverReconnector.Enable = enable; }

private:
    void ConnectProcess() override;
    void OnGameserverLogin(const c2s::Response& response);
    void OnReconnectCallback(const c2s::Response& response);

    ServerReconnector m_serverReconnector;
};
} // namespace Net
