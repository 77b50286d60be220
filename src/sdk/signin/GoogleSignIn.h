#pragma once
#include "sdk/bridge/Result.h"

namespace VelquorS {
// Authenticates the player with Google, before the session links that channel.
struct GoogleSignIn {
    using AuthenticateDelegate = ResultDelegate;

    static constexpr int32_t CHANNEL_CODE = 29;
    static constexpr const char* VERSION = "4.8.0.1.1";

    static void Authenticate(AuthenticateDelegate callback);
};
} // namespace VelquorS
