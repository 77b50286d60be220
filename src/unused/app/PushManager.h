#pragma once
#include "core/ids.h"
#include "core/patterns/Singleton.h"

#include <functional>
#include <string>
#include <vector>

// What is left of the notifications that went through the SDK's older kit. LocalPushManager schedules the present ones.
class PushManager : public Singleton<PushManager> {
public:
    struct LocalPushParam {
        std::string key;
        std::string data;
    };

    // `answered` hears whether both the SDK and the two options allow the notification, by day and by night.
    void IsEnableLocalPush(SettingType option, SettingType nightOption, std::function<void(bool)> answered);

    // These send nothing.
    bool SendLocalPush(int32_t /*seconds*/, std::string_view /*message*/, int32_t /*type*/, const LocalPushParam&)
    {
        return false;
    }

    void SendOtherPush(std::string_view /*message*/, const std::vector<std::string>& /*receivers*/, int32_t /*type*/) {}
};
