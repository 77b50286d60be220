#pragma once
#include "core/ids.h"
#include "core/ids/sdk.h"
#include "sdk/bridge/Json.h"

namespace VelquorS {
// Has the device show a notification after a delay. Notifications and their ids outlast the process.
struct LocalNotification {
    using NotificationPayloadType = ids::VelquorS_LocalNotification_NotificationPayloadType;

    // What a notification shows.
    struct NotificationPayload {
        NotificationPayloadType Type{};
        MaybeText Title;
        MaybeText Message;
        Json Extras; // an object or null
        MaybeText FileUrl;
        MaybeText ExecuteUrl;
        MaybeText LargeIconUrl = "";
        MaybeText BigTitle = "";
        MaybeText BigContent = "";

        // Nothing calls this yet.
        static NotificationPayload FromJson(const Json& dic);

        // Leaves out what is null.
        Json toDictionary() const;
        std::string ToString() const;
    };

    // Returns the notification's id, or -1 on a platform that has none.
    static int32_t SetLocalNotification(int32_t seconds, int32_t groupID,
                                        const std::optional<NotificationPayload>& payload);
    static bool CancelLocalNotification(int32_t notificationID);
    static bool CancelAllLocalNotifications();

    // Nothing calls these yet.
    static void SetEnabledForegroundLocalNotification(bool enable);
    static bool EnabledForegroundLocalNotification();
};
} // namespace VelquorS
