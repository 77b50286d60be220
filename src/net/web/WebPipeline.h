#pragma once
#include "net/web/WebCall.h"

#include <array>
#include <deque>
#include <map>
#include <string>
#include <string_view>

class NetworkRequest;
struct WebOptions;
struct WebResponseCallback;

namespace engine {
struct HttpCall;
struct TypeInfo;
} // namespace engine

// The queue of web requests. One request is in flight at a time, and the others wait in the order they were made. Those
// in the background and log records let all others go first.
// Nothing leaves before the base address is known, or after the player was kicked.
class WebPipeline {
public:
    using RequestPtr = std::shared_ptr<NetworkRequest>;

    static constexpr const char* kHeaderSessionId = "Session-Id";
    static constexpr std::string_view EmptyJson = "{}";

    // Completes the addresses of the waiting requests and starts the first. An empty `baseUrl` leaves them waiting.
    void SetBaseUrl(std::string baseUrl, std::string quilvexUrl);

    std::string GetUrl(std::string_view path, bool useQuilvex) const;

    // Queues a message as JSON. Post, in Post.h, is the convenient form.
    WebCall SendPacketProto(std::string_view path, const void* message, const engine::TypeInfo& type,
                            WebResponseCallback callback, WebOptions options);

    // Queues a finished text without encrypting it.
    WebCall SendPacketJson_BypassCrypt(std::string_view path, std::string_view jsonText, WebResponseCallback callback,
                                       WebOptions options);

    // Builds a request without queueing it.
    RequestPtr CreateJsonRequest(std::string_view path, std::string_view jsonText, WebResponseCallback callback,
                                 WebOptions options) const;

    WebCall SendRequest(RequestPtr request);

    // Sends a failed request again: at once, or next if another one is in flight.
    void InternalResendRequest(RequestPtr request);

    // Is true while a request with the busy indicator is current, or waits behind one without. The back key is ignored
    // meanwhile.
    bool IsRequestLock() const;

    // Is true while a request with the busy indicator is under way or waits its turn. Nothing can hide the indicator
    // then, so a second tap can't send a purchase again. A question about a failed request can be answered.
    bool CoversScreen() const;

    // The same for whoever doesn't know whether there is a web client yet.
    static bool IsScreenCovered();

    // Is true when no request is in flight or waiting.
    bool IsIdle() const { return !m_currentRequest && m_networkRequestQueue.empty(); }

    bool ExistSessionID() const { return m_requestHeader.contains(kHeaderSessionId); }

    // Takes the session id from a reply that names one. Null, or an empty id, drops it.
    void SetSessionID(const engine::HttpCall* reply);

    // Whether the last reply of the game's server, or of the wallet platform's, has brought the header Idempotency-Key
    // back. Such a server carries a repeated request out only once.
    bool KnowsKeys(bool quilvex) const { return m_knowsKeys[quilvex]; }

    void SetKnowsKeys(bool quilvex, bool value) { m_knowsKeys[quilvex] = value; }

    // Nothing calls this yet.
    std::string SessionID() const;

protected:
    void StepQueue();

private:
    bool IsInFlight() const;
    bool IsCoveringRequestQueued() const;
    void CoverScreen() const;
    void SendNext();
    void SendRequestImmediately(RequestPtr request);
    RequestPtr CheckRequestTime(RequestPtr request);

    std::deque<RequestPtr> m_networkRequestQueue;

    // The request in flight, or the last one until the queue advances.
    RequestPtr m_currentRequest;

    // The headers that all requests share. The servers expect the cookie to stay empty.
    std::map<std::string, std::string> m_requestHeader{{"playerId", ""}, {"gameToken", ""}, {"Cookie", ""}};

    std::string m_baseUrl;
    std::string m_quilvexUrl;

    // The game's server comes first.
    std::array<bool, 2> m_knowsKeys{};
};
