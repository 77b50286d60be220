#include "servers/realtime/WireServer.h"

#include "core/io/SecureRandom.h"
#include "net/realtime/requests.pb.h"
#include "net/realtime/responses.pb.h"
#include "servers/TestRules.h"
#include "servers/realtime/ServerThread.h"

#include <random>
#include <tuple>

#include <asio.hpp>
#include <netinet/tcp.h>

namespace servers {
using Tcp = asio::ip::tcp;
using SteadyClock = std::chrono::steady_clock;

static constexpr uint32_t MaxRequestSize = 32764;

std::string Scramble(std::string bytes, std::string_view key)
{
    for (size_t i = 0; i < bytes.size(); ++i)
        bytes[i] ^= key[i % key.size()];
    return bytes;
}

c2s::Response MessageOf(c2s::MessageType type)
{
    c2s::Response response;
    response.set_type(type);
    return response;
}

// Sets the result in whichever part the response carries.
static void SetResultCode(c2s::Response& response, int32_t code)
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

// These are empty unless the message is a login or the answer to one.
static const std::string& KeyHalfOf(const c2s::Request& request)
{
    return request.has_cq_login() ? request.cq_login().encrypted_key()
                                  : request.cq_client_connect_info().encrypted_key();
}

static const std::string& KeyHalfOf(const c2s::Response& response)
{
    return response.has_sa_login() ? response.sa_login().encrypted_key()
                                   : response.sa_client_connect_info().encrypted_key();
}

struct WireServer::State : std::enable_shared_from_this<State> {
    struct Connection {
        ConnectionId id = 0;
        Tcp::socket socket;
        std::string key = StartKey;
        std::string clientHalf = {};
        std::string received = {};

        // No rule applies to the account that has logged in here.
        bool isSpared = false;

        // The frames of a bunch of inputs, and when they leave.
        std::string bunch = {};
        SteadyClock::time_point bunchDue = {};
        int32_t bunchDelay = 0; // milliseconds
    };

    using ConnectionPtr = std::shared_ptr<Connection>;

    State(ServerThread& thread, TestRules& rules, std::string party, int32_t wantedPort, Listener& listener)
        : thread(thread), rules(rules), party(std::move(party)), listener(listener),
          acceptor(thread.Context(), {asio::ip::address_v4::loopback(), static_cast<uint16_t>(wantedPort)}),
          port(acceptor.local_endpoint().port())
    {}

    void Accept();
    void Receive(const ConnectionPtr& connection);
    bool TakeFrames(Connection& connection);
    void OnRequest(Connection& connection, const c2s::Request& request);
    void Handle(ConnectionId from, const c2s::Request& request);
    void SendByRule(ConnectionId to, c2s::Response response);
    void Hold(ConnectionId to, const c2s::Response& response);
    void Deliver(ConnectionId to, const c2s::Response& response);
    void Write(Connection& connection, std::string_view bytes);
    void SendDueBunches();
    void Close(ConnectionId id);

    // Runs `action` for each connection, on the server's thread.
    void ForEachConnection(std::function<void(Connection&)> action)
    {
        thread.Post([this, action] {
            for (const auto& [id, connection] : std::map(connections))
                action(*connection);
        });
    }

    ServerThread& thread;
    TestRules& rules;
    const std::string party;
    Listener& listener;
    Tcp::acceptor acceptor;
    const int32_t port;
    std::map<ConnectionId, ConnectionPtr> connections;
    ConnectionId lastId = 0;

    // The rule of the request that is being handled.
    Misbehaviour rule;

