#include "servers/HttpServer.h"

#include <future>
#include <list>

#include <httplib.h>

namespace servers {
namespace {
// A request that is held back keeps its thread, so a pool of fixed size could run dry.
class ThreadPerConnection : public httplib::TaskQueue {
public:
    // Newer versions of the library ask whether the task was accepted; older ones return nothing.
    using Accepted = decltype(std::declval<httplib::TaskQueue&>().enqueue({}));

    Accepted enqueue(std::function<void()> serve) override
    {
        m_running.remove_if(
            [](const auto& each) { return each.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
        m_running.push_back(std::async(std::launch::async, std::move(serve)));
        return Accepted(true);
    }

    void shutdown() override { m_running.clear(); }

private:
    std::list<std::future<void>> m_running;
};

std::string LowerHeaderName(std::string name)
{
    for (char& letter : name)
        letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    return name;
}

HttpServer::Request ReadHttpRequest(const httplib::Request& received)
{
    HttpServer::Request request{.method = received.method,
                                .path = received.path.substr(1),
                                .language = received.get_param_value("lang"),
                                .body = received.body};
    for (const auto& [name, value] : received.headers)
        request.headers[LowerHeaderName(name)] = value;
    return request;
}

// The library compresses a plain body for a client that allows it, but never one that a provider hands over.
void WriteHttpReply(HttpServer::Reply reply, httplib::Response& response)
{
    response.status = reply.status;
    for (const auto& [name, value] : reply.headers)
        response.set_header(name, value);
    if (reply.body.empty() && !reply.cut)
        return;
    const size_t announced = std::max<size_t>(reply.body.size(), 1);
    const auto body = std::make_shared<std::string>(std::move(reply.body));
    response.set_content_provider(announced, reply.contentType,
                                  [body, cut = reply.cut](size_t offset, size_t length, httplib::DataSink& sink) {
                                      return sink.write(body->data() + offset, cut ? length / 2 : length) && !cut;
                                  });
}
} // namespace

struct HttpServer::Listener : httplib::Server {
    // The library lets only five connections wait, and a client opens 32 at once.
    void WidenBacklog() { ::listen(svr_sock_, SOMAXCONN); }
};

std::string HttpServer::Request::Header(std::string name) const
{
    const auto found = headers.find(LowerHeaderName(std::move(name)));
    return found == headers.end() ? "" : found->second;
}

HttpServer::HttpServer(int32_t port, std::function<Reply(const Request&)> answer)
    : m_listener(std::make_unique<Listener>())
{
    const auto serve = [answer = std::move(answer)](const httplib::Request& request, httplib::Response& response) {
        WriteHttpReply(answer(ReadHttpRequest(request)), response);
    };
    m_listener->Get("/.*", serve).Post("/.*", serve);
    m_listener->new_task_queue = [] { return new ThreadPerConnection; };
    m_listener->set_tcp_nodelay(true);

    // An idle connection that is kept alive would delay the server's end by seconds.
    m_listener->set_keep_alive_max_count(1);

    if (port == 0)
        m_port = m_listener->bind_to_any_port("127.0.0.1");
    else if (m_listener->bind_to_port("127.0.0.1", port))
        m_port = port;
    if (m_port <= 0)
        throw std::runtime_error("port " + std::to_string(port) + " can't be opened");
    m_listener->WidenBacklog();
    m_thread = std::thread([this] { m_listener->listen_after_bind(); });

    // A server that is stopped before it runs would not notice.
    while (!m_listener->is_running())
        std::this_thread::yield();
}

HttpServer::~HttpServer()
{
    m_listener->stop();
    m_thread.join();
}

std::string HttpServer::Address() const
{
    return "http://127.0.0.1:" + std::to_string(m_port);
}
} // namespace servers
