#pragma once
#include "app/ui/Then.h"
#include "core/ids.h"
#include "core/ids/net.h"
#include "core/io/SecureKey.h"
#include "net/web/WebBody.h"
#include "net/web/WebPacket.h"

#include <map>
#include <optional>

namespace engine {
struct HttpCall;
}

// How a request behaves while it is under way.
struct WebOptions {
    // Shows the busy indicator, which also blocks taps and the back key.
    bool showIndicator = true;

    // Offers a retry or a restart after a failure. Without the popup, a failed request just ends.
    bool showRetryPopup = true;

    // Goes to the wallet platform's server instead of the game's.
    bool useQuilvex = false;

    bool bypassCrypt = false;

    // Runs after each attempt that brought no reply. A retry may still bring one afterwards.
    WebErrorCallback errorCallback{};

    // Has `errorCallback` run also when the reply can't be decoded.
    bool reportsUndecodable = false;

    // Lets the other requests of the queue go first, whenever they were made.
    bool goesLast = false;
};

// One request of the web API, from its finished body to its reply. WebPipeline queues, sends and polls it.
class NetworkRequest : public std::enable_shared_from_this<NetworkRequest> {
public:
    using Headers = std::map<std::string, std::string>;

    static constexpr std::string_view kJsonContentType = "application/json";
    static constexpr std::string_view kJsonContentTypeCipher = "application/cipher";
    static constexpr std::string_view kProtoContentType = "vyrorsolen/protobuf";
    static constexpr std::string_view kProtoContentTypeCipher = "vyrorsolen/cipher";
    static constexpr std::string_view kCompressed = "gzip";
    static constexpr std::string_view DefaultContentEncoding = "encoding";

    // The header by which a server recognises a request that it has carried out already. It then repeats its first
    // reply, and it sends the header back with every reply.
    static constexpr const char* kIdempotencyKey = "Idempotency-Key";

    // The name of the header that marks a compressed body. The server configuration may replace it.
    static inline std::string kContentEncoding{DefaultContentEncoding};

    // Is true while a web request waits for the player's answer to the network error popup.
    static inline bool m_onNetworkError = false;

    // Builds the body at once, with the present cipher of the publisher's session.
    NetworkRequest(std::string url, std::string_view jsonText, WebResponseCallback callback, WebOptions options);

    ~NetworkRequest() { Enter(Phase::Finished); }

    const std::string& Url() const { return m_url; }

    bool UseQuilvex() const { return m_options.useQuilvex; }

    bool IsShowIndicator() const;

    bool GoesLast() const { return m_options.goesLast; }

    // See WebCall::InBackground.
    void MoveToBackground();

    // Tells whether the request is finished, so that the queue may advance.
    bool IsDirty() const { return m_phase == Phase::Finished; }

    // Puts `base` in front of a bare path. Returns false for an address that is already whole.
    bool SetBaseUrl(std::string_view base);

    // Joins with one "/". An empty base leaves the bare path, and a base with a query is taken as it stands.
    static std::string JoinUrl(std::string_view base, std::string_view path);

    // Starts an attempt. The request's own headers are laid over `headers`.
    void Send(Headers headers);

    // Call it once a frame. The call that finds the attempt ended runs a callback or shows the popup.
    bool IsDone();

    void OnClickSendRetry();
    void OnClickGameEnd();

    // Decodes the reply and hands it to the callback.
    void EndRequest(std::string body, std::string_view contentType, bool isCompressed);

    // Runs after the error of a refused request has been shown, with its result code.
    Then<int32_t> refused;

    // What OK does in the popup of a result code that has no handling of its own.
    std::function<void()> errorOkAction;

private:
    using DetailReason = ids::Controller_NetworkError_ErrorReason_DetailReason;

    enum class Phase {
        // Hasn't been sent yet.
        Waiting,
        UnderWay,

        // Holds the queue until the player has retried it or restarted the game.
        AwaitsAnswer,

        // Lets the queue advance. A request whose reply could not be decoded may still be retried.
        Finished,
    };

    static constexpr int32_t m_fConnectionTimeOut = 19; // seconds

    // Ends the attempt of the phase before.
    void Enter(Phase phase);
    void SetJsonData(std::string_view text);
    void SetHTTPHeader(Headers& headers) const;
    void EnableIndicator(bool show) const;
    bool HasTimedOut() const;
    void ReceiveReply(engine::HttpCall& call);
    void CommonPostProcess(const WebPacket& packet);
    void AskWhatIsOwned();
    void ShowWWWErrorPopup(std::string_view error);
    void FailAttempt(DetailReason detail, const std::string& text);
    void ProcessFailedResponse(DetailReason detail);
    void OfferRetry(DetailReason detail, const std::string& text);

    std::string m_url;

    // All attempts send the same key, also those that the HTTP library makes by itself.
    const std::string m_idempotencyKey;

    WebResponseCallback m_callback;
    WebOptions m_options;

    // Encrypts the body and decrypts the reply.
    std::optional<SecureKey> m_cipher;

    // Is empty when the body could not be built.
    std::optional<WebBody> m_body;

    Phase m_phase = Phase::Waiting;

    // The attempt. Is null in every phase but UnderWay.
    std::shared_ptr<engine::HttpCall> m_web;
    double m_secondsUnderWay = 0;

    // Whether an attempt has brought no reply, or none that could be read. The server may have carried it out all the
    // same.
    bool m_hasLostReply = false;

    // Whether the last reply came from a server that knows the key, and so has carried out no attempt a second time.
    bool m_isKeyKnown = false;
};
