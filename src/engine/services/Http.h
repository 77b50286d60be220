#pragma once
#include <atomic>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
// What Http::Send is to ask of a server.
struct HttpRequest {
    std::string method = "GET";
    std::string url;
    std::string body;

    // A header is left out when it has no name or contains a line break or a NUL.
    // These headers do not follow a redirect to another server, since they may hold the player's tokens.
    std::vector<std::pair<std::string, std::string>> headers;

    // The seconds that the whole call may take. 0 means no limit.
    double timeout = 0;

    // The seconds that may pass without a byte being sent or received. 0 means no limit.
    double idleTimeout = 60;

    // The largest body of a reply that is accepted, in bytes.
    size_t limit = 1u << 30;

    // Has the answer 404 not logged as a warning.
    bool mayBeMissing = false;

    // Tells that the server carries the request out only once, however often it arrives. Any other request with a body
    // gets a connection of its own: on one that was used before, the HTTP library sends a lost request again by itself.
    bool isIdempotent = false;

    // When set, this receives the reply's body piece by piece, in place of HttpCall::body. It runs on the worker thread
    // that all calls share, and is destroyed before the call is done. Returning false or throwing aborts the call.
    // The body of a reply with a status of 400 or more always goes to HttpCall::body.
    std::function<bool(std::string_view)> onData;
};

// A request on its way, and then its result. Poll IsDone: until it is true, only `received`, `length` and Abort may be
// used, because the worker thread is still writing the rest.
struct HttpCall {
    enum class Failure {
        None,
        // Abort was called, or HttpRequest::onData ended the call.
        Aborted,
        // One of the request's two timeouts ran out.
        Timeout,
        // The server could not be reached, its certificate was refused, or the connection broke.
        Connection,
        // The server answered with a status of 400 or more.
        Status,
        // The request or the reply is malformed, or there were too many redirects.
        Protocol,
        // The reply's body exceeds HttpRequest::limit.
        TooLong,
    };

    Failure failure = Failure::None;

    // The HTTP status code, or 0 when no reply came.
    int32_t status = 0;

    // Describes the failure, for example "404 Not Found". It is empty on success.
    std::string error;

    // The body is empty after every failure but Failure::Status.
    std::string body;

    // The bytes of the body that have arrived so far.
    std::atomic<int64_t> received = 0;

    // The size of the body as the server announced it, or 0 while that is unknown.
    std::atomic<int64_t> length = 0;

    bool IsDone() const { return m_isDone.load(std::memory_order_acquire); }

    // Asks the worker to end the call, and returns before it has. May be called from any thread, and does nothing
    // once the call is done.
    void Abort();

    // Returns the reply's first header of that name, ignoring letter case, or an empty string.
    std::string Header(std::string_view name) const;

    bool HasHeader(std::string_view name) const;

private:
    friend struct HttpTransfer;

    std::vector<std::pair<std::string, std::string>> m_headers;
    std::atomic<bool> m_isDone = false;
    std::atomic<bool> m_isAborted = false;
};

// The HTTP client. It checks certificates, follows up to ten redirects to http and https only, and hands over bodies
// as they were sent, without decompressing them. A failure is logged with host, port and path, never with a header or a
// body.
struct Http {
    // Starts the request and returns at once, from any thread. Every failure shows in the call, which is never null.
    // Dropping the call does not abort it.
    static std::shared_ptr<HttpCall> Send(HttpRequest request);

    // The number of calls that are not done yet.
    static int32_t OpenCalls();
};
} // namespace engine
