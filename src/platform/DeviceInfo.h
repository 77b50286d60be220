#pragma once
#include "core/ids.h"
#include "core/ids/platform.h"
#include "engine/math/Math.h"

#include <string>

// What the client knows about the device. Most answers come from the Java side, whose errors reach the caller.
struct DeviceInfo {
    using BatteryStatus = ids::DeviceInfo_BatteryStatus;

    static bool SupportASTC();
    static std::string GetCityCode();

    // Such as "ko_KR".
    static std::string GetDeviceCultureName();

    // In bytes.
    static int64_t GetAvailableSpace(bool external);

    // Asks the player for a review, once until the account changes, and only while the server configuration allows it.
    static void ShowReviewController();

    // These go to the analytics service.
    static void FirebaseEvent(std::string_view id, std::string_view name);
    static void SetFirebaseUserId(std::string_view id);

    // These matter on other platforms only.
    static void SetMovieSkippable(bool) {}

    static void SetAdvertiserTrackingEnable(bool) {}

    static std::string GetShortcutItemData() { return {}; }

    // Nothing calls these yet.

    static BatteryStatus GetBatteryStatus();
    static std::string GetDeviceName();

    // In percent, or 50 when the device doesn't say.
    static int32_t GetBatteryLevel();

    // The whole native screen, in pixels.
    static Rect GetSafeArea();

    // Describes process, machine and device in one text, for a person who looks into a fault.
    static std::string GetDeviceInfomation();

    // Keys that the application's activity holds.
    static std::string GetISKey();
    static std::string GetSdkKey(std::string_view name);

    static std::string GetIPv6(std::string_view host) { return std::string(host); }
};
