#include "sdk/signin/EmailAuth.h"

#include "sdk/bridge/Kit.h"

#include <chrono>

namespace VelquorS {
static constexpr Kit EmailKit{.name = "EmailAuth", .word = "emailauth", .version = EmailAuth::VERSION};

int32_t EmailAuth::Execute(const std::optional<EmailAuthRequest>& request)
{
    EmailKit.Trace("Execute");
    if (!request) {
        Log::Warning("execute: request is null");
        return -2;
    }
    const auto read = [callback = request->Callback](const CallbackMessage& message) {
        const Json* response = message.GetDictionary("response");
        if (!response)
            return;
        const Json* data = Utils::Find(*response, "resultData");
        callback({DicExtension::GetInt(*response, "resultCode"), DicExtension::GetText(*response, "resultMessage"),
                  data && data->is_object() ? *data : Json::object()});
    };
    const int32_t handler = EmailKit.Listen(bool(request->Callback), "", read);
    return EmailKit.Get<int32_t>("execute", {request->Action, JsonArgument(request->Param), handler}, -1);
}

// --- Nothing calls these yet ---

std::string EmailAuthResponse::ToString() const
{
    return fmt::format("[EmailAuthResponse] resultCode({}), resultMessage({}), resultData(map)", ResultCode,
                       ResultMessage);
}

std::string EmailAuthRequest::ToString() const
{
    return fmt::format("[EmailAuthRequest] Action({}), Param(map), Callback({})", Action,
                       Callback ? "ResponseDelegate" : "");
}

bool EmailAuthToken::isValidUserKey() const
{
    return UserKey.size() == 32 &&
           std::ranges::all_of(UserKey, [](unsigned char c) { return c < 128 && std::isalnum(c); });
}

bool EmailAuthToken::isExpired() const
{
    return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count() > ExpiresIn;
}

bool EmailAuthToken::isSessionValid() const
{
    return !AccessToken.empty() && ExpiresIn > 0 && isValidUserKey() && !isExpired();
}

std::string EmailAuthToken::ToString() const
{
    return fmt::format("[EmailAuthToken] ExpiresIn({})", ExpiresIn);
}

Json EmailAuth::GetValues(const std::set<std::string>& keys)
{
    try {
        return Utils::ParseObject(java::As<std::string>(EmailKit.Run("GetValues", {JsonArgument(keys)})));
    } catch (const ReadError&) {
        return Json::object();
    }
}

EmailAuthToken EmailAuth::GetToken()
{
    try {
        const CallbackMessage reply(java::As<std::string>(EmailKit.Run("GetToken")));
        const MaybeText accessToken = reply.GetString("accessToken");
        const MaybeText userKey = reply.GetString("userKey");
        if (!accessToken || !userKey)
            return {};
        return {*accessToken, Utils::ToDouble(reply.GetText("expiresIn")), *userKey};
    } catch (const ReadError&) {
        return {};
    }
}
} // namespace VelquorS
