#include "assets/ResourcesAssetsLoader.h"

#include "app/scenes/SceneManager.h"
#include "app/settings/LanguageManager.h"
#include "app/settings/LocalPrefsManager.h"
#include "app/settings/ProhibitedWordsManager.h"
#include "assets/AssetBundleManager.h"
#include "assets/FullDisk.h"
#include "assets/Utility.h"
#include "core/ids/scenes.h"
#include "core/io/BinaryUtil.h"
#include "core/scene/ToolsProgram.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "core/text/ToolsTexts.h"
#include "data/tables/texts/ProhibitedWordsTable.h"
#include "data/tables/texts/StringTable.h"
#include "engine/base/Files.h"
#include "engine/system/Application.h"
#include "startup/ScenePatchCanvas.h"

namespace {
struct BuiltInBundles {
    // The bundles that were opened here rather than by the AssetBundleManager.
    std::map<std::string, Ref<Bundle>> m_cachingPool;

    bool m_failedWithDiskFull = false;

    // The last start found the disk full too, so clearing the caches has not helped.
    bool wasFullBefore = false;
};

BuiltInBundles s_builtIn;
const bool s_resetsBuiltInBundles = OnReset([] { s_builtIn = {}; }, /*forTestsOnly=*/true);

std::string EmbeddedVersion()
{
    return Ombrine::Tools::GetAppVersion(Application::Machine().version, 3);
}
} // namespace

Routine ResourcesAssetsLoader::Init()
{
    s_builtIn.m_failedWithDiskFull = false;
    AssetBundleManager::InitializeLocalOnly();
    const std::string copiedVersion = AssetBundleManager::GetLocalBundleInfo(EMBED_BUNDLE_VERSION);
    const bool isNewVersion = Ombrine::Tools::CompareVersion(copiedVersion, EmbeddedVersion()) < 0;
    ExtractAllAssets(
        [&](std::string_view name) { return !isNewVersion && AssetBundleManager::VerifyLocalBundle(name); });

    const bool wasFullBefore = std::exchange(s_builtIn.wasFullBefore, s_builtIn.m_failedWithDiskFull);
    if (std::exchange(s_builtIn.m_failedWithDiskFull, false)) {
        co_await ReportFullDisk(wasFullBefore);
        co_await Until([] { return false; }); // the game restarts or ends
    }

    AssetBundleManager::Initialize();
    co_await AssetBundleManager::WaitForInitialize();
}

// Clearing the caches is tried once. Without that limit the game could restart for ever.
Routine ResourcesAssetsLoader::ReportFullDisk(bool wasFullBefore)
{
    if (!wasFullBefore) {
        AssetBundles::Utility::cacheClear();
        SceneManager::RestartGame();
        co_return;
    }

    // This early nobody has loaded the texts.
    co_await LoadBuiltinTables();
    ShowFullDiskEarly(Ombrine::Tools::GameQuit);
}

void ResourcesAssetsLoader::ExtractAllAssets(const std::function<bool(std::string_view bundleName)>& isPresent)
{
    bool hasCopied = false;
    for (const std::string_view name : ResourcesAssetsBundleName) {
        if (isPresent(name))
            continue;
        hasCopied = true;
        ExtractAsset(std::string(name));
        if (s_builtIn.m_failedWithDiskFull)
            return;
    }
    if (!hasCopied)
        return;
    AssetBundleManager::UpdateLocalBundle(std::string(EMBED_BUNDLE_VERSION), EmbeddedVersion());
    AssetBundleManager::Instance()->SaveLocalBundleInfo();
}

void ResourcesAssetsLoader::ExtractAsset(const std::string& bundleName)
{
    std::string bytes;
    if (Files::Read(GetStreamingAssetbundlePath(bundleName), bytes) == FileError::None)
        SaveBundleToFile(bundleName, bytes);
}

