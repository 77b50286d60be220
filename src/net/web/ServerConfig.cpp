#include "net/web/ServerConfig.h"

#include "app/services/GameDefine.h"
#include "app/settings/LocalPrefsManager.h"
#include "app/settings/OptionManager.h"
#include "assets/DownloadManager.h"
#include "core/ids/settings.h"
#include "core/text/Global.h"
#include "core/text/StringExts.h"
#include "core/text/ToolsTexts.h"
#include "engine/services/Http.h"
#include "engine/system/Application.h"
#include "net/NetworkManager.h"
#include "net/web/DownloadRequest.h"
#include "net/web/NetworkRequest.h"
#include "net/web/WebPipeline.h"
#include "platform/RegionSelectorManager.h"
#include "sdk/bridge/Configuration.h"
#include "sdk/views/ExternalViews.h"
#include "startup/ProgramSettings.h"

#include <nlohmann/json.hpp>

namespace {
// Reads the members of one object of the configuration through their text. A missing member is empty, 0 or false.
class ConfigNode {
public:
    explicit ConfigNode(const Json& node) : m_node(node) {}

    const Json* Find(const std::string& key) const
    {
        const auto found = m_node.find(key);
        return found == m_node.end() ? nullptr : &*found;
    }

    std::string Text(const std::string& key) const
    {
        const Json* value = Find(key);
        if (!value || value->is_null() || value->is_structured())
            return {};
        return value->is_string() ? value->get<std::string>() : value->dump();
    }

    bool Yes(const std::string& key) const { return StringExts::EqualsIgnoreCase(Text(key), "y"); }

    int32_t Int(const std::string& key) const
    {
        int32_t value = 0;
        Ombrine::Global::TryParseInt(Text(key), value);
        return value;
    }

    // A missing member leaves the setting as it is.
    template <class T>
    void IfPresent(const std::string& key, T& setting) const
    {
        if (!Find(key))
            return;
        if constexpr (std::is_same_v<T, bool>)
            setting = Yes(key);
        else if constexpr (std::is_same_v<T, int32_t>)
            setting = Int(key);
        else if constexpr (std::is_same_v<T, int64_t>)
            Ombrine::Global::TryParseLong(Text(key), setting);
        else
            setting = Text(key);
    }

