#pragma once
#include "sdk/bridge/Result.h"

#include <vector>

namespace VelquorS {
// Authenticates the player with Apple. Nothing calls its functions yet.
struct SignInWithApple {
    using AuthenticateDelegate = ResultDelegate;
    using CredentialStateForUserIDDelegate = std::function<void(const MaybeResult&, int32_t credentialState)>;

    static constexpr int32_t CHANNEL_CODE = 26;
    static constexpr const char* VERSION = "4.8.0.1.1";

    static void Authenticate(AuthenticateDelegate callback);
    static std::string UserID();

    // Android lacks these three. The first answers so inside the call.
    static void GetCredentialStateForUserID(const std::string& userID,
                                            const CredentialStateForUserIDDelegate& callback);
    static void SetRequestedScopes(const std::vector<std::string>& scopes);
    static std::vector<std::string> RequestedScopes();
};

// Reads the answer of a platform that tells the state of a credential.
// Nothing calls this yet.
struct SignInWithAppleCallback {
    // Returns the handler number.
    static int32_t SetCredentialStateForUserIDCallback(SignInWithApple::CredentialStateForUserIDDelegate callback);
};
} // namespace VelquorS
