#include "net/realtime/transport/CUserToken.h"

#include "engine/base/Assert.h"
#include "net/realtime/requests.pb.h"
#include "net/realtime/responses.pb.h"

#include <netinet/tcp.h>

namespace VoriRid {
std::shared_ptr<CNetworkService> CNetworkService::Shared()
{
    ASSERT(IsMainThread(), "the shared service has no lock");

    // The program ends without destroying the service's users. The thread must not outlive the statics that it needs.
    struct End {
        ~End()
        {
            if (const auto service = Running())
                service->Stop();
        }
    };

    static const End end;

    std::shared_ptr<CNetworkService> service = s_shared.lock();
    if (!service) {
        service = std::make_shared<CNetworkService>();
        s_shared = service;
    }
    return service;
}

CNetworkService::~CNetworkService()
{
    m_work.reset();
    if (m_thread.joinable())
        m_thread.join();
}

void CNetworkService::Stop()
{
    io.stop();
    m_thread.join();
}

void CNetworkService::AwaitTurn()
{
    // The sockets are looked at between the first task and the second.
    std::promise<void> done;
    asio::post(io, [&] { asio::post(io, [&] { done.set_value(); }); });
    done.get_future().wait();
}

CUserToken::CUserToken(CNetworkService& service, std::weak_ptr<VoriRidEngine::CVoriRidEventManager> events,
                       int32_t connection, std::string builtInKey)
    : m_events(std::move(events)), m_connection(connection), m_service(service), m_hostResolver(service.io),
      m_socket(service.io), m_closeDeadline(service.io), m_codec(std::move(builtInKey))
{}

// Lists the addresses in the order in which they are tried: IPv6 before IPv4, and loopback addresses last.
static std::vector<asio::ip::tcp::endpoint> ByPreference(const asio::ip::tcp::resolver::results_type& results)
{
    std::vector<asio::ip::tcp::endpoint> endpoints(results.begin(), results.end());
    std::ranges::stable_sort(endpoints, {}, [](const asio::ip::tcp::endpoint& endpoint) {
        return std::pair(endpoint.address().is_loopback(), endpoint.address().is_v4());
    });
    return endpoints;
}

static std::string Describe(const asio::ip::tcp::endpoint& endpoint)
{
    return fmt::format("{}:{}", endpoint.address().to_string(), endpoint.port());
}

// The latency check tries an unreachable region again in every step, which would crowd out all other lines.
void CUserToken::LogFailedConnect(std::string_view address, const std::string& reason)
{
    const std::string failure = fmt::format("The server at {} can't be reached: {}", address, reason);
    if (m_service.failures.insert(failure).second)
        Log::Info("{}", failure);
}

// Sets how long the other side may leave what we send without an answer. After that the system gives up the connection,
// or the attempt to make one.
static void LimitSilence(asio::ip::tcp::socket& socket, uint32_t milliseconds)
{
    setsockopt(socket.native_handle(), IPPROTO_TCP, TCP_USER_TIMEOUT, &milliseconds, sizeof milliseconds);
}

void CUserToken::connect(std::string host, int32_t port)
{
    const std::string address = fmt::format("{}:{}", host, port);
    asio::post(m_socket.get_executor(), [self = shared_from_this(), host = std::move(host), port, address] {
        if (host.empty() || port <= 0 || port > UINT16_MAX) {
            self->LogFailedConnect(address, "this is no address");
            return self->Report(NETWORK_EVENT::fail);
        }
        const auto connectToAll = [self, address](asio::error_code error, const Tcp::resolver::results_type& results) {
            if (error)
                self->LogFailedConnect(address, error.message());
            self->ConnectTo(ByPreference(results));
        };
        self->m_hostResolver.async_resolve(host, std::to_string(port), connectToAll);
    });
}

void CUserToken::ConnectTo(std::vector<Tcp::endpoint> candidates)
{
    if (m_isClosing || candidates.empty())
        return Report(NETWORK_EVENT::fail);
    const Tcp::endpoint candidate = candidates.front();
    candidates.erase(candidates.begin());

    asio::error_code ignored;
    m_socket.close(ignored);
    m_socket.open(candidate.protocol(), ignored);

    // An address that never answers would hold up the next one, or the next attempt, for two minutes.
    LimitSilence(m_socket, 5'000);
    m_socket.async_connect(
        candidate, [self = shared_from_this(), candidate, rest = std::move(candidates)](asio::error_code error) {
            if (!error)
                return self->on_connect_completed();
            self->LogFailedConnect(Describe(candidate), error.message());
            self->ConnectTo(rest);
        });
}

void CUserToken::on_connect_completed()
{
    asio::error_code ignored;
    m_socket.set_option(Tcp::no_delay(true), ignored);
    m_socket.set_option(Tcp::socket::receive_buffer_size(Defines::PACKET_SIZE), ignored);
    m_socket.set_option(Tcp::socket::send_buffer_size(Defines::PACKET_SIZE), ignored);

    // When the network is gone, the system would keep a mute connection for a quarter of an hour. A game server waits
    // 30 seconds for a fighter, and a match goes on if the network comes back in that time.
    LimitSilence(m_socket, 30'000);
    localEndPoint = Describe(m_socket.local_endpoint(ignored));
    remoteEndPoint = Describe(m_socket.remote_endpoint(ignored));
    m_service.failures.clear();
    m_hasConnected = true;
    Report(NETWORK_EVENT::connected);
    begin_receive();
}

void CUserToken::begin_receive()
{
    m_socket.async_read_some(asio::buffer(m_received),
                             [this, self = shared_from_this()](asio::error_code error, size_t count) {
                                 const auto onBody = [this](std::string& body) { return on_message(body); };
                                 if (error || !message_resolver.on_receive({m_received.data(), count}, onBody))
                                     return on_removed();
                                 begin_receive();
                             });
}

bool CUserToken::on_message(std::string& body)
{
    auto response = std::make_unique<c2s::Response>();
    if (const std::lock_guard lock(cs_sending_queue); !m_codec.Read(body, *response))
        return false;

    // The server times this echo, so it doesn't wait for the main thread.
    if (response->type() == c2s::PING_CHECK) {
        c2s::Request echo;
        echo.set_type(c2s::PING_CHECK);
        echo.set_sequence(response->sequence());
        send(echo);
    } else if (const auto events = m_events.lock()) {
        events->enqueue_network_message(std::move(response), m_connection);
    }
    return true;
}

void CUserToken::send(const c2s::Request& request)
{
    if (!IsOpen())
        return;
    const std::lock_guard lock(cs_sending_queue);
    if (!m_codec.Write(request, sending_queue))
        return Log::Warning("A request of type {} can't be framed.", static_cast<int32_t>(request.type()));
    if (!std::exchange(m_isSending, true))
        asio::post(m_socket.get_executor(), [self = shared_from_this()] { self->start_send(); });
}

// Writes all frames that have been queued since the last write, in one piece.
void CUserToken::start_send()
{
    m_inFlight.clear();
    {
        const std::lock_guard lock(cs_sending_queue);
        m_inFlight.swap(sending_queue);
        m_isSending = !m_inFlight.empty();
    }
    if (m_inFlight.empty()) {
        if (m_isClosing)
            on_removed();
        return;
    }
    asio::async_write(m_socket, asio::buffer(m_inFlight), [self = shared_from_this()](asio::error_code error, size_t) {
        if (error)
            self->on_removed();
        else
            self->start_send();
    });
}

void CUserToken::disconnect()
{
    asio::post(m_socket.get_executor(), [this, self = shared_from_this()] {
        m_isClosing = true;
        if (m_inFlight.empty() || m_isRemoved)
            return on_removed();
        m_closeDeadline.expires_after(std::chrono::seconds(1));
        m_closeDeadline.async_wait([self](asio::error_code) { self->on_removed(); });
    });
}

void CUserToken::on_removed()
{
    asio::error_code ignored;
    m_hostResolver.cancel();
    m_closeDeadline.cancel();
    m_socket.shutdown(Tcp::socket::shutdown_send, ignored);
    m_socket.close(ignored);
    if (!m_isRemoved.exchange(true) && m_hasConnected)
        Report(NETWORK_EVENT::serverdisconnected);
}

void CUserToken::Report(NETWORK_EVENT status)
{
    if (const auto events = m_events.lock())
        events->enqueue_network_event({status, m_connection});
}
} // namespace VoriRid
