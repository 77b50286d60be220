#pragma once
#include <atomic>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
struct HttpRequest {
    std::string method = "GET", url, body;
    std::vector<std::pair<std::string, std::string>> headers; // one with a line break or NUL, or no name, is left out
    double timeout = 0, idleTimeout = 60;                     // seconds: for all of it (0: none), and without a byte
    size_t limit = 1u << 30;                                  // of the reply's body
    std::function<bool(std::string_view)> onData; // takes the body piece by piece, on the worker; false ends it
};

struct HttpCall { // its fields are valid once it is done
    enum class Failure { None, Aborted, Timeout, Connection, Status, Protocol, TooLong } failure = Failure::None;
    int32_t status = 0;
    std::string error, body;                       // error: empty on success; set for every status from 400 on
    std::atomic<int64_t> received = 0, length = 0; // valid at any time

    bool IsDone() const { return m_isDone.load(std::memory_order_acquire); }

    void Abort();                                    // from any thread
    std::string Header(std::string_view name) const; // whatever its letter case

private:
    friend struct HttpTransfer;
    std::vector<std::pair<std::string, std::string>> m_headers;
    std::atomic<bool> m_isDone = false, m_isAborted = false;
};

// Usable from any thread. The body of a status from 400 on is never handed to `onData`: it stands in `body`.
struct Http {
    static std::shared_ptr<HttpCall> Send(HttpRequest request);
}; // returns at once
} // namespace engine
