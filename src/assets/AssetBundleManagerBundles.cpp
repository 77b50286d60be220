// The opening, counting and unloading of bundles, and the queueing of their downloads.
#include "app/services/GameDefine.h"
#include "assets/AssetBundleDownloader.h"
#include "assets/AssetBundleManager.h"
#include "assets/ResourcesAssetsLoader.h"
#include "assets/Utility.h"
#include "core/io/BinaryUtil.h"
#include "core/text/StringExts.h"
#include "engine/base/Files.h"

#include <thread>

// --- Opening ---

bool AssetBundleManager::LoadAssetBundle(const std::string& bundleName, bool downloadOnly, bool dontRemove)
{
    const bool isKnown = UseStreamingAssetsResource
                             ? m_AssetBundleManifest || ResourcesAssetsLoader::IsResourcesAssetsBundle(bundleName)
                             : m_AssetBundleManifest && m_remoteBundles.contains(bundleName);
    if (!isKnown)
        return false;
    LoadAssetBundleInternal(bundleName, downloadOnly, dontRemove);
    LoadDependencies(bundleName, downloadOnly, dontRemove);
    return true;
}

void AssetBundleManager::LoadAssetBundleInternal(const std::string& bundleName, bool downloadOnly, bool dontRemove)
{
    if (const auto loaded = m_LoadedAssetBundles.find(bundleName); loaded != m_LoadedAssetBundles.end())
        return loaded->second.OrDontRemove(dontRemove);
    if (AssetBundleDownloader* waiting = FindDownloader(bundleName)) {
        waiting->DownloadOnly &= downloadOnly;
        waiting->DontRemove |= dontRemove;
        return;
    }
    if (UseStreamingAssetsResource) {
        LoadFromFile(bundleName, dontRemove);
        return;
    }
    if (!m_remoteBundles.contains(bundleName))
        return;
    if (IsStale(bundleName))
        return AddAssetBundleDownloader(bundleName, downloadOnly, dontRemove);

    if (downloadOnly)
        return;

    // A damaged bundle may open, and lack only some of its assets.
    if (VerifyLocalBundle(bundleName))
        LoadFromFile(bundleName, dontRemove);
    else
        AddAssetBundleDownloader(bundleName, /*downloadOnly=*/false, dontRemove);
}

void AssetBundleManager::LoadDependencies(const std::string& bundleName, bool downloadOnly, bool dontRemove)
{
    if (!m_AssetBundleManifest)
        return;
    const std::vector<std::string> dependencies = m_AssetBundleManifest->AllDependencies(bundleName);
    if (dependencies.empty())
        return;
    m_dependencies.emplace(bundleName, dependencies);
    for (const std::string& dependency : dependencies)
        LoadAssetBundleInternal(dependency, downloadOnly, dontRemove);
}

// Opens the local file and records the bundle as loaded.
bool AssetBundleManager::LoadFromFile(const std::string& bundleName, bool dontRemove)
{
    std::string file = GetAssetBundleFile(bundleName);

    // A full disk may have kept the built-in bundles from being copied.
    if (UseStreamingAssetsResource && !Files::Exists(file))
        file = ResourcesAssetsLoader::GetStreamingAssetbundlePath(bundleName);
    if (!Files::Exists(file))
        return false;
    Bundle* bundle = Bundle::Open(file);
    if (!bundle) {
        // Another program, such as a virus scanner, may hold a new file for a moment.
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
        bundle = Bundle::Open(file);
    }
    if (bundle)
        m_LoadedAssetBundles[bundleName] = {.m_AssetBundle = bundle, .m_dontRemove = dontRemove};
    return bundle;
}

bool AssetBundleManager::IsStale(const std::string& bundleName)
{
    const BundleDesc& remote = m_remoteBundles.at(bundleName);
    const std::string file = GetAssetBundleFile(bundleName);
    if (Files::Size(file) != remote.size)
        return true;

    // A program that was killed while it unpacked has left whole files without a record.
    std::string recorded = GetLocalBundleInfo(bundleName);
    if (recorded.empty()) {
        recorded = Ombrine::BinaryUtil::GetFileMd5(file);
        UpdateLocalBundle(bundleName, recorded);
        m_needSaveLocalInfo = true;
    }
    return !StringExts::EqualsIgnoreCase(recorded, remote.hash);
}

LoadedAssetBundle* AssetBundleManager::GetLoadedAssetBundle(const std::string& bundleName, ErrorCode* error)
{
    if (const auto failed = m_downloadingErrors.find(bundleName); failed != m_downloadingErrors.end()) {
        if (error)
            *error = failed->second;
        return nullptr;
    }
    const auto loaded = m_LoadedAssetBundles.find(bundleName);
    if (loaded == m_LoadedAssetBundles.end())
        return nullptr;
    if (const auto needs = m_dependencies.find(bundleName); needs != m_dependencies.end())
        for (const std::string& dependency : needs->second)
            if (!m_LoadedAssetBundles.contains(dependency))
                return nullptr;
    return &loaded->second;
}

// --- Counting and unloading ---

void AssetBundleManager::IncreaseAssetBundleRefCount(const std::string& bundleName)
{
    const auto increase = [this](const std::string& name) {
        if (const auto loaded = m_LoadedAssetBundles.find(name); loaded != m_LoadedAssetBundles.end())
            loaded->second.IncreaseRefCount();
    };
    increase(bundleName);
    if (const auto needs = m_dependencies.find(bundleName); needs != m_dependencies.end())
        std::ranges::for_each(needs->second, increase);
}