    void IfInteger(const std::string& key, int32_t& setting) const
    {
        if (int32_t value = 0; Ombrine::Global::TryParseInt(Text(key), value))
            setting = value;
    }

private:
    const Json& m_node;
};

std::string ConfigLanguageSuffix()
{
    const LanguageManager_eLanguage language = LocalPrefsManager::GameLanguage();
    return static_cast<int32_t>(language) == -1 ? "" : fmt::format("_{}", NameOf(language));
}

std::string WithoutTrailingSlash(std::string address)
{
    if (address.ends_with('/'))
        address.pop_back();
    return address;
}

void ReadPolicyAddresses(const ConfigNode& top)
{
    GameDefine::marketURL = top.Text("marketPath");
    top.IfPresent("termsOfService_kr", GameDefine::termOfService_kr);
    top.IfPresent("termsOfService_jp", GameDefine::termOfService_jp);
    top.IfPresent("termsOfService_gl", GameDefine::termOfService_gl);
    top.IfPresent("privacyPolicy_kr", GameDefine::privacyPolicy_kr);
    top.IfPresent("privacyPolicy_jp", GameDefine::privacyPolicy_jp);
    top.IfPresent("privacyPolicy_gl", GameDefine::privacyPolicy_gl);
    top.IfPresent("operationalPolicyUrl", GameDefine::operationalPolicyUrl);
    top.IfPresent("publisherPages", Ombrine::ExternalViews::publisherPages);
    if (std::string& pages = Ombrine::ExternalViews::publisherPages; !pages.ends_with('/'))
        pages += '/';
}

void ReadClientSettings(const ConfigNode& top)
{
    top.IfPresent("downloaderRetryMax", GameDefine::downloaderRetryMax);
    top.IfPresent("downloaderTimeout", GameDefine::downloaderTimeout);
    top.IfPresent("downloadThreadMax", GameDefine::downloadThreadMax);
    top.IfPresent("downloadAutoRetrySeconds", GameDefine::downloadAutoRetrySeconds);
    top.IfPresent("waitForSignIn", GameDefine::waitForSignIn);
    top.IfPresent("maintenanceStartTime", GameDefine::maintenanceStartTime);
    top.IfPresent("maintenanceEndTime", GameDefine::maintenanceEndTime);
    top.IfPresent("maintenanceTimeFormat", GameDefine::maintenanceTimeFormat);
    top.IfPresent("titleStringTag", GameDefine::titleStringTag);
    top.IfPresent("useForumCommunity", GameDefine::useForumCommunity);
    top.IfPresent("requestIDFA", GameDefine::requestIDFA);
    top.IfPresent("waitIDFAseconds", GameDefine::waitIDFAseconds);
    top.IfPresent("hapticStrength", GameDefine::hapticStrength);
    GameDefine::lowRes = top.Int("lowRes");

    // The resolution depends on `lowRes`, and was set before the configuration arrived.
    OptionManager* options = OptionManager::Instance();
    options->SetGraphicOption(options->GetValue(SettingType::Resolution));
}

void ReadServerAddresses(const ConfigNode& server)
{
    DownloadManager::m_szBaseURL = WithoutTrailingSlash(server.Text("cdnServer"));
    DownloadManager::m_TableURL = WithoutTrailingSlash(server.Text("tableDataServer"));
    DownloadManager::m_replayFileURL = server.Text("replayDataPath");
    const Json* regions = server.Find("tcpServer_multi");
    if (regions && regions->is_array() && !regions->empty()) {
        ServerConfig::SetGlobalTCPServer(*regions);
    } else {
        NetworkManager::SockServerIP = server.Text("tcpServer");
        NetworkManager::nServerPort = server.Int("tcpPort");
    }
}

void ReadFeatureSwitches(const ConfigNode& server)
{
    GameDefine::useNotice = server.Yes("notice");
    GameDefine::useGoodReview = server.Yes("goodReview");
    GameDefine::useCoupon = server.Yes("coupon");
    GameDefine::useGameGuide = server.Yes("guide");
    GameDefine::useFakeAd = server.Yes("fakeAd");
    GameDefine::useEULA = server.Yes("eula");
    GameDefine::useIAPResultLog = server.Yes("useIAPResultLog");
    GameDefine::guestChannel = server.Yes("guestChannel");
    const Json* countries = server.Find("useWalletCountry");
    GameDefine::useWalletCountry = ServerConfig::MakeUseWalletCountry(countries ? *countries : Json());
    server.IfPresent("useAPITerms", GameDefine::useAPITerms);
    server.IfPresent("usePCWebview", GameDefine::usePCWebview);
    server.IfPresent("useTutorial", GameDefine::useTutorial);
    server.IfPresent("useWhiteList", GameDefine::useWhiteList);
    server.IfInteger("PopupStoreMaxCount", GameDefine::PopupStoreMaxCount);
    server.IfPresent("inputKeyNoDuplicateSend", GameDefine::InputKeySync_NoDuplicateSend);
    server.IfInteger("WEB_CompressionSize", GameDefine::WEB_CompressionSize);
    server.IfPresent("ContentEncoding", NetworkRequest::kContentEncoding);
    server.IfPresent("UseProtoToJSON", GameDefine::UseProtoToJSON);
    GameDefine::firstPromotionViewLoc = server.Int("firstPromotionViewLoc");
}

void ReadSdkSettings(const ConfigNode& server)
{
    if (const std::string zone = server.Text("sdkZone"); !zone.empty()) {
        GameDefine::zone = zone;
        VelquorS::Configuration::SetZone(zone);
    }
    if (const std::string zone = server.Text("quilvexSDKZone"); !zone.empty())
        GameDefine::quilvexZone = zone;
    if (!server.Text("useLog").empty())
        VelquorS::Configuration::SetUseLog(server.Yes("useLog"));
}

// New content makes the patch screen ask before it downloads.
void ReadContentVersion(const ConfigNode& server)
{
    GameDefine::cdnVersion = server.Int("cdnVersion");
    if (GameDefine::cdnVersion == LocalPrefsManager::AssetbundleVersion())
        return;
    LocalPrefsManager::SetAssetbundleVersion(GameDefine::cdnVersion);
    LocalPrefsManager::SetShowBundleSizePopup(true);
}

std::shared_ptr<const Json> DecryptServerConfig(std::string_view body)
{
    const ProgramSettings& settings = ProgramSettings::Current();
    std::string text;
    if (!SecureKey::Decrypt(body, SecureKey::GetKeyHexString(settings.configurationKey),
                            SecureKey::GetKeyHexString(settings.configurationIv), text)) {
        Log::Warning("The server configuration can't be decrypted with the settings configurationKey and "
                     "configurationIv");
        return nullptr;
    }
    try {
        const auto config = std::make_shared<Json>(ParseJson(text));
        if (config->is_object())
            return config;
    } catch (const std::runtime_error&) {
        // The parser's reason quotes the text. After a wrong key that may be noise.
    }
    Log::Warning("The server configuration holds no JSON object. Either it is wrong, or the settings configurationKey "
                 "and configurationIv are");
    return nullptr;
}

// Some delivery networks answer a missing file with another code, and name the real one in a header.
bool IsMissingFile(const HttpCall& call)
{
    return call.status == 404 || call.Header("status").find("404") != std::string::npos;
}
} // namespace

