#pragma once
#include "core/ids.h"
#include "core/ids/sdk.h"
#include "sdk/bridge/Result.h"

#include <nlohmann/json_fwd.hpp>

namespace VelquorS {
// Registers the device for notifications from the server, and keeps what the player allows.
struct PushNotification {
    using AllowType = ids::VelquorS_PushNotification_AllowType;

    // The player's permission for each kind of notification.
    struct AllowTypes {
        AllowType Notice{};
        AllowType Game{};
        AllowType NightNotice{};

        // Nothing calls this yet.
        static AllowTypes FromJson(const nlohmann::ordered_json& dic);
        nlohmann::ordered_json toDictionary() const;
        std::string ToString() const;
    };

    using RegisterForRemoteNotificationDelegate = ResultDelegate;
    using SetAllowPushNotificationDelegate = ResultDelegate;
    using GetAllowPushNotificationDelegate = std::function<void(const MaybeResult&, const std::optional<AllowTypes>&)>;
    using NotificationPermissionResultDelegate = std::function<void(int32_t permissionResultCode)>;

    static constexpr const char* VERSION = "4.8.1.1.1";
    static constexpr int32_t PERMISSION_RESULT_GRANTED = 0;
    static constexpr int32_t PERMISSION_RESULT_DENIED = -1;
    static constexpr int32_t PERMISSION_RESULT_NONE = -99;

    static void DisableAutoRegister();
    static void RegisterForRemoteNotification(RegisterForRemoteNotificationDelegate callback);
    static bool IsRegistered();
    static void SetAllowPushNotification(const AllowTypes& allowTypes, SetAllowPushNotificationDelegate callback);

    // Nothing calls these yet.

    static void SetEnabledForegroundNoticeNotification(bool enable);
    static bool EnabledForegroundNoticeNotification();
    static void SetEnabledForegroundGameNotification(bool enable);
    static bool EnabledForegroundGameNotification();
    static void GetAllowPushNotification(GetAllowPushNotificationDelegate callback);

    // These concern the permission of the operating system.
    static int32_t GetCurrentNotificationPermissionCode();
    static void RequestNotificationPermission(NotificationPermissionResultDelegate callback);
    static void OpenAppNotificationSettings();
};
} // namespace VelquorS
