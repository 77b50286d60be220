#include "net/web/NetworkRequest.h"

#include "app/scenes/SceneManager.h"
#include "app/scenes/TimedScreens.h"
#include "app/ui/UIManager.h"
#include "core/ids/scenes.h"
#include "core/io/SecureRandom.h"
#include "core/text/StringExts.h"
#include "data/messages/MessageBase.h"
#include "economy/fighters/FatigueUpdater.h"
#include "engine/services/Http.h"
#include "engine/system/Application.h"
#include "engine/system/Clock.h"
#include "lobby/achievements/AchievementManager.h"
#include "net/Controller_NetworkError.h"
#include "net/NetworkManager.h"
#include "net/RetryQuestion.h"
#include "net/web/WebPipeline.h"
#include "net/web/WebResults.h"
#include "net/web/calls/ItemCalls.h"
#include "net/web/calls/PlayerCalls.h"
#include "net/web/calls/RenewCalls.h"
#include "sdk/session/Session.h"

namespace {
const bool s_resetsRequestStatics = OnReset([] {
    NetworkRequest::m_onNetworkError = false;
    NetworkRequest::kContentEncoding = NetworkRequest::DefaultContentEncoding;
});

enum class Decryption { None, BeforeUnpacking, AfterUnpacking };

// How the replies of one content type are decoded.
struct ContentHandler {
    std::string_view contentType;
    WebPacket::Format format;
    Decryption decryption;
};

constexpr ContentHandler s_contentHandlers[] = {
    {NetworkRequest::kJsonContentType, WebPacket::Format::Json, Decryption::None},
    {NetworkRequest::kJsonContentTypeCipher, WebPacket::Format::Json, Decryption::BeforeUnpacking},
    {NetworkRequest::kProtoContentType, WebPacket::Format::Protobuf, Decryption::None},
    {NetworkRequest::kProtoContentTypeCipher, WebPacket::Format::Protobuf, Decryption::AfterUnpacking},
};

const ContentHandler* FindContentHandler(std::string_view contentType)
{
    for (const ContentHandler& handler : s_contentHandlers)
        if (StringExts::EqualsIgnoreCase(handler.contentType, contentType))
            return &handler;
    return nullptr;
}

// Returns the content type without its parameters.
std::string GetContentType(const HttpCall& call)
{
    std::string type = call.Header("Content-Type");
    type.resize(std::min(type.find(';'), type.size()));
    type.erase(type.find_last_not_of(" \t") + 1);
    type.erase(0, type.find_first_not_of(" \t"));
    return type;
}

bool DecryptReply(std::string& bytes, const std::optional<SecureKey>& cipher)
{
    if (!cipher)
        return true;
    std::string decrypted;
    if (!SecureKey::Decrypt(bytes, cipher->encryptionKey, cipher->iv, decrypted))
        return false;
    bytes = std::move(decrypted);
    return true;
}

bool DecompressData(std::string& bytes, bool isCompressed)
{
    if (!isCompressed || bytes.empty())
        return true;
    std::optional<std::string> unpacked = WebBody::DeCompressBytes(bytes);
    if (!unpacked)
        return false;
    bytes = std::move(*unpacked);
    return true;
}

void EnterLobbyAnew()
{
    if (SceneManager::IsCurrentScene(SceneType::Lobby))
        SceneManager::UpdateCurrentScene(SceneType::Lobby, /*loadingImage=*/true, LoadingTipType::Lobby);
    else
        SceneManager::GotoLobby();
}

bool IsInMatchLobby()
{
    return SceneManager::IsCurrentScene(SceneType::Multi_SingleMatchLobby) ||
           SceneManager::IsCurrentScene(SceneType::Multi_TeamMatchLobby);
}

std::optional<SecureKey> SessionCipher()
{
    const VelquorS::Session* session = VelquorS::Session::Instance();
    const auto cipher = session ? session->GetCipherData(VelquorS::CipherType::AES_128_CBC) : std::nullopt;
    if (!cipher)
        return {};
    return SecureKey{cipher->secretKey, cipher->aesInitialVector};
}
} // namespace

NetworkRequest::NetworkRequest(std::string url, std::string_view jsonText, WebResponseCallback callback,
                               WebOptions options)
    : m_url(std::move(url)), m_idempotencyKey(SecureRandom::Hex(16)), m_callback(std::move(callback)),
      m_options(std::move(options))
{
    SetJsonData(jsonText);
}

void NetworkRequest::SetJsonData(std::string_view text)
{
    if (!m_options.bypassCrypt)
        m_cipher = SessionCipher();
    try {
        m_body = WebBody::FromJson(text, m_cipher ? &*m_cipher : nullptr);
    } catch (const std::invalid_argument&) {
        Log::Warning("the session's cipher can't encrypt a web request");
    }
}

