#include "engine/base/Log.h"
#include "engine/services/Http.h"

#include <atomic>
#include <regex>
#include <thread>

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {
using Failure = HttpCall::Failure;

// Gives every request on this machine the same reply and hangs up; without a reply it stays silent. "PORT" in it is its
// own.
class TestServer {
public:
    explicit TestServer(std::string reply) : m_reply(std::move(reply))
    {
        sockaddr_in address{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
        socklen_t size = sizeof(address);
        bind(m_socket, reinterpret_cast<sockaddr*>(&address), size);
        getsockname(m_socket, reinterpret_cast<sockaddr*>(&address), &size);
        port = ntohs(address.sin_port);
        if (const size_t at = m_reply.find("PORT"); at != m_reply.npos)
            m_reply.replace(at, 4, std::to_string(port));
        listen(m_socket, 8);
        m_thread = std::thread([this] { Serve(); });
    }

    ~TestServer()
    {
        Stop();
        for (int silent : m_silent)
            close(silent);
    }

    void Stop()
    {
        if (!m_thread.joinable())
            return;
        shutdown(m_socket, SHUT_RDWR);
        m_thread.join();
        close(m_socket);
    }

    std::string Url(const std::string& path) const { return "http://127.0.0.1:" + std::to_string(port) + path; }

    int port = 0;
    std::string asked; // all requests; read it after Stop
    std::atomic<int> requests = 0;

private:
    void Serve()
    {
        for (int peer; (peer = accept(m_socket, nullptr, nullptr)) >= 0;) {
            char piece[4096];
            std::string request;
            while (!request.ends_with("\r\n\r\n") && !request.ends_with("END")) {
                const ssize_t count = recv(peer, piece, sizeof(piece), 0);
                if (count <= 0)
                    break;
                request.append(piece, static_cast<size_t>(count));
            }
            asked += request;
            ++requests;
            if (m_reply.empty()) {
                m_silent.push_back(peer);
                continue;
            }
            send(peer, m_reply.data(), m_reply.size(), MSG_NOSIGNAL);
            close(peer);
        }
    }

    std::string m_reply;
    int m_socket = socket(AF_INET, SOCK_STREAM, 0);
    std::vector<int> m_silent;
    std::thread m_thread;
};

// Answers the first request of each connection, and hangs up without a word when a second one comes.
class ForgetfulServer {
public:
    ForgetfulServer()
    {
        sockaddr_in address{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
        socklen_t size = sizeof(address);
        bind(m_socket, reinterpret_cast<sockaddr*>(&address), size);
        getsockname(m_socket, reinterpret_cast<sockaddr*>(&address), &size);
        url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/";
        listen(m_socket, 8);
        m_thread = std::thread([this] {
            for (int peer; (peer = accept(m_socket, nullptr, nullptr)) >= 0;) {
                m_peers.push_back(peer);
                m_connections.emplace_back([this, peer] { Serve(peer); });
            }
        });
    }

    ~ForgetfulServer()
    {
        shutdown(m_socket, SHUT_RDWR);
        m_thread.join();
        for (const int peer : m_peers)
            shutdown(peer, SHUT_RDWR);
        for (std::thread& connection : m_connections)
            connection.join();
        for (const int peer : m_peers)
            close(peer);
        close(m_socket);
    }

    std::string url;
    std::atomic<int> requests = 0;

private:
    bool Receive(int peer)
    {
        char piece[4096];
        std::string request;
        while (!request.ends_with("END")) {
            const ssize_t count = recv(peer, piece, sizeof(piece), 0);
            if (count <= 0)
                return false;
            request.append(piece, static_cast<size_t>(count));
        }
        ++requests;
        return true;
    }

    void Serve(int peer)
    {
        constexpr std::string_view reply = "HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n";
        if (!Receive(peer))
            return;
        send(peer, reply.data(), reply.size(), MSG_NOSIGNAL);
        Receive(peer);
        shutdown(peer, SHUT_RDWR);
    }

    int m_socket = socket(AF_INET, SOCK_STREAM, 0);
    std::vector<int> m_peers;
    std::vector<std::thread> m_connections;
    std::thread m_thread;
};

void WaitFor(const HttpCall& call)
{
    while (!call.IsDone())
        std::this_thread::yield();
}
} // namespace

TEST(Http, TokensDontFollowToAnotherServer)
{
    TestServer other("HTTP/1.1 200 OK\r\n\r\n");
    TestServer first("HTTP/1.1 302 Found\r\nLocation: " + other.Url("/there") + "\r\n\r\n");
    const auto call = Http::Send({.url = first.Url("/here"), .headers = {{"gameToken", "secret"}}});
    WaitFor(*call);
    first.Stop();
    other.Stop();
    EXPECT_EQ(call->status, 200);
    EXPECT_NE(first.asked.find("secret"), std::string::npos);
    EXPECT_EQ(other.asked.find("secret"), std::string::npos) << other.asked;
}

TEST(Http, TellsHowACallEnded)
{
    const std::string toFile = "HTTP/1.1 302 Found\r\nLocation: file:///etc/hostname\r\n\r\n";
    const std::string toItself = "HTTP/1.1 302 Found\r\nLocation: http://127.0.0.1:PORT/again\r\n\r\n";

    struct Case {
        const char* what;
        std::string reply;
        HttpRequest request;
        Failure failure;
        int32_t status;
        std::string error, body;
    };

    const Case cases[] = {
        {"a whole body", "HTTP/1.1 200 OK\r\nContent-Length: 3\r\n\r\nabc", {}, Failure::None, 200, "", "abc"},
        {"packed bytes stay packed",
         "HTTP/1.1 200 OK\r\nContent-Encoding: gzip\r\n\r\n\x1f\x8b?",
         {},
         Failure::None,
         200,
         "",
         "\x1f\x8b?"},
        {"nothing new", "HTTP/1.1 304 Not Modified\r\n\r\n", {}, Failure::None, 304, "", ""},
        {"an error page", "HTTP/1.1 404 Not Found\r\n\r\nsorry", {}, Failure::Status, 404, "404 Not Found", "sorry"},
        {"a body that ends early",
         "HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\nabc",
         {},
         Failure::Connection,
         200,
         "Transferred a partial file",
         ""},
        {"a long body",
         "HTTP/1.1 200 OK\r\n\r\nabcd",
         {.limit = 3},
         Failure::TooLong,
         200,
         "The reply is too long",
         ""},
        {"a body that claims to be long",
         "HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\na",
         {.limit = 3},
         Failure::TooLong,
         200,
         "The reply is too long",
         ""},
        {"no HTTP", "hello\r\n\r\n", {}, Failure::Protocol, 0, "Unsupported protocol", ""},
        {"a way out of HTTP", toFile, {}, Failure::Protocol, 302, "Unsupported protocol", ""},
        {"a circle", toItself, {}, Failure::Protocol, 302, "Number of redirects hit maximum amount", ""},
        {"silence", "", {.idleTimeout = 0.05}, Failure::Timeout, 0, "Timeout was reached", ""},
        {"silence, seen from the start", "", {.timeout = 0.05}, Failure::Timeout, 0, "Timeout was reached", ""},
        {"a file", "", {.url = "file:///etc/hostname"}, Failure::Protocol, 0, "Unsupported protocol", ""},
        {"no address", "", {.url = "http://"}, Failure::Protocol, 0, "URL using bad/illegal format or missing URL", ""},
        {"a method with more in it",
         "",
         {.method = "GET / HTTP/1.1\r\nX: y\r\n"},
         Failure::Protocol,
         0,
         "URL using bad/illegal format or missing URL",
         ""},
    };
    std::string logged;
    const Subscription log = Log::written.Subscribe([&](LogLevel, const std::string& line) { logged += line + "\n"; });
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        TestServer server(c.reply);
        HttpRequest request = c.request;
        if (request.url.empty())
            request.url = server.Url("/file?secret");
        const auto call = Http::Send(std::move(request));
        WaitFor(*call);
        EXPECT_EQ(call->failure, c.failure);
        EXPECT_EQ(call->status, c.status);
        EXPECT_EQ(call->error, c.error);
        EXPECT_EQ(call->body, c.body);
    }
    EXPECT_TRUE(std::regex_search(logged, std::regex("GET 127.0.0.1:[0-9]+/file: 404 Not Found\n")));
    for (const char* secret : {"secret", "sorry", "X: y"})
        EXPECT_EQ(logged.find(secret), std::string::npos);
}

// On a connection that was used before, the library sends a request again that has brought no reply.
TEST(Http, OnlyAnIdempotentOrderIsSentAgainUnasked)
{
    for (const auto& [isIdempotent, expected] : {std::pair(false, 2), std::pair(true, 3)}) {
        ForgetfulServer server;
        for (int32_t order = 0; order < 2; ++order) {
            const auto call =
                Http::Send({.method = "POST", .url = server.url, .body = "END", .isIdempotent = isIdempotent});
            WaitFor(*call);
            EXPECT_EQ(call->error, "");
        }
        EXPECT_EQ(server.requests, expected) << (isIdempotent ? "idempotent" : "not idempotent");
    }
}

TEST(Http, NobodyListens)
{
    TestServer server("-");
    server.Stop();
    const auto call = Http::Send({.url = server.Url("/")});
    WaitFor(*call);
    EXPECT_EQ(call->failure, Failure::Connection);
}

TEST(Http, OnlyOtherComputersAreAskedThroughAProxy)
{
    struct Case {
        std::string url, body;
    };

    TestServer proxy("HTTP/1.1 200 OK\r\n\r\nproxy");
    TestServer server("HTTP/1.1 200 OK\r\n\r\nserver");
    const Case cases[] = {
        {server.Url("/"), "server"},
        {"http://far.invalid/", "proxy"},
        {"http://127.0.0.2:1/", ""},
    };
    setenv("http_proxy", proxy.Url("").c_str(), 1);
    for (const char* variable : {"no_proxy", "NO_PROXY"}) {
        setenv("no_proxy", "", 1);
        setenv(variable, "127.0.0.2", 1);
        for (const Case& c : cases) {
            const auto call = Http::Send({.url = c.url});
            WaitFor(*call);
            EXPECT_EQ(call->body, c.body) << c.url << " with " << variable;
        }
    }
    for (const char* variable : {"http_proxy", "no_proxy", "NO_PROXY"})
        unsetenv(variable);
}

TEST(Http, SendsWhatItIsGivenAndNoMore)
{
    TestServer server("HTTP/1.1 200 OK\r\nSession-Id: 7\r\n\r\n");
    const auto call = Http::Send(
        {.method = "POST",
         .url = server.Url("/a?b=c"),
         .body = "body END",
         .headers = {{"X-One", "1"}, {"X-Empty", ""}, {"", "x"}, {"X-Two", "2\r\nX-Evil: 1"}, {"X\nEvil", "2"}}});
    WaitFor(*call);
    server.Stop();
    EXPECT_EQ(call->Header("session-ID"), "7");
    EXPECT_EQ(call->Header("Session"), "");
    EXPECT_EQ(server.asked, "POST /a?b=c HTTP/1.1\r\nHost: 127.0.0.1:" + std::to_string(server.port) +
                                "\r\nAccept: */*\r\nX-One: 1\r\nX-Empty:\r\nContent-Length: 8\r\n\r\nbody END");
}

TEST(Http, AnEndFromOutside)
{
    TestServer server("");
    const auto call = Http::Send({.url = server.Url("/")});
    while (server.requests == 0)
        std::this_thread::yield();
    EXPECT_FALSE(call->IsDone());
    std::thread([&] { call->Abort(); }).join();
    WaitFor(*call);
    EXPECT_EQ(call->failure, Failure::Aborted);
}

TEST(Http, HandsOverTheBodyInPieces)
{
    struct Case {
        const char* what;
        std::string status;
        bool wantsMore;
        Failure failure;
        std::string taken, body;
    };

    const Case cases[] = {
        {"all of it", "200 OK", true, Failure::None, "abc", ""},
        {"the receiver has enough", "200 OK", false, Failure::Aborted, "abc", ""},
        {"an error page is no file", "500 Oh", true, Failure::Status, "", "abc"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        TestServer server("HTTP/1.1 " + c.status + "\r\nContent-Length: 3\r\n\r\nabc");
        std::string taken;
        const auto call = Http::Send({.url = server.Url("/"), .onData = [&](std::string_view piece) {
                                          taken += piece;
                                          return c.wantsMore;
                                      }});
        WaitFor(*call);
        EXPECT_EQ(call->failure, c.failure);
        EXPECT_EQ(taken, c.taken);
        EXPECT_EQ(call->body, c.body);
        EXPECT_EQ(call->length, 3);
    }
}
