#pragma once
#include "net/realtime/transport/CMessageResolver.h"
#include "net/realtime/transport/CVoriRidEventManager.h"
#include "net/realtime/transport/SessionCodec.h"

#include <future>
#include <set>
#include <thread>

// Only the sources of this folder include this header.
#include <asio.hpp>

namespace VoriRid {
// The thread on which all sockets work. It ends with its last user, once the sockets have closed.
class CNetworkService {
public:
    // For the main thread only.
    static std::shared_ptr<CNetworkService> Shared();

    // Like Shared, but returns null when nobody uses the service.
    static std::shared_ptr<CNetworkService> Running() { return s_shared.lock(); }

    ~CNetworkService();

    // Waits until the thread has gone through all sockets once.
    void AwaitTurn();

    // Ends the thread at once, and leaves the sockets as they are.
    void Stop();

    asio::io_context io{1};

    // The failed attempts that were logged since a connection was last made. Only the service's thread may use them.
    std::set<std::string> failures;

private:
    asio::executor_work_guard<asio::io_context::executor_type> m_work{io.get_executor()};
    std::thread m_thread{[this] { io.run(); }};
    static inline std::weak_ptr<CNetworkService> s_shared;
};

// One TCP connection, from the look-up of its host to its close. Any thread may call it and none has to wait: the
// socket is only touched on the socket thread. Its reports and messages go to the event manager, while that exists.
class CUserToken : public std::enable_shared_from_this<CUserToken> {
public:
    CUserToken(CNetworkService& service, std::weak_ptr<VoriRidEngine::CVoriRidEventManager> events, int32_t connection,
               std::string builtInKey);

    // Reports connected or fail.
    void connect(std::string host, int32_t port);

    // Drops a request that can't be framed.
    void send(const c2s::Request& request);

    // Writes what is queued, for a second at most, and closes.
    void disconnect();

    // Stays true after the close.
    bool HasConnected() const { return m_hasConnected; }

    bool IsOpen() const { return m_hasConnected && !m_isRemoved; }

    // As "address:port". Read them only when HasConnected.
    std::string localEndPoint;
    std::string remoteEndPoint;

private:
    using Tcp = asio::ip::tcp;

    void ConnectTo(std::vector<Tcp::endpoint> candidates);
    void LogFailedConnect(std::string_view address, const std::string& reason);
    void on_connect_completed();
    void begin_receive();
    bool on_message(std::string& body);
    void start_send();
    void on_removed();
    void Report(NETWORK_EVENT status);

    const std::weak_ptr<VoriRidEngine::CVoriRidEventManager> m_events;
    const int32_t m_connection;
    std::atomic<bool> m_hasConnected = false;
    std::atomic<bool> m_isRemoved = false;

    // These belong to the socket thread.
    CNetworkService& m_service;
    Tcp::resolver m_hostResolver;
    Tcp::socket m_socket;
    asio::steady_timer m_closeDeadline;
    CMessageResolver message_resolver;
    std::array<char, Defines::PACKET_SIZE> m_received;
    std::string m_inFlight;
    bool m_isClosing = false;

    // Guards the members below it.
    std::mutex cs_sending_queue;
    SessionCodec m_codec;
    std::string sending_queue;
    bool m_isSending = false;
};
} // namespace VoriRid
