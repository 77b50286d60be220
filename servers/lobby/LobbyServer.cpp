#include "servers/lobby/LobbyServer.h"

#include "core/io/SecureRandom.h"
#include "net/realtime/requests.pb.h"
#include "net/realtime/responses.pb.h"
#include "servers/lobby/Matchmaker.h"

namespace servers {
static c2s::Response AnswerTo(const c2s::Request& request)
{
    c2s::Response response = MessageOf(request.type());
    response.set_sequence(request.sequence());
    return response;
}

LobbyServer::LobbyServer(TestRules& rules, int32_t port, CertKeyCheck checkCertKey)
    : m_checkCertKey(std::move(checkCertKey)), m_wire(m_thread, rules, "lobby", port, *this)
{}

LobbyServer::~LobbyServer()
{
    m_thread.Stop();
}

void LobbyServer::OnOpened(ConnectionId connection)
{
    c2s::Response greeting = MessageOf(c2s::SERVER_USER_CONNECTION);
    greeting.mutable_sa_server_user_connection();
    m_wire.Greet(connection, greeting);
}

bool LobbyServer::OnRequest(ConnectionId from, const c2s::Request& request)
{
    if (request.type() == c2s::LOGIN) {
        Login(from, request);
        return true;
    }
    if (request.type() == c2s::RECONNECT_LOBBY) {
        Reconnect(from, request);
        return true;
    }
    const auto account = m_accountByConnection.find(from);
    return m_matchmaker && account != m_accountByConnection.end() && m_matchmaker->OnRequest(account->second, request);
}

void LobbyServer::OnClosed(ConnectionId connection)
{
    m_accountByConnection.erase(connection);
}

void LobbyServer::Login(ConnectionId from, const c2s::Request& request)
{
    const auto& login = request.cq_login();
    c2s::Response response = AnswerTo(request);
    auto& reply = *response.mutable_sa_login();
    if (login.protocol_version() != c2s::PROTOCOL_VERSION) {
        reply.set_result_type(c2s::LOGIN_PROTOCOL_VERSION_DIFFERENT);
    } else if (m_checkCertKey && !m_checkCertKey(login.account_id(), login.cert_key())) {
        reply.set_result_type(c2s::WEB_CONNECT_REGION_INVALID_CERT_KEY);
    } else {
        reply.set_session_id(SecureRandom::Id());
        m_sessionByAccount[login.account_id()] = reply.session_id();
        m_accountByConnection[from] = login.account_id();

        // A client that logs in anew knows of no search.
        if (m_matchmaker)
            m_matchmaker->StopSearch(login.account_id());
    }
    m_wire.Send(from, std::move(response));
}

void LobbyServer::Reconnect(ConnectionId from, const c2s::Request& request)
{
    const auto& wish = request.cq_reconnect_lobby();
    const auto session = m_sessionByAccount.find(wish.account_id());
    const bool isKnown = session != m_sessionByAccount.end() && session->second == wish.session_id();
    if (isKnown)
        m_accountByConnection[from] = wish.account_id();
    c2s::Response response = AnswerTo(request);
    response.mutable_sa_reconnect_lobby()->set_result_type(isKnown ? c2s::SUCCESS
                                                                   : c2s::WEB_CONNECT_REGION_INVALID_CERT_KEY);
    m_wire.Send(from, std::move(response));
}

ConnectionId LobbyServer::ConnectionOf(const std::string& accountId) const
{
    ConnectionId latest = 0;
    for (const auto& [connection, account] : m_accountByConnection)
        if (account == accountId)
            latest = connection;
    return latest;
}
} // namespace servers
