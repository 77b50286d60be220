#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <thread>

namespace servers {
// Serves GET and POST on 127.0.0.1, each request on a thread of its own.
class HttpServer {
public:
    struct Request {
        // Returns an empty text for a header that is absent. Letter case doesn't matter.
        std::string Header(std::string name) const;

        std::string method;

        // The path without its first "/" and without the query.
        std::string path;

        // The language that the query asks for as "lang", such as "de".
        std::string language;
        std::string body;

        // The names are in lower case.
        std::map<std::string, std::string> headers;
    };

    struct Reply {
        int32_t status = 200;
        std::string body;
        std::string contentType = "application/octet-stream";
        std::map<std::string, std::string> headers;

        // Announces the whole body, sends half of it and closes the connection.
        bool cut = false;
    };

    // Port 0 takes a free one. Throws std::runtime_error when the port can't be had.
    HttpServer(int32_t port, std::function<Reply(const Request&)> answer);

    // Waits for the requests that are being answered.
    ~HttpServer();

    // For example "http://127.0.0.1:40111".
    std::string Address() const;

private:
    struct Listener;

    std::unique_ptr<Listener> m_listener;
    int32_t m_port = 0;
    std::thread m_thread;
};
} // namespace servers
