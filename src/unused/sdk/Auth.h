#pragma once
#include "core/ids.h"
#include "core/ids/sdk.h"
#include "sdk/bridge/Json.h"

#include <map>

namespace VelquorS {
using LinkedState = ids::VelquorS_LinkedState;

// Proves an account on a sign-in channel.
struct Credential {
    const int32_t ChannelCode = 0;
    const std::string ChannelKey;
    const std::string UserID;
    const Json AuthParams = Json::object();
};

// A player, as the publisher knows them.
struct Player {
    static Player FromJson(const Json& dic);

    // Leaves the token out.
    std::string ToString() const;

    std::string PlayerID;
    std::string GameToken;
    std::string Region;
    std::string JoinedCountryCode;
    std::map<std::string, std::string> ConnectedChannelsByAuthServer;
};

// Links a channel's credential to the current player, or loads the player whom it belongs to.
struct Auth {
    using FetchLinkedStateDelegate = std::function<void(const MaybeResult&, LinkedState, const std::optional<Player>&)>;
    using LinkDelegate = ResultDelegate;
    using LoadDelegate = ResultDelegate;

    static void FetchLinkedStateWithCredential(const Credential& credential, FetchLinkedStateDelegate callback);
    static void LinkWithCredential(const Credential& credential, LinkDelegate callback);
    static void LoadWithCredential(const Credential& credential, LoadDelegate callback);

    // The player is empty when the platform tells nothing readable.
    static Player GetCurrentPlayer();
};
} // namespace VelquorS
