#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>

namespace engine {
struct HttpCall;
}

// One HTTP call outside of the web API, which gives up after 15 seconds and shows the player nothing. A routine waits
// for it with `co_await Until(request)`.
class VyrHttpRequest {
public:
    using Fields = std::map<std::string, std::string>;

    // Sends the parameters, if there are any, as a form.
    static std::shared_ptr<VyrHttpRequest> RequestCommon(std::string method, std::string address, const Fields& headers,
                                                         const std::optional<Fields>& parameters);

    static std::shared_ptr<VyrHttpRequest> RequestCommon(std::string method, std::string address, const Fields& headers,
                                                         std::string body, const std::string& mediaType);

    bool IsDone() const;

    // The reply's body, whatever its status. Is empty while the call runs, and when no reply came.
    std::string Result() const;

private:
    static std::shared_ptr<VyrHttpRequest> Send(std::string method, std::string address, const Fields& headers,
                                                std::string body);

    std::shared_ptr<engine::HttpCall> m_call;
};
