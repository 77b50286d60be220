#include "net/web/WebPipeline.h"

#include "app/services/GameDefine.h"
#include "app/ui/UIManager.h"
#include "core/ids/scenes.h"
#include "engine/services/Http.h"
#include "net/NetworkManager.h"
#include "net/web/NetworkRequest.h"
#include "net/web/calls/RenewCalls.h"

#include <nlohmann/json.hpp>

// Requests name their members without underscores: "FriendCount_" travels as "FriendCount".
static Json WithoutUnderscores(Json json)
{
    if (json.is_array())
        for (Json& entry : json)
            entry = WithoutUnderscores(std::move(entry));
    if (!json.is_object())
        return json;
    Json renamed = Json::object();
    for (const auto& [name, value] : json.items()) {
        std::string key = name;
        std::erase(key, '_');
        renamed[key] = WithoutUnderscores(std::move(value));
    }
    return renamed;
}

void WebPipeline::SetBaseUrl(std::string baseUrl, std::string quilvexUrl)
{
    m_baseUrl = std::move(baseUrl);
    m_quilvexUrl = std::move(quilvexUrl);
    if (m_baseUrl.empty() || m_networkRequestQueue.empty())
        return;
    for (const RequestPtr& request : m_networkRequestQueue)
        request->SetBaseUrl(request->UseQuilvex() ? m_quilvexUrl : m_baseUrl);
    if (!IsInFlight())
        SendNext();
}

std::string WebPipeline::GetUrl(std::string_view path, bool useQuilvex) const
{
    return NetworkRequest::JoinUrl(useQuilvex ? m_quilvexUrl : m_baseUrl, path);
}

WebCall WebPipeline::SendPacketProto(std::string_view path, const void* message, const TypeInfo& type,
                                     WebResponseCallback callback, WebOptions options)
{
    const std::string text =
        WithoutUnderscores(WriteJson(message, type)).dump(-1, ' ', false, Json::error_handler_t::replace);
    return SendRequest(CreateJsonRequest(path, text, std::move(callback), std::move(options)));
}

WebCall WebPipeline::SendPacketJson_BypassCrypt(std::string_view path, std::string_view jsonText,
                                                WebResponseCallback callback, WebOptions options)
{
    options.bypassCrypt = true;
    return SendRequest(CreateJsonRequest(path, jsonText, std::move(callback), std::move(options)));
}

WebPipeline::RequestPtr WebPipeline::CreateJsonRequest(std::string_view path, std::string_view jsonText,
                                                       WebResponseCallback callback, WebOptions options) const
{
    std::string url = GetUrl(path, options.useQuilvex);
    return std::make_shared<NetworkRequest>(std::move(url), jsonText, std::move(callback), std::move(options));
}

WebCall WebPipeline::SendRequest(RequestPtr request)
{
    if (NetworkManager::IsReceivedUserKick)
        return {};
    const WebCall call(request);
    if (!m_baseUrl.empty() && !m_currentRequest)
        SendRequestImmediately(std::move(request));
    else
        m_networkRequestQueue.push_back(std::move(request));
    CoverScreen();
    return call;
}

void WebPipeline::InternalResendRequest(RequestPtr request)
{
    if (request != m_currentRequest && IsInFlight())
        m_networkRequestQueue.push_front(std::move(request));
    else
        SendRequestImmediately(std::move(request));
}

void WebPipeline::SendRequestImmediately(RequestPtr request)
{
    if (NetworkManager::IsReceivedUserKick)
        return;
    request = CheckRequestTime(std::move(request));
    m_currentRequest = request;
    request->Send(m_requestHeader);
}

// Once the server's day has turned, the daily renewal goes in front of the request.
WebPipeline::RequestPtr WebPipeline::CheckRequestTime(RequestPtr request)
{
    if (!RenewCalls::ResetTimePassed())
        return request;
    m_networkRequestQueue.push_front(std::move(request));
    RenewCalls::SetDailyRenewTime(GameDefine::dtServerTimeNow());
    return RenewCalls::Get_PlayerDailyRenew();
}

bool WebPipeline::IsInFlight() const
{
    return m_currentRequest && !m_currentRequest->IsDirty();
}

void WebPipeline::SendNext()
{
    auto place = std::ranges::find_if_not(m_networkRequestQueue, &NetworkRequest::GoesLast);
    if (place == m_networkRequestQueue.end())
        place = m_networkRequestQueue.begin();
    RequestPtr next = std::move(*place);
    m_networkRequestQueue.erase(place);
    SendRequestImmediately(std::move(next));
}

void WebPipeline::StepQueue()
{
    if (!m_currentRequest)
        return;
    if (IsInFlight())
        m_currentRequest->IsDone();
    else if (m_networkRequestQueue.empty())
        m_currentRequest = nullptr;
    else
        SendNext();
    CoverScreen();
}

bool WebPipeline::IsRequestLock() const
{
    return m_currentRequest && (m_currentRequest->IsShowIndicator() || IsCoveringRequestQueued());
}

bool WebPipeline::IsCoveringRequestQueued() const
{
    return std::ranges::any_of(m_networkRequestQueue, &NetworkRequest::IsShowIndicator);
}

// A request that waits its turn counts too. Otherwise a second tap behind a silent request, such as the lobby's
// renewal, would queue the same purchase again.
bool WebPipeline::CoversScreen() const
{
    if (!m_currentRequest || NetworkRequest::m_onNetworkError || NetworkManager::IsReceivedUserKick)
        return false;
    return (IsInFlight() && m_currentRequest->IsShowIndicator()) || IsCoveringRequestQueued();
}

bool WebPipeline::IsScreenCovered()
{
    return NetworkManager::HasWEB() && NetworkManager::WEB<WebPipeline>()->CoversScreen();
}

// The loading screen has its own cover, and the indicator comes back after it.
void WebPipeline::CoverScreen() const
{
    if (CoversScreen())
        UIManager::Instance->ShowIndicator(true, IndicatorCall::WEB);
}

void WebPipeline::SetSessionID(const HttpCall* reply)
{
    if (reply && !reply->HasHeader(kHeaderSessionId))
        return;
    std::string id = reply ? reply->Header(kHeaderSessionId) : std::string();
    if (id.empty())
        m_requestHeader.erase(kHeaderSessionId);
    else
        m_requestHeader[kHeaderSessionId] = std::move(id);
}

// --- Nothing calls these yet ---

std::string WebPipeline::SessionID() const
{
    return ExistSessionID() ? m_requestHeader.at(kHeaderSessionId) : std::string();
}