void ResourcesAssetsLoader::SaveBundleToFile(const std::string& bundleName, std::string_view bytes)
{
    const FileError error = Files::Write(AssetBundleManager::GetAssetBundleFile(bundleName), bytes);
    if (error == FileError::None)
        AssetBundleManager::UpdateLocalBundle(bundleName, Ombrine::BinaryUtil::GetMd5(bytes));
    else if (Ombrine::Tools::IsDiskFull(error))
        s_builtIn.m_failedWithDiskFull = true;
}

Routine ResourcesAssetsLoader::DownloadNew()
{
    const Ref<AssetBundleManager> manager = AssetBundleManager::Instance();
    std::vector<std::string_view> replaced;
    for (size_t i = 0; i < ResourcesAssetsBundles.size(); ++i) {
        const int32_t waiting = AssetBundleManager::GetWorkingDownloads();
        manager->ResourceDownload("", ResourcesAssetsBundles[i], LoadAssetType::Object);
        if (AssetBundleManager::GetWorkingDownloads() != waiting)
            replaced.push_back(ResourcesAssetsBundleName[i]);
    }
    if (replaced.empty()) {
        manager->m_updateProgressCallback = nullptr;
        co_return;
    }

    manager->m_updateProgressCallback = [](int64_t current, int64_t total) {
        ScenePatchCanvas::SetProgress(total == 0 ? 1 : static_cast<float>(current) / static_cast<float>(total));
    };
    for (const std::string_view name : replaced) {
        while (!manager->IsDownloadComplete(name, /*recursive=*/true))
            co_await NextFrame();
        if (name.ends_with("builtintable")) {
            TableData::StringTable::DataPurge();
            co_await LoadBuiltinTables();
        }
    }
    manager->SaveLocalBundleInfo();
    manager->m_updateProgressCallback = nullptr;
}

Routine ResourcesAssetsLoader::LoadBuiltinTables()
{
    using eLanguage = LanguageManager::eLanguage;
    const eLanguage language = LocalPrefsManager::GameLanguage();
    const std::string texts = StringDefine::BuiltinStringTablePath(LanguageManager::GetLanguageName(language));
    co_await TableData::StringTable::LoadBuiltinLocalizingTable(texts);
    if (language == eLanguage::ko || language == eLanguage::ja)
        co_await TableData::ProhibitedWordsTable::InitAllowCharacters();
    else
        co_await ProhibitedWordsManager::InitAllowCharacters();
}

Bundle* ResourcesAssetsLoader::CheckPool(const std::string& bundleName, const std::string& file)
{
    Ref<Bundle>& pooled = s_builtIn.m_cachingPool[bundleName];
    if (!pooled)
        pooled = Bundle::Open(file);
    return pooled;
}

ResourcesAssetsLoader::ManifestAndBundle ResourcesAssetsLoader::LoadAssetBundleManifest(const std::string& bundleName,
                                                                                        std::string_view assetName)
{
    Bundle* bundle = CheckPool(bundleName, GetStreamingAssetbundlePath(bundleName));
    if (!bundle)
        return {};
    return {bundle->Load<BundleManifest>(assetName), bundle};
}

bool ResourcesAssetsLoader::IsResourcesAssetsBundle(std::string_view bundleName)
{
    return std::ranges::find(ResourcesAssetsBundleName, bundleName) != ResourcesAssetsBundleName.end();
}

void ResourcesAssetsLoader::UnloadAll()
{
    for (const auto& [name, bundle] : std::exchange(s_builtIn.m_cachingPool, {}))
        if (bundle)
            bundle->Unload(/*withAssets=*/true);
}

std::string ResourcesAssetsLoader::GetSteamingAssetsPath(std::string_view path)
{
    return Resources::PackagedFile(path);
}

std::string ResourcesAssetsLoader::GetStreamingAssetbundlePath(std::string_view bundleName)
{
    return GetSteamingAssetsPath("assetbundles/" + std::string(bundleName));
}
