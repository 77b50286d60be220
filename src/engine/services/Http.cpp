#include "engine/services/Http.h"

#include "engine/base/Log.h"

#include <chrono>
#include <csignal>
#include <list>
#include <mutex>
#include <thread>

#include <curl/curl.h>
#include <strings.h>

namespace engine {
static std::atomic<int32_t> s_openHttpCalls = 0;

// A download takes this many bytes from its socket at once. The library's 16 KB would cost a round of polling each.
static constexpr long DownloadBufferSize = 256 << 10;

using Time = std::chrono::steady_clock;

// One call on its way. Lives on the worker thread; only the call itself is shared.
struct HttpTransfer {
    HttpRequest request;
    std::shared_ptr<HttpCall> call;
    CURL* curl = curl_easy_init();
    curl_slist* headers = nullptr;
    curl_slist* generalHeaders = nullptr;              // without those of the request
    HttpCall::Failure ended = HttpCall::Failure::None; // why we ended it ourselves
    std::string reason;                                // "404 Not Found", as the server says
    char explanation[CURL_ERROR_SIZE] = {};            // the library's, in its own words
    Time::time_point lastByte = Time::now();
    int64_t moved = 0;

    HttpTransfer(HttpRequest asked, std::shared_ptr<HttpCall> answer)
        : request(std::move(asked)), call(std::move(answer))
    {}

    HttpTransfer(const HttpTransfer&) = delete;

    ~HttpTransfer()
    {
        curl_easy_cleanup(curl);
        curl_slist_free_all(headers);
        curl_slist_free_all(generalHeaders);
    }

    template <class T>
    void Set(CURLoption option, T value)
    {
        curl_easy_setopt(curl, option, value);
    }

    bool Prepare();
    void AddHeaders();
    void ChooseMethod();
    void Finish(CURLcode code);
    std::string Address() const;
    bool IsElsewhere(const std::string& target) const;

    size_t TakeHeader(std::string_view line);
    size_t TakeBody(std::string_view piece);

    bool IsAborted() const { return call->m_isAborted; }

    Time::time_point Deadline() const
    {
        if (request.idleTimeout <= 0)
            return Time::time_point::max();
        return lastByte + std::chrono::milliseconds(static_cast<int64_t>(std::min(request.idleTimeout, 1e6) * 1000));
    }

    static size_t OnHeader(char* data, size_t, size_t size, HttpTransfer* self)
    {
        return self->TakeHeader({data, size});
    }

    static size_t OnBody(char* data, size_t, size_t size, HttpTransfer* self) { return self->TakeBody({data, size}); }

