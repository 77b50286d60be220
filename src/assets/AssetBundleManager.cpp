// The manager's start-up, and the bundles in local storage.
#include "assets/AssetBundleManager.h"

#include "app/messages/MessageDispatcher.h"
#include "app/scenes/SceneManager.h"
#include "app/services/GameDefine.h"
#include "assets/AssetBundleDownloader.h"
#include "assets/FullDisk.h"
#include "assets/ResourcesAssetsLoader.h"
#include "assets/SpriteAtlasController.h"
#include "assets/Utility.h"
#include "core/ids/assets.h"
#include "core/io/BinaryUtil.h"
#include "core/io/PathUtil.h"
#include "core/text/StringDefine.h"
#include "core/text/StringExts.h"
#include "engine/base/Files.h"
#include "engine/base/Reset.h"
#include "engine/system/Clock.h"
#include "net/Controller_NetworkError.h"

namespace {
constexpr std::string_view ManifestAssetName = "AssetBundleManifest";
constexpr std::string_view ManifestFailedText = "Load AssetBundle manifest Failed.";

// In the order of m_snapshots.
constexpr std::string_view SnapshotFiles[] = {
    StringDefine::SNAPSHOT_BattleTutorial, StringDefine::SNAPSHOT_GrowthTutorial,
    StringDefine::SNAPSHOT_GrowthTutorialOnly, StringDefine::SNAPSHOT_Fullbundles};

enum class Presence { Required, Optional };

std::shared_ptr<AssetBundleDownloader> StartFetch(std::string_view file, std::string path, int32_t timeout,
                                                  Presence presence = Presence::Required)
{
    const std::string url = AssetBundleManager::BaseDownloadingURL + std::string(file);
    auto downloader = std::make_shared<AssetBundleDownloader>(url, std::move(path), timeout);
    downloader->IsOptional = presence == Presence::Optional;
    downloader->DownloadAsync();
    return downloader;
}

// A body that ended early counts as a failure.
bool ArrivedWhole(const AssetBundleDownloader& downloader)
{
    return downloader.LastError == ErrorCode::ERROR_SUCCESS && downloader.DownloadedLength >= downloader.ContentLength;
}

std::optional<SnapshotInfo> ReadFetchedList(const AssetBundleDownloader& downloader)
{
    return ArrivedWhole(downloader) ? SnapshotInfo::Parse(downloader.DownloadedBuffer) : std::nullopt;
}

void ReportClearing(float fraction)
{
    MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::UI::UIChange_AssetBundleClearing, fraction);
}
} // namespace

const bool AssetBundleManager::s_resets = OnReset([] {
    BaseDownloadingURL.clear();
    UseStreamingAssetsResource = true;
    m_cdnFrameRate = 0;
});

// --- Start-up ---

bool AssetBundleManager::InitializeLocalOnly()
{
    if (!m_instance) {
        SceneObject* object = SceneObject::Create("AssetBundleManager");
        World::KeepAcrossLoads(object);
        m_instance = object->Add<AssetBundleManager>();
    }
    return m_instance->LoadLocalBundleInfo();
}

void AssetBundleManager::Initialize()
{
    InitializeLocalOnly();
    AssetBundleManager& manager = *m_instance;
    const InitBits manifests = manager.m_initBits & (InitBits::InternalManifest | InitBits::PlatformManifest);
    if (manifests == InitBits{}) {
        manager.m_finalInitCondition = InitBits::InternalManifest;
        manager.StartLoadAssetBundleManifest(ManifestBundleName());
    } else if (manifests == InitBits::InternalManifest && BaseUrlLoaded()) {
        manager.m_finalInitCondition = InitBits::PlatformManifest | InitBits::BundleInfo | InitBits::SnapshotInfo;
        manager.StartLoadAssetBundleManifest(ManifestBundleName());
        manager.StartRoutine(manager.StartLoadRemoteBundleInfo());
        manager.DownloadSnapshots();
    }
}

