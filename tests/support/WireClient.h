#pragma once
#include "net/realtime/RealtimeFwd.h"
#include "net/realtime/requests.pb.h"
#include "net/realtime/responses.pb.h"
#include "net/realtime/transport/SessionCodec.h"
#include "servers/realtime/WireServer.h"

#include <arpa/inet.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <unistd.h>

// A bare connection to the lobby server or the game server.
class WireClient {
public:
    explicit WireClient(int32_t port) : m_socket(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0))
    {
        const sockaddr_in address{AF_INET, htons(port), {htonl(INADDR_LOOPBACK)}, {}};
        const int isOn = 1;
        setsockopt(m_socket, IPPROTO_TCP, TCP_NODELAY, &isOn, sizeof isOn);
        m_isClosed = connect(m_socket, reinterpret_cast<const sockaddr*>(&address), sizeof address) != 0;
    }

    WireClient(const WireClient&) = delete;

    ~WireClient() { close(m_socket); }

    void Send(c2s::MessageType type, c2s::Request request = {})
    {
        request.set_type(type);
        std::string frame;
        m_codec.Write(request, frame);
        send(m_socket, frame.data(), frame.size(), MSG_NOSIGNAL);
    }

    // Returns nothing when no message comes in that time, or when the server has closed the connection.
    std::optional<c2s::Response> Next(int32_t milliseconds = 30'000)
    {
        while (m_received.size() < HeadSize || m_received.size() < HeadSize + BodySize()) {
            pollfd wish{m_socket, POLLIN, 0};
            if (m_isClosed || poll(&wish, 1, milliseconds) != 1)
                return {};
            char bytes[4096];
            const ssize_t count = recv(m_socket, bytes, sizeof bytes, 0);
            m_isClosed = count <= 0;
            m_received.append(bytes, std::max<ssize_t>(count, 0));
        }
        std::string body = m_received.substr(HeadSize, BodySize());
        m_received.erase(0, HeadSize + body.size());
        c2s::Response response;
        m_codec.Read(body, response);
        return response;
    }

    // Skips the messages before the next one of this type. Throws when none comes.
    c2s::Response Await(c2s::MessageType type)
    {
        while (const auto message = Next())
            if (message->type() == type)
                return *message;
        throw std::runtime_error("waited in vain for " + c2s::MessageType_Name(type));
    }

    // Returns all that the server sends before it has handled everything sent so far.
    std::vector<c2s::Response> Drain()
    {
        Send(c2s::CLIENT_PING);
        std::vector<c2s::Response> messages;
        for (auto message = Next(); message && message->type() != c2s::CLIENT_PING; message = Next())
            messages.push_back(*message);
        return messages;
    }

    // Is known only after a read.
    bool IsClosed() const { return m_isClosed; }

private:
    static constexpr size_t HeadSize = 4;

    size_t BodySize() const { return uint8_t(m_received[0]) | uint8_t(m_received[1]) << 8; }

    const int m_socket;
    bool m_isClosed = false;
    VoriRid::SessionCodec m_codec{servers::StartKey};
    std::string m_received;
};