    static int OnProgress(HttpTransfer* self, curl_off_t, curl_off_t down, curl_off_t, curl_off_t up)
    {
        if (self->moved == down + up)
            return 0;
        self->moved = down + up;
        self->lastByte = Time::now();
        return 0;
    }
};

static bool IsOneLine(std::string_view text)
{
    return text.find_first_of(std::string_view("\r\n\0", 3)) == text.npos;
}

static bool IsMethod(std::string_view text)
{
    return !text.empty() && text.find_first_not_of("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz") == text.npos;
}

void HttpTransfer::AddHeaders()
{
    bool hasType = false;
    const auto add = [this](const std::string& line) { headers = curl_slist_append(headers, line.c_str()); };
    for (const auto& [name, value] : request.headers) {
        if (name.empty() || !IsOneLine(name) || !IsOneLine(value))
            continue;
        hasType |= strcasecmp(name.c_str(), "Content-Type") == 0;
        add(value.empty() ? name + ";" : name + ": " + value);
    }
    add("Expect:"); // these two would be sent unasked
    if (!hasType)
        add("Content-Type:");
    Set(CURLOPT_HTTPHEADER, headers);
    generalHeaders = curl_slist_append(curl_slist_append(nullptr, "Expect:"), "Content-Type:");
}

// Whether a redirect leads to another server than the one that was asked.
bool HttpTransfer::IsElsewhere(const std::string& target) const
{
    const auto serverOf = [](CURLU* url) {
        std::string server;
        for (const CURLUPart part : {CURLUPART_SCHEME, CURLUPART_HOST, CURLUPART_PORT}) {
            char* text = nullptr;
            if (curl_url_get(url, part, &text, CURLU_DEFAULT_PORT) == CURLUE_OK)
                server += std::string(text) + " ";
            curl_free(text);
        }
        return server;
    };
    const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> url(curl_url(), curl_url_cleanup);
    if (curl_url_set(url.get(), CURLUPART_URL, request.url.c_str(), 0) != CURLUE_OK)
        return true;
    const std::string asked = serverOf(url.get());
    return curl_url_set(url.get(), CURLUPART_URL, target.c_str(), 0) != CURLUE_OK || serverOf(url.get()) != asked;
}

void HttpTransfer::ChooseMethod()
{
    const std::string& method = request.method;
    if (method == "HEAD")
        return Set(CURLOPT_NOBODY, 1L);
    if (method == "POST" || !request.body.empty()) {
        Set(CURLOPT_FRESH_CONNECT, request.isIdempotent ? 0L : 1L);
        Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
        Set(CURLOPT_POSTFIELDS, request.body.data());
    }
    if (method != "GET" && method != "POST")
        Set(CURLOPT_CUSTOMREQUEST, method.c_str());
    else if (method == "GET" && !request.body.empty())
        Set(CURLOPT_CUSTOMREQUEST, "GET");
}

// The hosts that are asked directly although the environment names a proxy. To a proxy, localhost is itself.
static std::string HostsWithoutProxy()
{
    const char* variable = std::getenv("no_proxy");

    // To libcurl, too, an empty variable is none.
    if (!variable || !*variable)
        variable = std::getenv("NO_PROXY");
    const std::string hosts = variable ? variable : "";
    return hosts == "*" ? hosts : "localhost,127.0.0.1,::1," + hosts;
}

// False when the request can't be written as it is.
bool HttpTransfer::Prepare()
{
    if (!IsMethod(request.method) || !IsOneLine(request.url))
        return false;

    Set(CURLOPT_URL, request.url.c_str());
    Set(CURLOPT_NOPROXY, HostsWithoutProxy().c_str());
    Set(CURLOPT_PROTOCOLS_STR, "http,https");
    Set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    Set(CURLOPT_FOLLOWLOCATION, 1L);
    Set(CURLOPT_MAXREDIRS, 10L);
    Set(CURLOPT_SSL_VERIFYPEER, 1L);
    Set(CURLOPT_SSL_VERIFYHOST, 2L);
    Set(CURLOPT_NOSIGNAL, 1L);
    Set(CURLOPT_QUICK_EXIT, 1L); // else a name that is still looked up would hold up all the others
    if (request.timeout > 0)
        Set(CURLOPT_TIMEOUT_MS, static_cast<long>(std::clamp(request.timeout * 1000, 1.0, 1e9)));
    if (request.onData)
        Set(CURLOPT_BUFFERSIZE, DownloadBufferSize);
    Set(CURLOPT_HEADERFUNCTION, OnHeader);
    Set(CURLOPT_HEADERDATA, this);
    Set(CURLOPT_WRITEFUNCTION, OnBody);
    Set(CURLOPT_WRITEDATA, this);
    Set(CURLOPT_XFERINFOFUNCTION, OnProgress);
    Set(CURLOPT_XFERINFODATA, this);
    Set(CURLOPT_NOPROGRESS, 0L);
    Set(CURLOPT_PRIVATE, this);
    Set(CURLOPT_ERRORBUFFER, explanation);
    ChooseMethod();
    AddHeaders();
    return true;
}

size_t HttpTransfer::TakeHeader(std::string_view line)
{
    lastByte = Time::now();
    const size_t size = line.size();
    line = line.substr(0, line.find_last_not_of(" \t\r\n") + 1);
    if (line.starts_with("HTTP/")) { // another reply begins: what came before was a redirect
        call->m_headers.clear();
        reason = line.substr(std::min(line.find(' ') + 1, line.size()));
        return size;
    }
    const size_t colon = line.find(':');
    if (colon == line.npos)
        return size;
    const size_t value = line.find_first_not_of(" \t", colon + 1);
    const auto& [name, text] =
        call->m_headers.emplace_back(line.substr(0, colon), value == line.npos ? "" : line.substr(value));
    // The request's headers may hold the player's tokens: they go to nobody else.
    if (strcasecmp(name.c_str(), "Location") == 0 && IsElsewhere(text))
        Set(CURLOPT_HTTPHEADER, generalHeaders);
    return size;
}

size_t HttpTransfer::TakeBody(std::string_view piece)
{
    long status = 0;
    curl_off_t length = 0;
    curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
    curl_easy_getinfo(curl, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
    call->length = std::max<int64_t>(length, 0);
    const uint64_t total = static_cast<uint64_t>(call->received) + piece.size();
    if (std::max<uint64_t>(total, call->length) > request.limit) {
        ended = HttpCall::Failure::TooLong;
        return 0;
    }
    try {
        if (!request.onData || status >= 400) {
            call->body += piece;
        } else if (!request.onData(piece)) {
            ended = HttpCall::Failure::Aborted;
            return 0;
        }
    } catch (...) {
        LogException("the receiver of an HTTP reply");
        ended = HttpCall::Failure::Aborted;
        return 0;
    }
    call->received = static_cast<int64_t>(total);
    lastByte = Time::now(); // the receiver may have taken its time
    return piece.size();
}

static HttpCall::Failure FailureOf(CURLcode code)
{
    switch (code) {
    case CURLE_OK: return HttpCall::Failure::None;
    case CURLE_OPERATION_TIMEDOUT: return HttpCall::Failure::Timeout;
    case CURLE_UNSUPPORTED_PROTOCOL:
    case CURLE_URL_MALFORMAT:
    case CURLE_TOO_MANY_REDIRECTS:
    case CURLE_WEIRD_SERVER_REPLY:
    case CURLE_HTTP2:
    case CURLE_HTTP2_STREAM:
    case CURLE_BAD_CONTENT_ENCODING: return HttpCall::Failure::Protocol;
    default: return HttpCall::Failure::Connection;
    }
}

// Host, port and path: the rest of an address may hold secrets.
std::string HttpTransfer::Address() const
{
    CURLU* url = curl_url();
    char *host = nullptr, *port = nullptr, *path = nullptr;
    std::string address = "an unreadable address";
    if (curl_url_set(url, CURLUPART_URL, request.url.c_str(), 0) == CURLUE_OK &&
        curl_url_get(url, CURLUPART_HOST, &host, 0) == CURLUE_OK &&
        curl_url_get(url, CURLUPART_PATH, &path, 0) == CURLUE_OK) {
        const bool hasPort = curl_url_get(url, CURLUPART_PORT, &port, 0) == CURLUE_OK;
        address = fmt::format("{}{}{}{}", host, hasPort ? ":" : "", hasPort ? port : "", path);
    }
    curl_free(host);
    curl_free(port);
    curl_free(path);
    curl_url_cleanup(url);
    return address;
}

void HttpTransfer::Finish(CURLcode code)
{
    using Failure = HttpCall::Failure;
    long status = 0;
    curl_off_t length = 0;
    curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
    curl_easy_getinfo(curl, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
    call->status = static_cast<int32_t>(status);
    call->length = std::max<int64_t>(length, 0);

    call->failure = ended != Failure::None ? ended : FailureOf(code);
    if (call->failure == Failure::None && status >= 400)
        call->failure = Failure::Status;
    switch (call->failure) {
    case Failure::None: break;
    case Failure::Status: call->error = reason; break;
    case Failure::Aborted: call->error = "Aborted"; break;
    case Failure::Timeout: call->error = "Timeout was reached"; break;
    case Failure::TooLong: call->error = "The reply is too long"; break;
    default: call->error = curl_easy_strerror(code);
    }

    // The general text doesn't tell an expired certificate from one of another host or of an unknown authority.
    if (code == CURLE_PEER_FAILED_VERIFICATION && *explanation)
        call->error = explanation;
    if (call->failure != Failure::None && call->failure != Failure::Status)
        call->body.clear(); // half of it is nothing
    const bool isExpected = request.mayBeMissing && status == 404;
    if (call->failure != Failure::None && call->failure != Failure::Aborted && !isExpected)
        Log::Warning("{} {}: {}", IsMethod(request.method) ? request.method : "HTTP", Address(), call->error);
    request = {}; // what its receiver holds ends before anybody hears of the end
    call->m_isDone.store(true, std::memory_order_release);
    --s_openHttpCalls;
}

namespace {
// All transfers share one thread; nothing in it waits for a single one.
class Worker {
public:
    Worker()
    {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        m_multi = curl_multi_init();
        m_thread = std::thread([this] { Run(); });
    }

    ~Worker()
    {
        m_stops = true;
        Wake();
        m_thread.join();
        curl_multi_cleanup(m_multi);
    }

    void Add(std::unique_ptr<HttpTransfer> transfer)
    {
        {
            const std::lock_guard lock(m_mutex);
            m_added.push_back(std::move(transfer));
        }
        Wake();
    }

    void Wake() { curl_multi_wakeup(m_multi); }

private:
    using Transfers = std::list<std::unique_ptr<HttpTransfer>>;

    void Run()
    {
        sigset_t pipe; // a peer that hangs up must not end the program
        sigemptyset(&pipe);
        sigaddset(&pipe, SIGPIPE);
        pthread_sigmask(SIG_BLOCK, &pipe, nullptr);
        while (!m_stops) {
            StartAdded();
            int running = 0;
            curl_multi_perform(m_multi, &running);
            FinishDone();
            curl_multi_poll(m_multi, nullptr, 0, EndLate(), nullptr);
        }
        StartAdded();
        while (!m_running.empty())
            End(m_running.begin(), HttpCall::Failure::Aborted);
    }

    void StartAdded()
    {
        Transfers added;
        {
            const std::lock_guard lock(m_mutex);
            added.swap(m_added);
        }
        for (auto& transfer : added) {
            if (!transfer->Prepare())
                transfer->Finish(CURLE_URL_MALFORMAT);
            else if (curl_multi_add_handle(m_multi, transfer->curl) != CURLM_OK)
                transfer->Finish(CURLE_FAILED_INIT);
            else
                m_running.push_back(std::move(transfer));
        }
    }

    void FinishDone()
    {
        int left = 0;
        while (const CURLMsg* message = curl_multi_info_read(m_multi, &left)) {
            if (message->msg != CURLMSG_DONE)
                continue;
            const CURLcode code = message->data.result;
            HttpTransfer* done = nullptr;
            curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &done);
            End(std::find_if(m_running.begin(), m_running.end(), [&](const auto& each) { return each.get() == done; }),
                done->ended, code);
        }
    }

    // Ends those that were aborted or stand still. The milliseconds until the next one could be late.
    int EndLate()
    {
        const Time::time_point now = Time::now();
        Time::time_point next = now + std::chrono::seconds(10);
        for (auto each = m_running.begin(); each != m_running.end();) {
            const auto current = each++;
            if ((*current)->IsAborted())
                End(current, HttpCall::Failure::Aborted);
            else if ((*current)->Deadline() <= now)
                End(current, HttpCall::Failure::Timeout);
            else
                next = std::min(next, (*current)->Deadline());
        }
        return static_cast<int>(std::chrono::ceil<std::chrono::milliseconds>(next - now).count());
    }

    void End(Transfers::iterator transfer, HttpCall::Failure why, CURLcode code = CURLE_OK)
    {
        const std::unique_ptr<HttpTransfer> ended = std::move(*transfer);
        m_running.erase(transfer);
        curl_multi_remove_handle(m_multi, ended->curl);
        ended->ended = why;
        ended->Finish(code);
    }

    CURLM* m_multi = nullptr;
    std::mutex m_mutex;
    Transfers m_added, m_running; // m_running: only the worker's
    std::atomic<bool> m_stops = false;
    std::thread m_thread;
};

Worker& TheWorker()
{
    static Worker worker;
    return worker;
}
} // namespace

void HttpCall::Abort()
{
    if (IsDone())
        return;
    m_isAborted = true;
    TheWorker().Wake();
}

static bool IsHeaderNamed(std::string_view header, std::string_view name)
{
    return header.size() == name.size() && strncasecmp(header.data(), name.data(), name.size()) == 0;
}

std::string HttpCall::Header(std::string_view name) const
{
    for (const auto& [each, value] : m_headers)
        if (IsHeaderNamed(each, name))
            return value;
    return {};
}

bool HttpCall::HasHeader(std::string_view name) const
{
    return std::ranges::any_of(m_headers, [name](const auto& header) { return IsHeaderNamed(header.first, name); });
}

int32_t Http::OpenCalls()
{
    return s_openHttpCalls;
}

std::shared_ptr<HttpCall> Http::Send(HttpRequest request)
{
    auto call = std::make_shared<HttpCall>();
    ++s_openHttpCalls;
    TheWorker().Add(std::make_unique<HttpTransfer>(std::move(request), call));
    return call;
}
} // namespace engine
