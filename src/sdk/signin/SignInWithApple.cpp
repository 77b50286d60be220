#include "sdk/signin/SignInWithApple.h"

#include "sdk/bridge/Kit.h"

namespace VelquorS {
static constexpr Kit AppleKit{
    .name = "SignInWithApple", .word = "signinwithapple", .version = SignInWithApple::VERSION};

// --- Nothing calls these yet ---

void SignInWithApple::Authenticate(AuthenticateDelegate callback)
{
    AppleKit.Run("Authenticate",
                 {AppleKit.Listen("[SignInWithAppleCallback] AuthenticateCallback: ", std::move(callback))});
}

std::string SignInWithApple::UserID()
{
    AppleKit.Trace("UserID");
    return AppleKit.Get<std::string>("getUserID");
}

void SignInWithApple::GetCredentialStateForUserID(const std::string&, const CredentialStateForUserIDDelegate& callback)
{
    AppleKit.Refuse("GetCredentialStateForUserID");
    if (AppleKit.IsAndroid() && callback)
        callback(Result::NotSupportedChannel(), -1);
}

void SignInWithApple::SetRequestedScopes(const std::vector<std::string>&)
{
    AppleKit.Refuse("SetRequestedScopes");
}

std::vector<std::string> SignInWithApple::RequestedScopes()
{
    AppleKit.Refuse("RequestedScopes");
    return {};
}

int32_t SignInWithAppleCallback::SetCredentialStateForUserIDCallback(
    SignInWithApple::CredentialStateForUserIDDelegate callback)
{
    const auto read = [callback](const CallbackMessage& message) {
        callback(message.GetResult(), message.GetInt("credentialState"));
    };
    return AppleKit.Listen(bool(callback), "[SignInWithAppleCallback] CredentialStateForUserIDCallback: ", read);
}
} // namespace VelquorS
