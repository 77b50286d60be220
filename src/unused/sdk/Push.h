/*
 * Declares the requests for notifications and the values that they exchange. Push has only static
 * members, so callers need no object of it. Most answers arrive through the callback given with
 * the request, while SetLocalNotification and CancelLocalNotification return theirs directly. The
 * calls for several worlds carry WorldAllowPushNotification, and those without a world pass the
 * three permissions one by one.
 */
#pragma once
#include "core/ids.h"
#include "core/ids/sdk.h"
#include "sdk/bridge/Result.h"

#include <vector>

#include <nlohmann/json_fwd.hpp>

namespace VelquorS {
using AllowPushNotification = ids::VelquorS_AllowPushNotification;

// What the player allows in one game world.
struct WorldAllowPushNotification {
    std::string WorldID;
    // The braces matter: without them, a permission that the caller doesn't set would hold an
    // indeterminate value.
    AllowPushNotification Notice{};
    AllowPushNotification Game{};
    AllowPushNotification NightNotice{};

    std::string ToString() const;
};

// Whether one kind of local notification is in use.
struct UsePush {
    int32_t NotificationID = 0;
    bool IsUse = true;

    std::string ToString() const;
};

// The older kit for notifications, which can also notify other players.
struct Push {
    using Allow = AllowPushNotification;
    using Worlds = std::vector<WorldAllowPushNotification>;
    using GetUsePushNotificationDelegate = std::function<void(const MaybeResult&, bool use)>;
    using GetAllowPushNotificationDelegate =
        std::function<void(const MaybeResult&, Allow notice, Allow game, Allow nightNotice)>;
    using GetWorldsAllowPushNotificationDelegate =
        std::function<void(const MaybeResult&, const std::optional<Worlds>&)>;

    static void SendPushNotification(const std::string& message, const std::vector<std::string>& playerIdList,
                                     ResultDelegate callback);
    static void SendPushNotification(const std::string& message, int32_t notificationId,
                                     const std::vector<std::string>& playerIdList, ResultDelegate callback);
    static void SetUseLocalPushNotification(bool use, int32_t notificationId, ResultDelegate callback);
    // The callback gets a single flag, not a list.
    static void GetUseLocalPushNotificationList(GetUsePushNotificationDelegate callback);
    static int32_t SetLocalNotification(int32_t sec, const std::string& message, int32_t notificationId,
                                        const std::string& soundFileName, const nlohmann::ordered_json& extras);
    static bool CancelLocalNotification(int32_t localPushId);

    // Android lacks this.
    static void DeleteAllNotification();

    static void SetAllowPushNotification(Allow notice, Allow game, Allow nightNotice, ResultDelegate callback);
    // The permissions are handed over even when the result reports a failure, so a callback should
    // look at the result first.
    static void GetAllowPushNotification(GetAllowPushNotificationDelegate callback);
    static void SetWorldsAllowPushNotification(const Worlds& worlds, ResultDelegate callback);
    // The list is optional and separate from the result, so a callback has to test it before going
    // through the worlds.
    static void GetWorldsAllowPushNotification(GetWorldsAllowPushNotificationDelegate callback);
};
} // namespace VelquorS