void AssetBundleManager::UnloadAssetBundle(const std::string& bundleName)
{
    UnloadAssetBundleInternal(bundleName);
    UnloadDependencies(bundleName);
}

void AssetBundleManager::UnloadAssetBundleInternal(const std::string& bundleName)
{
    LoadedAssetBundle* bundle = GetLoadedAssetBundle(bundleName);
    if (bundle && bundle->DecreaseRefCount() && bundle->UnloadAssetBundle(/*withAssets=*/true))
        m_LoadedAssetBundles.erase(bundleName);
}

void AssetBundleManager::UnloadDependencies(const std::string& bundleName)
{
    const auto needs = m_dependencies.find(bundleName);
    if (needs == m_dependencies.end())
        return;
    for (const std::string& dependency : needs->second)
        UnloadAssetBundleInternal(dependency);

    // Every reference that remains has counted the dependencies too, and must be able to release them.
    const auto loaded = m_LoadedAssetBundles.find(bundleName);
    if (loaded == m_LoadedAssetBundles.end() || loaded->second.m_ReferencedCount < 1)
        m_dependencies.erase(needs);
}

void AssetBundleManager::UnloadUnusedAssetBundles(bool force)
{
    if (!m_instance)
        return;
    auto& bundles = m_instance->m_LoadedAssetBundles;
    const std::string manifest = ManifestBundleName();
    for (auto entry = bundles.begin(); entry != bundles.end();) {
        auto& [name, bundle] = *entry;
        const bool isUnused = force || !bundle.m_AssetBundle || bundle.m_ReferencedCount < 1;
        const bool mayGo = isUnused && name != manifest && !ResourcesAssetsLoader::IsResourcesAssetsBundle(name) &&
                           !m_instance->ContainDontRemove(name);
        entry = mayGo && bundle.UnloadAssetBundle(/*withAssets=*/true) ? bundles.erase(entry) : std::next(entry);
    }
    m_instance->DeleteAllObject();
}

void AssetBundleManager::UnloadAllAssetBundles()
{
    if (!m_instance)
        return;
    AssetBundleManager& manager = *m_instance;
    for (auto& [name, bundle] : manager.m_LoadedAssetBundles)
        bundle.ForceUnloadAssetBundle();
    manager.m_LoadedAssetBundles.clear();
    manager.m_dependencies.clear();
    manager.m_loadedObjectList.clear();
    manager.CancelDownload();
    manager.m_initBits &= ~(InitBits::InternalManifest | InitBits::PlatformManifest);
}

// --- Downloads ---

void AssetBundleManager::ResourceDownload(std::string_view assetName, std::string_view folder, LoadAssetType type)
{
    if (IsResourcesPath(folder) || StringExts::ToCanonicalizedPath(folder).starts_with("streamingassets/"))
        return;
    DownloadAssetBundleAsync(GetResourceBundleName(assetName, folder, type), /*noDependency=*/false);
}

void AssetBundleManager::ResourceDownload(std::string_view path, LoadAssetType type)
{
    const auto [folder, assetName] = AssetBundles::Utility::SplitBundleName(path);
    ResourceDownload(assetName, folder, type);
}

void AssetBundleManager::DownloadAssetBundleAsync(const std::string& bundleName, bool noDependency)
{
    LoadAssetBundleInternal(bundleName, /*downloadOnly=*/true, /*dontRemove=*/false);
    if (!noDependency)
        LoadDependencies(bundleName, /*downloadOnly=*/true, /*dontRemove=*/false);
}

bool AssetBundleManager::IsDownloadComplete(std::string_view bundleName, bool recursive) const
{
    if (m_downloadWaitList.empty())
        return true;
    if (FindDownloader(bundleName))
        return false;
    if (!recursive || !m_AssetBundleManifest)
        return true;
    return std::ranges::none_of(m_AssetBundleManifest->AllDependencies(bundleName),
                                [this](const std::string& dependency) { return FindDownloader(dependency); });
}

Routine AssetBundleManager::WaitForDownload(std::string bundleName, bool recursive)
{
    while (!IsDownloadComplete(bundleName, recursive))
        co_await NextFrame();
}

int32_t AssetBundleManager::GetWorkingDownloads()
{
    return m_instance ? static_cast<int32_t>(m_instance->m_downloadWaitList.size()) : 0;
}

AssetBundleDownloader* AssetBundleManager::FindDownloader(std::string_view bundleName) const
{
    const auto found = std::ranges::find(m_downloadWaitList, bundleName, &Download::name);
    return found == m_downloadWaitList.end() ? nullptr : found->downloader.get();
}

void AssetBundleManager::AddAssetBundleDownloader(const std::string& bundleName, bool downloadOnly, bool dontRemove)
{
    auto downloader = std::make_shared<AssetBundleDownloader>(
        BaseDownloadingURL + bundleName, GetAssetBundlePath(bundleName), GameDefine::downloaderTimeout);
    downloader->DownloadOnly = downloadOnly;
    downloader->DontRemove = dontRemove;
    m_downloadWaitList.push_back({bundleName, std::move(downloader)});
    m_totalSize += m_remoteBundles.at(bundleName).size;
}
