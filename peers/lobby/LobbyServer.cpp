#include "peers/lobby/LobbyServer.h"

#include "net/realtime.pb.h"
#include "peers/world/Rules.h"

#include <random>
#include <thread>

#include <asio.hpp>

namespace peers {
namespace wire = TAV::C2S::Protocol;
using Tcp = asio::ip::tcp;

static constexpr char StartKey[] = "lanthormizquebvo";
static constexpr uint32_t MaxRequestSize = 32764;

static std::string Xor(std::string bytes, std::string_view key)
{
    for (size_t i = 0; i < bytes.size(); ++i)
        bytes[i] ^= key[i % key.size()];
    return bytes;
}

struct LobbyServer::Server : std::enable_shared_from_this<Server> {
    struct Client {
        Tcp::socket socket;
        std::string key = StartKey;
        std::string clientHalf = {};
        std::string accountId = {};
        std::string received = {};
    };

    using ClientPtr = std::shared_ptr<Client>;

    Server(Rules& rules, int32_t wantedPort, CertKeyCheck check)
        : rules(rules), checkCertKey(std::move(check)),
          acceptor(io, {asio::ip::address_v4::loopback(), static_cast<uint16_t>(wantedPort)}),
          port(acceptor.local_endpoint().port())
    {}

    void Accept();
    void Receive(const ClientPtr& client);
    bool TakeFrames(const ClientPtr& client);
    void OnRequest(const ClientPtr& client, const wire::Request& request);
    void Answer(const ClientPtr& client, wire::Response response, const Misbehaviour& rule);
    void Login(const ClientPtr& client, const wire::Request::CQ_Login& login, wire::Response::SA_Login& reply);
    void Send(const ClientPtr& client, const wire::Response& response);
    void Write(const ClientPtr& client, std::string_view bytes);
    void Close(const ClientPtr& client);

    // Runs `action` for each connection, on the server's thread.
    void ForEachClient(std::function<void(const ClientPtr&)> action)
    {
        asio::post(io, [this, action] { std::ranges::for_each(std::set(clients), action); });
    }

