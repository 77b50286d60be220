#pragma once
#include "core/ids.h"
#include "core/ids/sdk.h"

#include <string>

namespace VelquorS {
using Language = ids::VelquorS_Language;
using SDKType = ids::VelquorS_SDKType;

// The settings of the SDK. They live on the platform's side; nothing is cached here.
struct Configuration {
    static constexpr const char* VERSION = "4.8.1.1";

    static std::string GetNativePluginVersion();

    // Writes the versions of both sides into the engine's log.
    static void LogVersions();

    static std::string GetGameCode();
    static void SetZone(const std::string& value);
    static bool GetUseLog();
    static void SetUseLog(bool value);
    static Language GetLanguage();
    static void SetLanguage(Language value);

    // Nothing calls these yet.

    static std::string GetSDKVersion();
    static void SetGameCode(const std::string& value);
    static std::string GetZone();
    static std::string GetMarket();
    static void SetMarket(const std::string& value);
    static bool GetUsePush();
    static void SetUsePush(bool value);
    static int32_t GetHttpTimeOutSec();
    static void SetHttpTimeOutSec(int32_t value);
    static std::string GetCustomLanguage();
    static void SetCustomLanguage(const std::string& value);
    static int32_t GetOTPLength();
    static void SetOTPLength(int32_t value);
    static int32_t GetOTPLifeCycle();
    static void SetOTPLifeCycle(int32_t value);
    static int32_t GetOTPHistoryPeriod();
    static void SetOTPHistoryPeriod(int32_t value);
    static bool GetIsHiddenNoticeTitleBar();
    static void SetIsHiddenNoticeTitleBar(bool value);
    static std::string GetLocalizedLevel();
    static void SetLocalizedLevel(const std::string& value);
    static std::string GetKXB2Url();
    static void SetKXB2Url(const std::string& value);
    static bool GetUseChannelConnectionModified();

    // Throws when the platform names no known type.
    static SDKType GetSDKType();
    static void SetSDKType(SDKType value);

    // Android has neither of these two settings.
    static bool GetUseFacebookLoginViewInApp();
    static void SetUseFacebookLoginViewInApp(bool value);
    static bool GetIsInReview();
    static void SetIsInReview(bool value);

    static std::string GetEnginePluginVersion() { return VERSION; }
};
} // namespace VelquorS
