#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>

namespace peers {
class Rules;

// Plays the lobby server on 127.0.0.1, on a thread of its own: greeting, login with its key exchange, reconnection,
// keep-alives and pings. Its rules are named by message, as in "lobby LOGIN"; a body is a serialised response. Rules
// for "lobby SERVER_USER_CONNECTION" apply to the greeting.
class LobbyServer {
public:
    // Tells whether the web API has given this key to this account. It is asked on the server's thread.
    using CertKeyCheck = std::function<bool(const std::string& accountId, const std::string& certKey)>;

    // With port 0 it takes a free one. Without `checkCertKey` every key is accepted.
    explicit LobbyServer(Rules& rules, int32_t port = 0, CertKeyCheck checkCertKey = {});
    ~LobbyServer();

    int32_t Port() const;

    // Closes every connection. The sessions stay, so that the clients can come back.
    void CutConnections();

    // Writes these bytes to every connection as they are.
    void SendBytes(std::string bytes);

private:
    struct Server;

    std::shared_ptr<Server> m_server;
};
} // namespace peers