    Rules& rules;
    const CertKeyCheck checkCertKey;
    asio::io_context io;
    Tcp::acceptor acceptor;
    const int32_t port;
    std::thread thread;
    std::set<ClientPtr> clients;
    std::map<std::string, int64_t> sessionByAccount;
    std::mt19937_64 random{std::random_device()()};
};

void LobbyServer::Server::Accept()
{
    acceptor.async_accept([this](asio::error_code error, Tcp::socket socket) {
        Accept();
        if (error)
            return;
        socket.set_option(Tcp::no_delay(true), error);
        const auto client = std::make_shared<Client>(Client{std::move(socket)});
        clients.insert(client);
        Receive(client);

        wire::Response greeting;
        greeting.set_type(wire::SERVER_USER_CONNECTION);
        greeting.mutable_sa_server_user_connection();
        Answer(client, greeting, rules.Take("lobby SERVER_USER_CONNECTION"));
    });
}

void LobbyServer::Server::Receive(const ClientPtr& client)
{
    asio::async_read(client->socket, asio::dynamic_buffer(client->received), asio::transfer_at_least(1),
                     [this, client](asio::error_code error, size_t) {
                         if (error || !TakeFrames(client))
                             return Close(client);
                         Receive(client);
                     });
}

// Returns false when the client has sent something that is no request.
bool LobbyServer::Server::TakeFrames(const ClientPtr& client)
{
    while (client->received.size() >= 4) {
        uint32_t size = 0;
        std::memcpy(&size, client->received.data(), 4);
        if (size > MaxRequestSize)
            return false;
        if (client->received.size() < 4 + size)
            break;
        wire::Request request;
        if (!request.ParseFromString(Xor(client->received.substr(4, size), client->key)))
            return false;
        client->received.erase(0, 4 + size);
        OnRequest(client, request);
    }
    return true;
}

void LobbyServer::Server::OnRequest(const ClientPtr& client, const wire::Request& request)
{
    const Misbehaviour rule =
        rules.Take("lobby " + wire::MessageType_Name(request.type()), request.SerializeAsString());
    wire::Response response;
    response.set_type(request.type());
    response.set_sequence(request.sequence());
    if (request.type() == wire::KEEP_ALIVE) {
        response.mutable_sa_keep_alive()->set_send_time(request.cq_keep_alive().send_time());
    } else if (request.type() == wire::LOGIN) {
        Login(client, request.cq_login(), *response.mutable_sa_login());
    } else if (request.type() == wire::RECONNECT_LOBBY) {
        const auto& wish = request.cq_reconnect_lobby();
        const auto session = sessionByAccount.find(wish.account_id());
        const bool isKnown = session != sessionByAccount.end() && session->second == wish.session_id();
        response.mutable_sa_reconnect_lobby()->set_result_type(isKnown ? wire::SUCCESS
                                                                       : wire::WEB_CONNECT_REGION_INVALID_CERT_KEY);
        if (isKnown)
            client->accountId = wish.account_id();
    } else if (request.type() != wire::CLIENT_PING && rule.action == Misbehaviour::Action::None) {
        return;
    }
    Answer(client, std::move(response), rule);
}

void LobbyServer::Server::Login(const ClientPtr& client, const wire::Request::CQ_Login& login,
                                wire::Response::SA_Login& reply)
{
    client->clientHalf = login.encrypted_key();
    reply.set_encrypted_key(fmt::format("{:016x}", random()));
    if (login.protocol_version() != wire::PROTOCOL_VERSION)
        return reply.set_result_type(wire::LOGIN_PROTOCOL_VERSION_DIFFERENT);
    if (checkCertKey && !checkCertKey(login.account_id(), login.cert_key()))
        return reply.set_result_type(wire::WEB_CONNECT_REGION_INVALID_CERT_KEY);
    client->accountId = login.account_id();
    reply.set_session_id(static_cast<int64_t>(random() >> 1));
    sessionByAccount[login.account_id()] = reply.session_id();
}

// Sets the result in whichever part the response carries.
static void SetResultCode(wire::Response& response, int32_t code)
{
    std::vector<const google::protobuf::FieldDescriptor*> fields;
    response.GetReflection()->ListFields(response, &fields);
    for (const auto* field : fields) {
        const auto* result = field->message_type() ? field->message_type()->FindFieldByName("result_type") : nullptr;
        if (!result)
            continue;
        google::protobuf::Message* part = response.GetReflection()->MutableMessage(&response, field);
        part->GetReflection()->SetEnumValue(part, result, code);
    }
}

void LobbyServer::Server::Answer(const ClientPtr& client, wire::Response response, const Misbehaviour& rule)
{
    using enum Misbehaviour::Action;
    if (rule.action == Never)
        return;
    if (rule.action == Cut)
        return Close(client);
    if (rule.action == Hold)
        return rules.Hold([weakServer = weak_from_this(), weakClient = std::weak_ptr(client), response] {
            if (const auto server = weakServer.lock())
                asio::post(server->io, [self = server.get(), weakClient, response] {
                    if (const ClientPtr waiting = weakClient.lock())
                        self->Send(waiting, response);
                });
        });
    if (rule.action == Code)
        SetResultCode(response, rule.code);
    if (rule.action == Body)
        response.ParseFromString(rule.body);
    if (rule.action == Twice)
        Send(client, response);
    Send(client, response);
}

void LobbyServer::Server::Send(const ClientPtr& client, const wire::Response& response)
{
    const std::string body = Xor(response.SerializeAsString(), client->key);
    Write(client, std::string{char(body.size()), char(body.size() >> 8), 0, 0} + body);
    const std::string& serverHalf = response.sa_login().encrypted_key();
    if (!serverHalf.empty() && !client->clientHalf.empty())
        client->key = Xor(client->clientHalf, serverHalf);
}

void LobbyServer::Server::Write(const ClientPtr& client, std::string_view bytes)
{
    asio::error_code error;
    asio::write(client->socket, asio::buffer(bytes), error);
    if (error)
        Close(client);
}

void LobbyServer::Server::Close(const ClientPtr& client)
{
    asio::error_code ignored;
    client->socket.close(ignored);
    clients.erase(client);
}

LobbyServer::LobbyServer(Rules& rules, int32_t port, CertKeyCheck checkCertKey)
    : m_server(std::make_shared<Server>(rules, port, std::move(checkCertKey)))
{
    Server* server = m_server.get();
    rules.SetSender("lobby", [server](const std::string& name, const std::string& message) {
        wire::MessageType type{};
        wire::Response response;
        if (!wire::MessageType_Parse(name, &type) || !response.ParseFromString(message))
            throw std::invalid_argument("the lobby server can't send \"" + name + "\"");
        response.set_type(type);
        server->ForEachClient([server, response](const Server::ClientPtr& client) { server->Send(client, response); });
    });
    server->Accept();
    server->thread = std::thread([server] { server->io.run(); });
}

LobbyServer::~LobbyServer()
{
    m_server->rules.SetSender("lobby", nullptr);
    m_server->io.stop();
    m_server->thread.join();
}

int32_t LobbyServer::Port() const
{
    return m_server->port;
}

void LobbyServer::CutConnections()
{
    m_server->ForEachClient(std::bind_front(&Server::Close, m_server.get()));
}

void LobbyServer::SendBytes(std::string bytes)
{
    m_server->ForEachClient(
        [server = m_server.get(), bytes](const Server::ClientPtr& client) { server->Write(client, bytes); });
}
} // namespace peers