std::string ServerConfig::Fetched::Target() const
{
    return config ? ConfigNode(*config).Text("target") : std::string();
}

const Json* ServerConfig::Fetched::Entry(const std::string& name) const
{
    return config ? ConfigNode(*config).Find(name) : nullptr;
}

std::string ServerConfig::ServerConfigURL()
{
    return WithoutTrailingSlash(ProgramSettings::Current().configurationHost) +
           fmt::format("/zandolin/config/config_{}_aos.json", AppVersion());
}

std::string ServerConfig::AppVersion()
{
    return Ombrine::Tools::GetAppVersion(Application::Machine().version, 3);
}

void ServerConfig::FetchServerConfig(Then<const Fetched&> then)
{
    const auto received = [then](std::string_view body) { then(RecvDownloadSecuredConfig(body)); };
    const auto failed = [then](const HttpCall& call) {
        then({IsMissingFile(call) ? CheckVersionUp::CheckVersion_NotFoundConfig : CheckVersionUp::CheckVersion_Error,
              nullptr});
    };
    DownloadRequest::Start(ServerConfigURL(), received, failed)->RunByItself();
}

ServerConfig::Fetched ServerConfig::RecvDownloadSecuredConfig(std::string_view body)
{
    const std::shared_ptr<const Json> config = DecryptServerConfig(body);
    return {config ? RecvSecuredServerInfo(*config) : CheckVersionUp::CheckVersion_Error, config};
}

ServerConfig::CheckVersionUp ServerConfig::RecvSecuredServerInfo(const Json& config)
{
    const ConfigNode top(config);
    if (!top.Find(top.Text("target")))
        return CheckVersionUp::CheckVersion_Maintenance;

    const std::string suffix = ConfigLanguageSuffix();
    GameDefine::serverCheckMessage = top.Text("serverMessage" + suffix);
    ReadPolicyAddresses(top);
    ReadClientSettings(top);
    if (top.Yes("serverCheckYn"))
        return CheckVersionUp::CheckVersion_Maintenance;

    const std::string forceCancel = "IsForceCancelFinishUltimateSkill";
    GameDefine::IsForceCancelFinishUltimateSkill =
        !top.Find(forceCancel) || StringExts::EqualsIgnoreCase(top.Text(forceCancel), "true");

    const CheckVersionUp result = CheckVersions(top.Text("minVersion"), top.Text("newVersion"));
    if (result == CheckVersionUp::CheckVersion_ForceUp)
        GameDefine::appVersionUpMessage = top.Text("minVersionMessage" + suffix);
    else if (result == CheckVersionUp::CheckVersion_RecommendUp)
        GameDefine::appVersionUpMessage = top.Text("newVersionMessage" + suffix);
    return result;
}

ServerConfig::CheckVersionUp ServerConfig::CheckVersions(std::string_view minVersion, std::string_view newVersion)
{
    const std::string version = AppVersion();
    if (Ombrine::Tools::CompareVersion(version, minVersion) < 0)
        return CheckVersionUp::CheckVersion_ForceUp;
    if (Ombrine::Tools::CompareVersion(version, newVersion) < 0)
        return CheckVersionUp::CheckVersion_RecommendUp;
    return CheckVersionUp::CheckVersion_Done;
}

void ServerConfig::ParseConfigServerInfo(const Json* entry)
{
    if (!entry)
        return;
    const ConfigNode server(*entry);
    ReadServerAddresses(server);
    ReadFeatureSwitches(server);
    ReadSdkSettings(server);
    ReadContentVersion(server);

    // This comes last, because it starts a waiting request, which needs the name of the compression header.
    std::string quilvexUrl = server.Text("webServer");
    server.IfPresent("quilvexWebServer", quilvexUrl);
    NetworkManager::WEB<WebPipeline>()->SetBaseUrl(server.Text("webServer"), std::move(quilvexUrl));
}

void ServerConfig::SetGlobalTCPServer(const Json& regions)
{
    RegionSelectorManager::Instance()->SetRegionServerInfos(RegionSelector::ReadRegions(regions));
}

std::vector<std::string> ServerConfig::MakeUseWalletCountry(const Json& countries)
{
    std::vector<std::string> codes;
    for (const Json& country : countries) {
        if (!country.is_string())
            continue;
        std::string& code = codes.emplace_back(country.get<std::string>());
        std::ranges::transform(code, code.begin(), [](unsigned char letter) { return std::toupper(letter); });
    }
    return codes;
}

// --- Nothing calls these yet ---

bool ServerConfig::HasFieldCount(const Json& node, const char* key)
{
    const Json* member = ConfigNode(node).Find(key);
    return member && member->is_structured() && !member->empty();
}