Routine AssetBundleManager::WaitForInitialize()
{
    while (m_instance && !m_instance->IsFinalInitialized())
        co_await NextFrame();
    if (m_instance && BaseUrlLoaded())
        co_await ResourcesAssetsLoader::DownloadNew();
}

std::string AssetBundleManager::ManifestBundleName()
{
    return StringExts::ToCanonicalizedPath(AssetBundles::Utility::GetPlatformName());
}

void AssetBundleManager::StartLoadAssetBundleManifest(const std::string& bundleName)
{
    if (BaseUrlLoaded()) {
        StartRoutine(DownloadPlatformManifest(bundleName));
        return;
    }
    const auto [manifest, bundle] = ResourcesAssetsLoader::LoadAssetBundleManifest(bundleName, ManifestAssetName);
    if (!manifest) {
        StartRoutine(ReportMissingManifest());
        return;
    }
    m_AssetBundleManifest = manifest;
    SpriteAtlasController::Init();
    m_LoadedAssetBundles[bundleName] = {bundle};
    FinalInitialize(InitBits::InternalManifest);
}

// The popup needs texts, which nobody has loaded this early.
Routine AssetBundleManager::ReportMissingManifest()
{
    co_await ResourcesAssetsLoader::LoadBuiltinTables();
    Controller_NetworkError::OnErrorAssetbundleInitializeFail_Manifest(ManifestFailedText, SceneManager::RestartGame);
}

Routine AssetBundleManager::DownloadPlatformManifest(std::string bundleName)
{
    const auto downloader = StartFetch(bundleName, GetAssetBundlePath(bundleName), GameDefine::downloaderTimeout);
    co_await Until([&] { return downloader->IsDone(); });
    if (IsNoncontinuableError(downloader->LastError)) {
        ShowFullDisk();
        co_return;
    }
    if (!ArrivedWhole(*downloader)) {
        Controller_NetworkError::OnErrorAssetbundleInitializeFail_Manifest(ManifestFailedText,
                                                                           SceneManager::RestartGame);
        co_return;
    }
    UpdateLocalBundle(bundleName, downloader->Hash());
    SaveLocalBundleInfo();
    FinalInitialize(InitBits::PlatformManifest);
}

Routine AssetBundleManager::StartLoadRemoteBundleInfo()
{
    const auto downloader = StartFetch("bundle.manifest", "", DEFAULT_TIMEOUT_MANIFEST);
    co_await Until([&] { return downloader->IsDone(); });
    std::optional<SnapshotInfo> list = ReadFetchedList(*downloader);
    if (!list) {
        Controller_NetworkError::OnErrorAssetbundleInitializeFail(
            "Load BundleInfo Failed.\n" + downloader->LastErrorMessage, SceneManager::RestartGame);
        co_return;
    }
    m_remoteBundles = std::move(list->bundleInfo);
    FinalInitialize(InitBits::BundleInfo);
}

void AssetBundleManager::DownloadSnapshots()
{
    for (size_t index = 0; index < m_snapshots.size(); ++index)
        if (!m_snapshots[index].passed)
            StartRoutine(DownloadSnapshot(index));
}

// The snapshot lists are optional: one that can't be had counts as empty.
Routine AssetBundleManager::DownloadSnapshot(size_t index)
{
    const auto downloader = StartFetch(SnapshotFiles[index], "", DEFAULT_TIMEOUT_SNAPSHOT, Presence::Optional);
    co_await Until([&] { return downloader->IsDone(); });
    m_snapshots[index] = ReadFetchedList(*downloader).value_or(SnapshotInfo{.passed = true});
    if (std::ranges::all_of(m_snapshots, &SnapshotInfo::passed))
        FinalInitialize(InitBits::SnapshotInfo);
}

void AssetBundleManager::FinalInitialize(InitBits completed)
{
    const InitBits finished = completed | m_initBits;
    const InitBits needed = m_finalInitCondition | InitBits::PlatformManifest;
    if ((finished & needed) == needed)
        StartRoutine(CleanAndLoadPlatformManifest(finished));
    else
        m_initBits = finished;
}