bool NetworkRequest::IsShowIndicator() const
{
    return m_options.showIndicator && UIManager::Instance && !IsTimeRunning();
}

void NetworkRequest::EnableIndicator(bool show) const
{
    const bool isAllowed = show ? IsShowIndicator() && !m_onNetworkError : m_options.showIndicator;
    if (isAllowed && UIManager::Instance)
        UIManager::Instance->ShowIndicator(show, IndicatorCall::WEB);
}

void NetworkRequest::MoveToBackground()
{
    m_options.showIndicator = false;
    m_options.goesLast = true;
    if (UIManager::Instance)
        UIManager::Instance->ShowIndicator(false, IndicatorCall::WEB);
}

bool NetworkRequest::SetBaseUrl(std::string_view base)
{
    if (m_url.find("://") != std::string::npos)
        return false;
    m_url = JoinUrl(base, m_url);
    return true;
}

std::string NetworkRequest::JoinUrl(std::string_view base, std::string_view path)
{
    const bool needsSlash = !base.empty() && !base.ends_with('/') && base.find('?') == base.npos;
    return fmt::format("{}{}{}", base, needsSlash ? "/" : "", path);
}

void NetworkRequest::SetHTTPHeader(Headers& headers) const
{
    const std::string_view type = m_options.bypassCrypt ? kJsonContentType : kJsonContentTypeCipher;
    headers["Content-Type"] = type;
    headers["Accept"] = type;
    if (const VelquorS::Session* session = VelquorS::Session::Instance()) {
        headers["playerId"] = session->GetPlayerID();
        headers["gameToken"] = session->GetGameToken();
    }
    if (m_body->isCompressed)
        headers[kContentEncoding] = kCompressed;
    headers["TotalPlayTime"] = "1";
    headers["BattlePoint"] = "1";
    headers["crc"] = m_body->Checksum();
    headers[kIdempotencyKey] = m_idempotencyKey;
}

void NetworkRequest::Send(Headers headers)
{
    if (!m_body)
        return ShowWWWErrorPopup("The request could not be built");

    Enter(Phase::UnderWay);
    m_secondsUnderWay = 0;
    EnableIndicator(true);
    SetHTTPHeader(headers);
    m_web = Http::Send({.method = "POST",
                        .url = m_url,
                        .body = m_body->data,
                        .headers = {headers.begin(), headers.end()},
                        .timeout = m_fConnectionTimeOut,
                        .limit = WebBody::MaxUnpackedSize,
                        .isIdempotent = NetworkManager::WEB<WebPipeline>()->KnowsKeys(UseQuilvex())});
}

void NetworkRequest::Enter(Phase phase)
{
    m_phase = phase;
    if (const auto call = std::exchange(m_web, {}))
        call->Abort();
}

// The HTTP client's own time-out, a second earlier, normally comes first.
bool NetworkRequest::HasTimedOut() const
{
    return m_secondsUnderWay >= m_fConnectionTimeOut + 1;
}

bool NetworkRequest::IsDone()
{
    if (m_phase != Phase::UnderWay)
        return true;
    m_secondsUnderWay += Clock::UnscaledDelta();
    const bool hasNetwork = Application::Machine().network != Reachability::None;
    const bool isRunning = !m_web->IsDone();
    if (hasNetwork && isRunning && !HasTimedOut())
        return false;

    // A callback may drop the last other reference.
    const auto self = shared_from_this();
    const auto call = m_web;
    if (!hasNetwork)
        FailAttempt(DetailReason::NetworkNoReachable, m_url);
    else if (isRunning)
        FailAttempt(DetailReason::NoResponse, m_url);
    else if (!call->error.empty())
        ShowWWWErrorPopup(call->error);
    else
        ReceiveReply(*call);
    return true;
}

void NetworkRequest::ReceiveReply(HttpCall& call)
{
    NetworkManager::WEB<WebPipeline>()->SetSessionID(&call);
    m_isKeyKnown = call.HasHeader(kIdempotencyKey);
    NetworkManager::WEB<WebPipeline>()->SetKnowsKeys(UseQuilvex(), m_isKeyKnown);
    Enter(Phase::Finished);
    EnableIndicator(false);
    EndRequest(std::move(call.body), GetContentType(call), call.Header(kContentEncoding) == kCompressed);
}

