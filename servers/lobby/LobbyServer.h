#pragma once
#include "servers/realtime/ServerThread.h"
#include "servers/realtime/WireServer.h"

#include <map>

namespace servers {
class Matchmaker;

// Plays the lobby server: greeting, login and reconnection. Tests name its requests as in "lobby LOGIN", and
// its greeting "lobby SERVER_USER_CONNECTION" (see TestRules).
class LobbyServer : private WireServer::Listener {
public:
    // Tells whether the web API has given this key to this account. It is asked on the server's thread.
    using CertKeyCheck = std::function<bool(const std::string& accountId, const std::string& certKey)>;

    // With port 0 it takes a free one. Without `checkCertKey` every key is accepted.
    explicit LobbyServer(TestRules& rules, int32_t port = 0, CertKeyCheck checkCertKey = {});
    ~LobbyServer() override;

    int32_t Port() const { return m_wire.Port(); }

    // Closes every connection. The sessions stay, so that the clients can come back.
    void CutConnections() { m_wire.CutConnections(); }

    // Writes these bytes to every connection as they are.
    void SendBytes(std::string bytes) { m_wire.SendBytes(std::move(bytes)); }

    ServerThread& Thread() { return m_thread; }

private:
    friend class Matchmaker;

    void OnOpened(ConnectionId connection) override;
    bool OnRequest(ConnectionId from, const c2s::Request& request) override;
    void OnClosed(ConnectionId connection) override;

    void Login(ConnectionId from, const c2s::Request& request);
    void Reconnect(ConnectionId from, const c2s::Request& request);

    // Returns the account's latest connection, or 0.
    ConnectionId ConnectionOf(const std::string& accountId) const;

    const CertKeyCheck m_checkCertKey;
    std::map<std::string, int64_t> m_sessionByAccount;
    std::map<ConnectionId, std::string> m_accountByConnection;

    // Without a matchmaker, searches are not answered.
    Matchmaker* m_matchmaker = nullptr;

    ServerThread m_thread;
    WireServer m_wire;
};
} // namespace servers