// Replaces the application's manifest by the downloaded one.
Routine AssetBundleManager::CleanAndLoadPlatformManifest(InitBits finished)
{
    // The popup that reports a failure is prepared now, while its bundle can still be loaded. With its template
    // at hand it opens inside the call, and so is never seen.
    co_await ResourceLoad(std::string(StringDefine::NetworkErrorPopupPath));
    Controller_NetworkError::OnErrorAssetbundleInitializeFail_Manifest(" ", SceneManager::RestartGame);
    while (!Controller_NetworkError::GetUI())
        co_await NextFrame();

    // The popup stays only after a failure. No frame is drawn before that is known, so it needn't be hidden.
    AssetBundleDisposer opened(LoadPlatformManifest());
    const Ref<BundleManifest> manifest =
        opened.assetBundle ? opened.assetBundle->Load<BundleManifest>(ManifestAssetName) : nullptr;
    MergeBundleInfo();
    if (!manifest || !ListsInterface())
        co_return;
    Controller_NetworkError::CloseForcely();

    UnloadAllAssetBundles();
    const std::shared_ptr<Operation> unloading = Resources::UnloadUnused();
    co_await Until([&] { return unloading->IsDone(); });

    m_AssetBundleManifest = manifest;
    m_LoadedAssetBundles[ManifestBundleName()] = {std::exchange(opened.assetBundle, nullptr)};
    UseStreamingAssetsResource = false;
    m_initBits = finished & ~InitBits::InternalManifest;
}

// Unloads the current manifest's bundle, and opens the downloaded one.
Bundle* AssetBundleManager::LoadPlatformManifest()
{
    if (auto current = m_LoadedAssetBundles.extract(ManifestBundleName())) {
        current.mapped().UnloadAssetBundle(/*withAssets=*/true);
        m_initBits &= ~InitBits::InternalManifest;
    }
    return Bundle::Open(GetAssetBundleFile(ManifestBundleName()));
}

// Adds what only the snapshot lists know to the remote list.
void AssetBundleManager::MergeBundleInfo()
{
    for (const SnapshotInfo& snapshot : m_snapshots)
        m_remoteBundles.insert(snapshot.bundleInfo.begin(), snapshot.bundleInfo.end());
}

// Tells whether the downloaded list is good enough to replace the application's own. Only listed bundles can be loaded,
// and without those of the interface not even an error could be shown.
bool AssetBundleManager::ListsInterface() const
{
    return std::ranges::all_of(ResourcesAssetsLoader::ResourcesAssetsBundleName,
                               [this](std::string_view name) { return m_remoteBundles.contains(std::string(name)); });
}

const std::vector<std::string>& AssetBundleManager::GetBundleList(BundleListType type) const
{
    static const std::vector<std::string> s_emptyList;
    if (type >= BundleListType::BattleTutorial && type <= BundleListType::FullFirstOnly)
        return m_snapshots[static_cast<size_t>(type) - static_cast<size_t>(BundleListType::BattleTutorial)].list;
    return m_AssetBundleManifest ? m_AssetBundleManifest->bundles : s_emptyList;
}

void AssetBundleManager::OnFrame()
{
    // Each saving waits for the disk. A bundle that a crash keeps off the list is merely downloaded again.
    constexpr int32_t FramesBetweenSaves = 60;
    const bool isBusy = m_isCDNDownload && m_status == ErrorStatus::None && (IsWorking() || IsUnpackWorking());
    if (m_needSaveLocalInfo && (!isBusy || Clock::FrameCount() % FramesBetweenSaves == 0))
        SaveLocalBundleInfo();
    RunDownloads();
}

void AssetBundleManager::PurgeManager()
{
    UnloadAllAssetBundles();
    if (m_instance)
        DestroyNow(m_instance->object);
    BaseDownloadingURL.clear();
}