void NetworkRequest::EndRequest(std::string body, std::string_view contentType, bool isCompressed)
{
    const ContentHandler* handler = FindContentHandler(contentType);
    if (!handler)
        return ProcessFailedResponse(DetailReason::UnknownContentType);

    const bool isDecoded = (handler->decryption != Decryption::BeforeUnpacking || DecryptReply(body, m_cipher)) &&
                           DecompressData(body, isCompressed) &&
                           (handler->decryption != Decryption::AfterUnpacking || DecryptReply(body, m_cipher));
    if (!isDecoded)
        return ProcessFailedResponse(DetailReason::CryptoError);

    const WebPacket packet(this, std::move(body), handler->format);
    if (packet.IsReadable() && (!m_callback.type || packet.AcquireResult(*m_callback.type)))
        CommonPostProcess(packet);
    else if (m_callback.receive)
        ProcessFailedResponse(DetailReason::JSON_Null);
}

void NetworkRequest::CommonPostProcess(const WebPacket& packet)
{
    try {
        const api::BaseResponse& common = packet.Common();
        if (m_hasLostReply)
            AskWhatIsOwned();
        FatigueUpdater::UpdateFighterFatigue(common.CharacterFatigueList);
        for (const auto* achievements : {&common.AchievementList, &common.CompleteAchievementList})
            if (!achievements->empty())
                AchievementManager::Instance()->UpdateData(*achievements);
        if (m_callback.receive && (m_callback.takesEveryCode || WebResults::CheckResult(packet)))
            m_callback.receive(packet.AcquireResult(*m_callback.type));
    } catch (...) {
        // The exception's text might quote the reply.
        Log::Error("the reply to {} could not be handled", m_url);
    }
}

// The server may have carried out an attempt whose reply was lost. A repeated reply holds the amounts and the server
// time of its first moment, and the player may have answered the question much later. A server that doesn't know the
// key may have charged twice, or refuse what it has done already: then the screen shows what was before, and only a
// fresh lobby is sure to be right.
void NetworkRequest::AskWhatIsOwned()
{
    if (SceneManager::currentSceneType() < SceneType::Lobby || SceneManager::IsInGameSceneCurrent())
        return;
    if (!m_isKeyKnown && !IsInMatchLobby()) {
        if (!errorOkAction)
            errorOkAction = EnterLobbyAnew;
        NetworkManager::WEB<PlayerCalls>()->RefreshProfile();
    }
    NetworkManager::WEB<ItemCalls>()->RefreshInventory();

    // This brings the server time.
    NetworkManager::WEB<RenewCalls>()->CallLobbyRenew();
}

void NetworkRequest::ShowWWWErrorPopup(std::string_view error)
{
    FailAttempt(DetailReason::None, fmt::format("WWW Error : {} - API : {}", error, m_url));
}

void NetworkRequest::FailAttempt(DetailReason detail, const std::string& text)
{
    m_hasLostReply = true;
    Enter(m_options.showRetryPopup ? Phase::AwaitsAnswer : Phase::Finished);
    if (m_options.showRetryPopup)
        OfferRetry(detail, text);
    EnableIndicator(false);
    if (m_options.errorCallback)
        m_options.errorCallback();
}

// The request stays finished, so the queue moves on while the popup is open.
void NetworkRequest::ProcessFailedResponse(DetailReason detail)
{
    Log::Warning("the reply to {} could not be decoded: {}", m_url, NameOf(detail));
    m_hasLostReply = true;
    if (m_options.showRetryPopup)
        OfferRetry(detail, m_url);
    if (m_options.reportsUndecodable && m_options.errorCallback)
        m_options.errorCallback();
}

void NetworkRequest::OfferRetry(DetailReason detail, const std::string& text)
{
    using Popup = Controller_NetworkError;

    m_onNetworkError = true;
    const auto self = shared_from_this();
    const auto show = [self, detail, text] {
        const auto quit = [self] { self->OnClickGameEnd(); };
        if (detail == DetailReason::NetworkNoReachable)
            Popup::OnErrorDeviceNetworkError_WEB(text, NetworkManager::SendRetryListAll, quit);
        else
            Popup::OnErrorWEBResponseFail(Popup::ServerType::Web, detail, text, NetworkManager::SendRetryListAll, quit);
    };
    RetryQuestion::Ask({.show = show, .retry = [self] { self->OnClickSendRetry(); }, .owner = this, .isPatient = true});
}

void NetworkRequest::OnClickSendRetry()
{
    m_onNetworkError = false;
    Controller_NetworkError::Close();
    NetworkManager::WEB<WebPipeline>()->InternalResendRequest(shared_from_this());
}

void NetworkRequest::OnClickGameEnd()
{
    Enter(Phase::Finished);
    m_onNetworkError = false;
    SceneManager::RestartGame();
}
