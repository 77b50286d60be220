#pragma once
#include "sdk/bridge/Result.h"

namespace VelquorS {
// The events that the SDK raises by itself. A listener stays for the process.
struct AppEvents {
    // The link is absolute, or missing.
    using DeepLinkDelegate = std::function<void(const MaybeText& uri)>;
    using RewardDelegate = std::function<void()>;

    static void SetDeepLinkDelegate(DeepLinkDelegate callback);
    static void SetRewardDelegate(RewardDelegate callback);
};
} // namespace VelquorS