void AssetBundleManager::OnDestroyed()
{
    SpriteAtlasController::Release();
    UseStreamingAssetsResource = true;
}

// --- Local storage ---

std::string AssetBundleManager::AssetBundleRootPath()
{
    std::string folder = PathUtil::GetStorageFilePath("assetbundles/");
    PathUtil::EnsureDirectory(folder);
    return folder;
}

std::string AssetBundleManager::GetAssetBundlePath(std::string_view bundleName)
{
    return AssetBundleRootPath().append(bundleName);
}

std::string AssetBundleManager::GetAssetBundleFile(std::string_view bundleName)
{
    return PathUtil::ConvertFilenameToMD5(GetAssetBundlePath(bundleName));
}

std::string AssetBundleManager::GetAssetBundleInfoPath()
{
    return PathUtil::GetStorageFilePath("assetbundles.info");
}

bool AssetBundleManager::LoadLocalBundleInfo()
{
    std::string file;
    const FileError error = Files::Read(GetAssetBundleInfoPath(), file);
    if (error == FileError::Missing)
        return false;
    return m_localBundles.Read(file) && error == FileError::None;
}

void AssetBundleManager::SaveLocalBundleInfo()
{
    WriteLocalList(m_localBundles);
}

void AssetBundleManager::SaveLocalBundleInfo(const BundleTable& bundles)
{
    LocalBundleList list;
    for (const auto& [name, bundle] : bundles)
        list.hashes[name] = bundle.hash;
    WriteLocalList(list);
}

void AssetBundleManager::WriteLocalList(const LocalBundleList& list)
{
    Files::Write(GetAssetBundleInfoPath(), list.Write());
    m_needSaveLocalInfo = false;
}

void AssetBundleManager::DeleteLocalBundleInfo()
{
    if (m_instance)
        m_instance->m_localBundles.hashes.clear();
    Files::Delete(GetAssetBundleInfoPath());
}

std::string AssetBundleManager::GetLocalBundleInfo(std::string_view name, std::string otherwise)
{
    if (!m_instance)
        return otherwise;
    const auto found = m_instance->m_localBundles.hashes.find(name);
    return found == m_instance->m_localBundles.hashes.end() ? otherwise : found->second;
}

void AssetBundleManager::UpdateLocalBundle(const std::string& name, std::string hash)
{
    if (m_instance)
        m_instance->m_localBundles.hashes[name] = std::move(hash);
}

bool AssetBundleManager::VerifyLocalBundle(std::string_view name, std::string_view hash)
{
    const std::string file = GetAssetBundleFile(name);
    const std::string recorded = GetLocalBundleInfo(name);
    if (recorded.empty() || !Files::Exists(file))
        return false;
    const std::string actual = hash.empty() ? Ombrine::BinaryUtil::GetFileMd5(file) : std::string(hash);
    return StringExts::EqualsIgnoreCase(actual, recorded);
}

void AssetBundleManager::RemoveBundles(std::string_view filter)
{
    const std::string folder = AssetBundleRootPath();
    for (const std::string& name : Files::List(folder, filter))
        Files::Delete(folder + name);
    DeleteLocalBundleInfo();
}

// --- Nothing calls these yet ---

Routine AssetBundleManager::RemoveBundlesAsync(std::string filter)
{
    constexpr double SecondsPerFrame = 0.015;
    const std::string folder = AssetBundleRootPath();
    const std::vector<std::string> names = Files::List(folder, filter);
    double lastReport = Clock::RealTime();
    for (size_t index = 0; index < names.size(); ++index) {
        Files::Delete(folder + names[index]);
        if (Clock::RealTime() - lastReport <= SecondsPerFrame)
            continue;
        ReportClearing(static_cast<float>(index + 1) / static_cast<float>(names.size()));
        lastReport = Clock::RealTime();
        co_await NextFrame();
    }
    ReportClearing(1);
    DeleteLocalBundleInfo();
    co_await EndOfFrame();
}
