#include "sdk/session/Session.h"

#include "engine/base/Reset.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "sdk/bridge/Configuration.h"
#include "sdk/bridge/Kit.h"

namespace VelquorS {
static constexpr Kit SessionKit{.name = "Session", .word = "session", .started = Configuration::LogVersions};

static std::optional<Session> s_session;
static const bool s_resetsSession = OnReset([] { s_session.reset(); }, true);

static std::string ReceiverName()
{
    return std::string(CallbackManager::VelquorSceneObject()->object->name);
}

static std::string AskSession(std::string_view logLine, std::string_view operation, java::Arguments arguments = {})
{
    SessionKit.Trace(logLine);
    return SessionKit.Get<std::string>(operation, std::move(arguments));
}

static ChannelConnectOption ReadOption(const Json& dic)
{
    using namespace DicExtension;
    return {ChannelConnectOptionType(GetInt(dic, "type")), GetText(dic, "playerId"), GetInt(dic, "channelCode"),
            GetText(dic, "channelId"), GetText(dic, "region")};
}

static OTPAuthenticationHistory ReadHistory(const Json& dic)
{
    using namespace DicExtension;
    return {GetText(dic, "gameCode"), GetText(dic, "playerId"), GetText(dic, "creationDate")};
}

static std::optional<OTPInfo> ReadOtpInfo(const CallbackMessage& message)
{
    using namespace DicExtension;
    const Json* dic = message.GetDictionary("otpInfo");
    if (!dic)
        return std::nullopt;
    return OTPInfo{GetText(*dic, "otp"), GetText(*dic, "playerId"), GetText(*dic, "region"),
                   Utils::ReadList(Utils::Find(*dic, "otpAuthenticationHistoryList"), ReadHistory)};
}

static std::optional<RestrictOTPInput> ReadRestriction(const CallbackMessage& message)
{
    const Json* dic = message.GetDictionary("restrictOTPInput");
    if (!dic)
        return std::nullopt;
    return RestrictOTPInput{DicExtension::GetInt(*dic, "failCount"), DicExtension::GetText(*dic, "retryDateTime")};
}

Session* Session::Instance()
{
    return s_session ? &*s_session : nullptr;
}

bool Session::CreateSession()
{
    engine::Log::Info("[Session] CreateSession");
    if (s_session)
        return false;
    SessionKit.Call("createSession", {ReceiverName()});
    s_session.emplace();
    return true;
}

// Nothing uses this overload yet.
void Session::CreateSession(CreateSessionDelegate callback)
{
    engine::Log::Info("[Session] CreateSession(callback)");
    if (!s_session)
        s_session.emplace();
    if (!SessionKit.IsAndroid() && callback)
        return callback(Result(Result::VELQUORS_DOMAIN, Result::SUCCESS, "Success."));
    SessionKit.Call("createSession",
                    {ReceiverName(), SessionKit.Listen("[SessionCallback] CreateSessionCallback: ", callback)});
}

void Session::SignIn(SignInDelegate callback)
{
    SessionKit.Trace("SignIn");
    if (!SessionKit.IsAndroid() && callback)
        return World::Post([callback] { callback(Result::NotSupportedChannel()); });
    SessionKit.Call("signIn", {SessionKit.Listen("[SessionCallback] SignInCallback: ", callback)});
}

void Session::SetChannelSignInDelegate(ChannelSignInDelegate callback)
{
    SessionKit.Trace("SetChannelSignIn");
    const auto read = [callback](const CallbackMessage& message) {
        callback(message.GetResult(), message.GetInt("channelCode"));
    };
    SessionKit.Call("setChannelSignIn",
                    {SessionKit.Listen(bool(callback), "[SessionCallback] ChannelSignInCallback: ", read)});
}

void Session::ConnectToChannel(int32_t channelCode, ConnectToChannelDelegate callback)
{
    SessionKit.Trace("ConnectToChannel");
    const auto read = [callback](const CallbackMessage& message) {
        callback(message.GetResult(), Utils::ReadList(message.GetList("channelConnectOptionList"), ReadOption));
    };
    const int32_t handler = SessionKit.Listen(bool(callback), "[SessionCallback] ConnectToChannelCallback: ", read);
    SessionKit.Call("connectToChannel", {channelCode, handler});
}

void Session::SelectChannelConnectOption(const std::optional<ChannelConnectOption>& option,
                                         SelectChannelConnectOptionDelegate callback)
{
    SessionKit.Trace("SelectChannelConnectOption");
    if (!option) {
        if (callback)
            callback(Result(Result::VELQUORS_DOMAIN, Result::INVALID_PARAM, "No option was given."));
        return;
    }
    const int32_t handler = SessionKit.Listen("[SessionCallback] SelectChannelConnectOptionCallback: ", callback);
    SessionKit.Call("selectChannelConnectOption", {int32_t(option->Type), option->ChannelCode, option->PlayerID,
                                                   option->ChannelID, option->Region, handler});
}

void Session::DisconnectFromChannel(int32_t channelCode, DisconnectFromChannelDelegate callback)
{
    SessionKit.Trace("DisconnectFromChannel");
    const int32_t handler = SessionKit.Listen("[SessionCallback] DisconnectFromChannelCallback: ", callback);
    SessionKit.Call("disconnectFromChannel", {channelCode, handler});
}

void Session::ResetSession()
{
    SessionKit.Trace("ResetSession");
    SessionKit.Call("resetSession");
}

std::optional<Cipher> Session::GetCipherData(CipherType cipherType) const
{
    std::string text = AskSession(fmt::format("GetCipherData cipherType:{}", NameOf(cipherType)), "getCipherData",
                                  {int32_t(cipherType)});
    try {
        const CallbackMessage reply(std::move(text));
        return Cipher{CipherType(reply.GetInt("cipherTypeNum")), reply.GetText("secretKey"),
                      reply.GetText("aesInitialVector")};
    } catch (const ReadError&) {
        return std::nullopt;
    }
}

std::string Session::GetRegion() const
{
    return AskSession("GetRegion", "getRegion");
}

std::string Session::GetPlayerID() const
{
    return AskSession("GetPlayerID", "getPlayerId");
}

std::string Session::GetGameToken() const
{
    return AskSession("GetGameToken", "getGameToken");
}

std::string Session::GetChannelID(int32_t channelCode) const
{
    return AskSession(fmt::format("GetChannelID. channel:{}", channelCode), "getChannelId", {channelCode});
}

std::string Session::GetCountryCode() const
{
    return AskSession("GetCountryCode", "getCountryCode");
}

std::string Session::GetJoinedCountryCode() const
{
    return AskSession("GetJoinedCountryCode", "getJoinedCountryCode");
}

// --- Nothing calls these yet ---

void Session::IssueOTP(IssueOTPDelegate callback)
{
    SessionKit.Trace("IssueOTP");
    const auto read = [callback](const CallbackMessage& message) {
        Log::Debug("[SessionCallback] IssueOTPCallback: ");
        callback(message.GetResult(), message.GetText("otp"),
                 Utils::ReadList(message.GetList("otpAuthenticationHistoryList"), ReadHistory));
    };
    SessionKit.Call("issueOTP", {SessionKit.Listen(bool(callback), "", read)});
}

void Session::RequestOTPInfo(const std::string& otp, RequestOTPInfoDelegate callback)
{
    SessionKit.Trace("RequestOTPInfo");
    const auto read = [callback](const CallbackMessage& message) {
        Log::Debug("[SessionCallback] RequestOTPInfoCallback: ");
        callback(message.GetResult(), ReadOtpInfo(message), ReadRestriction(message));
    };
    SessionKit.Call("requestOTPInfo", {otp, SessionKit.Listen(bool(callback), "", read)});
}

void Session::CopyPlayerIDWithOTP(const std::string& otp, CopyPlayerIdWithOTPDelegate callback)
{
    SessionKit.Trace("CopyPlayerIdWithOTP");
    const auto read = [callback](const CallbackMessage& message) {
        callback(message.GetResult(), ReadRestriction(message));
    };
    const int32_t handler = SessionKit.Listen(bool(callback), "[SessionCallback] CopyPlayerIdWithOTPCallback: ", read);
    SessionKit.Call("copyPlayerIdWithOTP", {otp, handler});
}

std::string Session::GetIPAddress() const
{
    return AskSession("GetIPAddress", "getIPAddress");
}

std::string Session::GetConnectedChannelsByAuthServer() const
{
    return AskSession("GetConnectedChannelsByAuthServer", "getConnectedChannelsByAuthServer");
}

void Session::SetWorld(const std::string& worldId)
{
    SessionKit.Trace("SetWorld worldId:" + worldId);
    SessionKit.Call("setWorld", {worldId});
}

std::string Session::GetWorld() const
{
    return AskSession("GetWorld", "getWorld");
}

void Session::RemoveWorld()
{
    SessionKit.Trace("RemoveWorld");
    SessionKit.Call("removeWorld");
}
} // namespace VelquorS
