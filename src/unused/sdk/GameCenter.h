#pragma once
#include "core/ids.h"
#include "core/ids/sdk.h"
#include "engine/base/Object.h"
#include "sdk/bridge/Result.h"

#include <vector>

namespace VelquorS {
using GameCenterAuthStatus = ids::VelquorS_GameCenterAuthStatus;

// A player of Game Center.
struct GameCenterProfile {
    // The image may be null. The delegate owns it, and passes it to Destroy.
    using LoadProfileImageDelegate = std::function<void(const MaybeResult&, Texture* image)>;
    using LoadProfileThumbnailImageDelegate = LoadProfileImageDelegate;

    void LoadProfileImage(const LoadProfileImageDelegate& callback) const;
    void LoadProfileThumbnailImage(const LoadProfileThumbnailImageDelegate& callback) const;
    std::string ToString() const;

    std::string PlayerID;
    std::string GameCenterID;
    std::string Nickname;

    // The kit doesn't fill these.
    Ref<Texture> profileImage;
    Ref<Texture> profileThumbnailImage;
};

// Apple's sign-in channel for games. Android lacks it, and answers every delegate so inside the call. Other platforms
// never answer.
struct GameCenter {
    using ProfileList = std::optional<std::vector<GameCenterProfile>>;
    using RequestMyProfileDelegate = std::function<void(const MaybeResult&, const std::optional<GameCenterProfile>&)>;
    using RequestFriendsDelegate =
        std::function<void(const MaybeResult&, const ProfileList& appFriends, const ProfileList& nonAppFriends)>;
    using AuthenticateDelegate = ResultDelegate;
    using ObserveAuthStatusDelegate = std::function<void(GameCenterAuthStatus)>;

    static constexpr int32_t CHANNEL_CODE = 6;
    static constexpr const char* VERSION = "4.8.0.1.1";

    static void RequestMyProfile(const RequestMyProfileDelegate& callback);
    static void RequestFriends(const RequestFriendsDelegate& callback);
    static void Authenticate(const AuthenticateDelegate& callback);
    static bool IsAuthenticated();
    static MaybeText PlayerID();
    static void OpenGameCenterApp();
    static void ObserveAuthStatus(const ObserveAuthStatusDelegate& callback);
    static void ShowAuthenticationTryAlertView();
    static void SetIntervalTryAlertView(float interval);
    static void SetEnableAuthenticationView(bool enable);
};

// Reads the answers of a platform that has Game Center. Each function registers a delegate for the process, and returns
// its handler number.
struct GameCenterCallback {
    static int32_t SetRequestMyProfileCallback(GameCenter::RequestMyProfileDelegate callback);
    static int32_t SetRequestFriendsCallback(GameCenter::RequestFriendsDelegate callback);
    static int32_t SetAuthenticateCallback(GameCenter::AuthenticateDelegate callback);
    static int32_t SetObserveAuthStatusCallback(GameCenter::ObserveAuthStatusDelegate callback);
    static int32_t SetLoadProfileImageCallback(GameCenterProfile::LoadProfileImageDelegate callback);
    static int32_t SetLoadProfileThumbnailImageCallback(GameCenterProfile::LoadProfileThumbnailImageDelegate callback);
};
} // namespace VelquorS