    int32_t longestDelay = 0; // milliseconds
    std::mt19937 delays;
};

void WireServer::State::Accept()
{
    acceptor.async_accept([this](asio::error_code error, Tcp::socket socket) {
        Accept();
        if (error)
            return;
        socket.set_option(Tcp::no_delay(true), error);

        // Write disconnects a client that reads nothing. A blocking socket would make all others wait for that client.
        socket.non_blocking(true, error);
        const auto connection = std::make_shared<Connection>(Connection{++lastId, std::move(socket)});
        connections[connection->id] = connection;
        Receive(connection);
        listener.OnOpened(connection->id);
    });
}

void WireServer::State::Receive(const ConnectionPtr& connection)
{
    asio::async_read(connection->socket, asio::dynamic_buffer(connection->received), asio::transfer_at_least(1),
                     [this, connection](asio::error_code error, size_t) {
                         if (error || !TakeFrames(*connection))
                             return Close(connection->id);
                         Receive(connection);
                     });
}

// Returns false when the client has sent something that is no request.
bool WireServer::State::TakeFrames(Connection& connection)
{
    while (connection.received.size() >= 4 && connection.socket.is_open()) {
        uint32_t size = 0;
        std::memcpy(&size, connection.received.data(), 4);
        if (size > MaxRequestSize)
            return false;
        if (connection.received.size() < 4 + size)
            break;
        c2s::Request request;
        if (!request.ParseFromString(Scramble(connection.received.substr(4, size), connection.key)))
            return false;
        connection.received.erase(0, 4 + size);
        OnRequest(connection, request);
    }
    return true;
}

void WireServer::State::OnRequest(Connection& connection, const c2s::Request& request)
{
    if (!KeyHalfOf(request).empty())
        connection.clientHalf = KeyHalfOf(request);
    for (const std::string& account : {request.cq_login().account_id(), request.cq_client_connect_info().account_id()})
        connection.isSpared |= rules.IsSpared(account);
    if (!connection.isSpared)
        rule = rules.Take(party + " " + c2s::MessageType_Name(request.type()), request.SerializeAsString());
    if (rule.action == Misbehaviour::Action::Cut)
        Close(connection.id);
    else
        Handle(connection.id, request);
    rule = {};
}

void WireServer::State::Handle(ConnectionId from, const c2s::Request& request)
{
    c2s::Response echo = MessageOf(request.type());
    echo.set_sequence(request.sequence());
    if (request.type() == c2s::KEEP_ALIVE) {
        echo.mutable_sa_keep_alive()->set_send_time(request.cq_keep_alive().send_time());
        listener.OnRequest(from, request);
        return SendByRule(from, echo);
    }

    // Through a rule a test can have any request answered.
    if (request.type() == c2s::CLIENT_PING ||
        (!listener.OnRequest(from, request) && rule.action != Misbehaviour::Action::None))
        SendByRule(from, echo);
}

void WireServer::State::SendByRule(ConnectionId to, c2s::Response response)
{
    using enum Misbehaviour::Action;
    switch (rule.action) {
    case Never: return;
    case Cut:
    case LoseReply: return Close(to);
    case Hold: return this->Hold(to, response);
    case Code: SetResultCode(response, rule.code); break;
    case Body: std::ignore = response.ParseFromString(std::exchange(rule, {}).body); break;
    case Twice: Deliver(to, response); break;
    case None: break;
    }
    Deliver(to, response);
}

void WireServer::State::Hold(ConnectionId to, const c2s::Response& response)
{
    rules.Hold([weakState = weak_from_this(), to, response] {
        if (const auto state = weakState.lock())
            state->thread.Post([self = state.get(), to, response] { self->Deliver(to, response); });
    });
}

void WireServer::State::Deliver(ConnectionId to, const c2s::Response& response)
{
    const auto found = connections.find(to);
    if (found == connections.end())
        return;
    const ConnectionPtr connection = found->second;
    const std::string body = Scramble(response.SerializeAsString(), connection->key);
    const std::string frame = std::string{char(body.size()), char(body.size() >> 8), 0, 0} + body;
    if (!KeyHalfOf(response).empty() && !connection->clientHalf.empty())
        connection->key = Scramble(connection->clientHalf, KeyHalfOf(response));

    if (longestDelay == 0 || response.type() != c2s::INPUT_KEY_SYNC)
        return Write(*connection, frame);
    if (connection->bunch.empty()) {
        connection->bunchDelay = static_cast<int32_t>(delays() % (longestDelay + 1));
        connection->bunchDue = SteadyClock::now() + std::chrono::milliseconds(connection->bunchDelay);
    }
    connection->bunch += frame;
}

// Inputs that are held back leave first.
void WireServer::State::Write(Connection& connection, std::string_view bytes)
{
    const std::string all = std::exchange(connection.bunch, {}).append(bytes);
    asio::error_code error;
    asio::write(connection.socket, asio::buffer(all), error);
    if (error)
        Close(connection.id);
}

void WireServer::State::SendDueBunches()
{
    for (const auto& [id, connection] : std::map(connections))
        if (!connection->bunch.empty() && SteadyClock::now() >= connection->bunchDue)
            Write(*connection, {});
}

void WireServer::State::Close(ConnectionId id)
{
    const auto entry = connections.extract(id);
    if (!entry)
        return;
    asio::error_code ignored;
    entry.mapped()->socket.close(ignored);
    thread.Post([this, id] { listener.OnClosed(id); });
}

WireServer::WireServer(ServerThread& thread, TestRules& rules, std::string party, int32_t port, Listener& listener)
    : m_state(std::make_shared<State>(thread, rules, std::move(party), port, listener))
{
    State* state = m_state.get();
    rules.SetSender(state->party, [state](const std::string& name, const std::string& message) {
        c2s::MessageType type{};
        c2s::Response response;
        if (!c2s::MessageType_Parse(name, &type) || !response.ParseFromString(message))
            throw std::invalid_argument(fmt::format("the {} server can't send \"{}\"", state->party, name));
        response.set_type(type);
        state->ForEachConnection([state, response](State::Connection& each) { state->Deliver(each.id, response); });
    });
    thread.Post([state] { state->Accept(); });
    thread.Repeat([state] { state->SendDueBunches(); });
}

WireServer::~WireServer()
{
    m_state->rules.SetSender(m_state->party, nullptr);
}

int32_t WireServer::Port() const
{
    return m_state->port;
}

void WireServer::Send(ConnectionId to, c2s::Response response)
{
    if (response.has_sa_login())
        response.mutable_sa_login()->set_encrypted_key(SecureRandom::Hex(8));
    if (response.has_sa_client_connect_info())
        response.mutable_sa_client_connect_info()->set_encrypted_key(SecureRandom::Hex(8));
    m_state->SendByRule(to, std::move(response));
}

void WireServer::Greet(ConnectionId to, const c2s::Response& greeting)
{
    m_state->rule = m_state->rules.Take(m_state->party + " " + c2s::MessageType_Name(greeting.type()));
    m_state->SendByRule(to, greeting);
    m_state->rule = {};
}

void WireServer::Close(ConnectionId connection)
{
    m_state->Close(connection);
}

int32_t WireServer::LatencyOf(ConnectionId id) const
{
    const auto found = m_state->connections.find(id);
    if (found == m_state->connections.end())
        return 0;
    State::Connection& connection = *found->second;
    tcp_info info{};
    socklen_t size = sizeof info;
    getsockopt(connection.socket.native_handle(), IPPROTO_TCP, TCP_INFO, &info, &size);
    return static_cast<int32_t>(info.tcpi_rtt / 1000) + connection.bunchDelay;
}

bool WireServer::IsRefusing() const
{
    return m_state->rule.action == Misbehaviour::Action::Code && m_state->rule.code != 0;
}

void WireServer::BunchInputs(int32_t milliseconds, uint32_t seed)
{
    m_state->longestDelay = milliseconds;
    m_state->delays.seed(seed);
}

void WireServer::CutConnections()
{
    m_state->ForEachConnection([state = m_state.get()](State::Connection& each) { state->Close(each.id); });
}

void WireServer::SendBytes(std::string bytes)
{
    m_state->ForEachConnection([state = m_state.get(), bytes](State::Connection& each) { state->Write(each, bytes); });
}
} // namespace servers
