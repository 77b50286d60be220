#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
struct HttpCall;
}

// Fetches one file from the delivery network, and offers the player a retry when that fails. It gets on only while it
// is polled: a routine waits for it with `co_await Until(request)`, and other callers use RunByItself.
class DownloadRequest : public std::enable_shared_from_this<DownloadRequest> {
public:
    using RecvCallback = std::function<void(std::string_view bytes)>;
    using ErrorCallback = std::function<void(const engine::HttpCall&)>;
    using Headers = std::vector<std::pair<std::string, std::string>>;

    // Makes the address unique, so that no cache answers. `received` runs only on success, possibly after a retry and
    // so after the request was reported as done. `failed` takes the place of the popup for an HTTP error.
    static std::shared_ptr<DownloadRequest> Start(std::string url, RecvCallback received = {},
                                                  ErrorCallback failed = {});

    // A request without callbacks shows a popup only when the device has no network.
    static std::shared_ptr<DownloadRequest> Start(std::string url, bool usingUniqueURL, Headers headers);

    ~DownloadRequest() { DisposeWWW(); }

    // Call it once a frame. The call that finds the attempt ended runs the callback or shows the popup.
    bool IsDone();

    // Has the web client's component poll the request, and keep it alive, until it is done.
    void RunByItself();

    // Stays false after a time-out and without a network. Then cWWW is null.
    bool IsError() const { return !Error.empty(); }

    const std::string& Url() const { return m_szUrl; }

    // The reply. Is null after every failure.
    const engine::HttpCall* cWWW() const { return m_cWWW.get(); }

    // Starts again, without the extra headers of the first attempt.
    void OnClickSendRetry();

    static void OnClickGameEnd();
    void DisposeWWW();

    std::string Error;

    // Runs in place of the popup when the server doesn't have the file.
    std::function<void()> onMissingFile;

private:
    static constexpr float m_fConnectionTimeOut = 30; // seconds for the whole file

    enum class Phase {
        UnderWay,

        // Goes on by itself after the player's retry.
        AwaitsAnswer,
        Finished,
    };

    void Init(std::string url, bool usingUniqueURL);
    void OnNoNetwork();
    void OnTimeOut();
    void OnFinished();

    // Asks the player whether to try again.
    void OfferRetry(std::function<void()> show);

    std::shared_ptr<engine::HttpCall> m_cWWW;
    std::string m_szUrl;
    Headers m_requestHeader;
    RecvCallback m_recvCallback;
    ErrorCallback m_errCallback;
    float m_fDuration = 0; // seconds
    Phase m_phase = Phase::Finished;
};
