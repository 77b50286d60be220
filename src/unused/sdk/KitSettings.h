#pragma once
#include "engine/base/Fields.h"

#include <string>
#include <vector>

#include <nlohmann/json_fwd.hpp>

// The kits' settings, from which a build for a phone makes its resources and its property list. Each getInstance reads
// a JSON file among the packaged resources, once, and has the defaults when that can't be read.
namespace VelquorS {
namespace Internal {
// The base of a kit's settings.
struct Plugin {
    virtual ~Plugin() = default;

    // The string resources of an Android build, or null.
    virtual nlohmann::ordered_json GetStrings() const;

    // Adds the kit's entries to the property list of an iPhone build, and returns that.
    virtual nlohmann::ordered_json& GetInfoPlists(nlohmann::ordered_json& dic) const { return dic; }
};
} // namespace Internal

// The first values of the SDK's configuration.
struct CoreKitSetting : Internal::Plugin {
    static CoreKitSetting& getInstance();

    nlohmann::ordered_json GetStrings() const override;
    nlohmann::ordered_json& GetInfoPlists(nlohmann::ordered_json& dic) const override;

    std::string gameCode;
    std::string zone;
    bool useLog = false;
    int32_t httpTimeOutSec = 15;
    std::string sdkType;
    std::string market;
    std::string mainActivity = "com.velquor.engine.VQGEnginePlayerActivity";
    bool useAdvertisingId = true;
    std::string sdkPath;
    bool useFBLoginInApp = false;
    std::string cameraDescription;
    std::string photoLibraryDescription;
    std::string appTrackingDescription;

    FIELDS(CoreKitSetting, gameCode, zone, useLog, httpTimeOutSec, sdkType, market, mainActivity, useAdvertisingId,
           sdkPath, useFBLoginInApp, cameraDescription, photoLibraryDescription, appTrackingDescription)
};

// The game's identity with the Google sign-in.
struct GoogleSignInKitSetting : Internal::Plugin {
    static GoogleSignInKitSetting& getInstance();

    nlohmann::ordered_json GetStrings() const override;

    // Replaces the URL scheme that an earlier call added.
    nlohmann::ordered_json& GetInfoPlists(nlohmann::ordered_json& dic) const override;

    std::string gmsAppId;
    std::string clientId_android;
    std::string clientId_ios;
    std::string urlScheme_ios;

    FIELDS(GoogleSignInKitSetting, gmsAppId, clientId_android, clientId_ios, urlScheme_ios)
};

// The game's identity with the publisher's e-mail accounts.
struct EmailAuthKitSetting : Internal::Plugin {
    static EmailAuthKitSetting& getInstance();

    nlohmann::ordered_json GetStrings() const override;
    nlohmann::ordered_json& GetInfoPlists(nlohmann::ordered_json& dic) const override;

    std::string clientId_android;
    std::string clientId_iOS;

    FIELDS(EmailAuthKitSetting, clientId_android, clientId_iOS)
};

// Names the classes of the older view kits, which the web view kit replaces.
struct WebViewKitSetting : Internal::Plugin {
    static WebViewKitSetting& getInstance();

    // While this is true, a build leaves those classes out.
    bool mergeLegacyVQPlugin = true;

    std::vector<std::string> SkipKitNameArray = {
        "com.velquor.uiview.CommonWebView",
        "VQGCommonWebViewManager",
        "com.velquor.uiview.ChannelConnect",
        "VQGChannelConnectManager",
        "com.velquor.uiview.Coupon",
        "com.velquor.uiview.CustomerSupport",
        "VQGCustomerSupportManager",
        "com.velquor.forum.view.ForumWebView",
        "VQGForumUIViewManager",
        "com.velquor.uiview.GameGuide",
        "VQGGameGuideManager",
        "com.velquor.uiview.Notice",
        "VQGNoticeManager",
        "com.velquor.uiview.SelfCertification",
        "VQGSelfCertificationManager",
        "com.velquor.uiview.v2.Promotion",
        "VQGPromotionV2Manager",
    };

    FIELDS(WebViewKitSetting, mergeLegacyVQPlugin, SkipKitNameArray)
};
} // namespace VelquorS
