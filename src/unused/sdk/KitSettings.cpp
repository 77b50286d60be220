#include "unused/sdk/KitSettings.h"

#include "core/io/PathUtil.h"
#include "engine/assets/Assets.h"
#include "engine/base/Files.h"
#include "engine/base/Reset.h"
#include "sdk/bridge/Json.h"

namespace VelquorS {
template <class Settings>
static Settings& HeldKitSettings(const std::string& name)
{
    static std::optional<Settings> instance;
    [[maybe_unused]] static const bool resets = OnReset([] { instance.reset(); }, true);
    if (!instance) {
        const std::string file = Resources::PackagedFile("resources/" + name + ".json");
        Settings loaded;
        instance = Files::Exists(file) && FileUtils::Load(file, loaded) ? loaded : Settings();
    }
    return *instance;
}

// The schemes by which other programs open the game. What the property list lacks of them is made.
static Json& UrlSchemesOf(Json& dic)
{
    return dic["CFBundleURLTypes"][0]["CFBundleURLSchemes"];
}

Json Internal::Plugin::GetStrings() const
{
    return {};
}

CoreKitSetting& CoreKitSetting::getInstance()
{
    return HeldKitSettings<CoreKitSetting>("CoreKit");
}

Json CoreKitSetting::GetStrings() const
{
    return Json::object();
}

Json& CoreKitSetting::GetInfoPlists(Json& dic) const
{
    UrlSchemesOf(dic).push_back("vq" + gameCode);
    dic["NSCameraUsageDescription"] = cameraDescription;
    dic["NSPhotoLibraryUsageDescription"] = photoLibraryDescription;
    dic["NSUserTrackingUsageDescription"] = appTrackingDescription;
    return dic;
}

GoogleSignInKitSetting& GoogleSignInKitSetting::getInstance()
{
    return HeldKitSettings<GoogleSignInKitSetting>("GoogleSignInKit");
}

Json GoogleSignInKitSetting::GetStrings() const
{
    return {{"gms_app_id", gmsAppId}, {"GOOGLE_CLIENT_ID", clientId_android}};
}

Json& GoogleSignInKitSetting::GetInfoPlists(Json& dic) const
{
    Json& schemes = UrlSchemesOf(dic);
    const auto earlier = std::find(schemes.begin(), schemes.end(), dic.value("GoogleURLScheme", Json()));
    if (earlier != schemes.end())
        schemes.erase(earlier);
    schemes.push_back(urlScheme_ios);
    dic["GoogleClientID"] = clientId_ios;
    dic["GoogleURLScheme"] = urlScheme_ios;
    return dic;
}

EmailAuthKitSetting& EmailAuthKitSetting::getInstance()
{
    return HeldKitSettings<EmailAuthKitSetting>("EmailAuthKit");
}

Json EmailAuthKitSetting::GetStrings() const
{
    return {{"emailauth_client_id", clientId_android}};
}

Json& EmailAuthKitSetting::GetInfoPlists(Json& dic) const
{
    dic["EmailAuthClientID"] = clientId_iOS;
    return dic;
}

WebViewKitSetting& WebViewKitSetting::getInstance()
{
    return HeldKitSettings<WebViewKitSetting>("WebViewKit");
}
} // namespace VelquorS
