#pragma once
#include "assets/BundleLists.h"
#include "assets/LoadedAssetBundle.h"
#include "assets/TransferSpeed.h"
#include "core/ids.h"
#include "core/ids/assets.h"
#include "core/ids/scenes.h"

#include <algorithm>
#include <array>
#include <functional>
#include <unordered_map>

class AssetBundleDownloader;

// How an asset is asked for. Only Scene makes a difference among the types: it loads the engine scene of that name.
struct AssetLoadOptions {
    LoadAssetType type = LoadAssetType::Object;

    // Keeps the bundle loaded for good, and the asset until DeleteObject releases its last reference.
    bool dontRemove = false;

    // Only brings the bundle into local storage.
    bool downloadOnly = false;
};

// Knows which bundles exist, keeps them in local storage, and loads, counts and unloads their assets.
//
// It starts in two phases. In the first, the application's own manifest is current, and bundles are opened from local
// storage unchecked. The second begins once BaseDownloadingURL is set: it fetches the delivery network's manifest and
// lists, and from then on a bundle that differs from them is downloaded before it is opened.
//
// An asset is named by its path, such as "Prefabs/Effect/Common/Fx_Root", in any letter case:
//
//     co_await AssetBundleManager::Instance()->ResourceLoad<SceneObject>(path);
//     Instantiate(AssetBundleManager::Instance()->GetAsset<SceneObject>(path));
//
// The counts need not be even: the engine never frees an asset that a live component still names.
class AssetBundleManager : public Component {
public:
    using InitBits = ids::AssetBundleManager_InitBits;
    using BundleListType = ids::AssetBundleManager_BundleListType;
    using ErrorStatus = ids::AssetBundleManager_ErrorStatus;
    using BundleDesc = ::BundleDesc;
    using SnapshotInfo = ::SnapshotInfo;
    using DownloadCdnEndCallback = std::function<void()>;
    using UpdateProgressCallback = std::function<void(int64_t current, int64_t total)>;

    // Receives the asset, or null when it could not be loaded.
    template <class T>
    using Loaded = std::function<void(T*)>;

    static constexpr int32_t THREAD_MIN = 1;
    static constexpr int32_t UNPACK_THREAD_MIN = 1;
    static constexpr int32_t UNPACK_THREAD_MAX = 3;
    static constexpr int32_t DEFAULT_TIMEOUT_MANIFEST = 10000; // milliseconds
    static constexpr int32_t DEFAULT_TIMEOUT_TABLE = 10000;    // milliseconds
    static constexpr int32_t DEFAULT_TIMEOUT_SNAPSHOT = 5000;  // milliseconds

    // --- Start-up ---

    // Is null until InitializeLocalOnly or Initialize has run, and after PurgeManager.
    static Ref<AssetBundleManager> Instance() { return m_instance; }

    // Creates the manager if needed, and reads the list of local bundles. Returns whether that was read whole.
    static bool InitializeLocalOnly();

    // Starts the phase that is due, if any.
    static void Initialize();

    // Ends when the phase is complete and, in the second, the built-in bundles are up to date. After a failure it never
    // ends: the player is offered a restart.
    static Routine WaitForInitialize();

    bool IsFinalInitialized() const { return (m_initBits & m_finalInitCondition) == m_finalInitCondition; }

    // Unloads everything and destroys the manager.
    static void PurgeManager();

    // The address of the delivery network's bundle folder, with a "/" at its end. It is empty in the first phase.
    static inline std::string BaseDownloadingURL;

    static bool BaseUrlLoaded() { return !BaseDownloadingURL.empty(); }

    // Is true while the application's own manifest is current.
    static inline bool UseStreamingAssetsResource = true;

    // The frame rate while the delivery network's bundles are downloaded, up to 120. With 0 the rate stays as it is.
    static int32_t CDNFrameRate() { return m_cdnFrameRate; }

    // The names of a snapshot list. None and Full give the manifest's packs and the bundles that lie in none.
    const std::vector<std::string>& GetBundleList(BundleListType type) const;

    // --- Local storage ---

    // The folder of the bundles, with a "/" at its end. It is created if needed.
    static std::string AssetBundleRootPath();

    // The bundle's place in that folder. Its file bears the digest of the name instead: see GetAssetBundleFile.
    static std::string GetAssetBundlePath(std::string_view bundleName);
    static std::string GetAssetBundleFile(std::string_view bundleName);

    static std::string GetAssetBundleInfoPath();

    // Returns false for a missing file, which changes nothing, and for a damaged one, whose sound entries are kept.
    bool LoadLocalBundleInfo();

    // A failure to write is ignored: the bundles are then downloaded again.
    void SaveLocalBundleInfo();
    void SaveLocalBundleInfo(const BundleTable& bundles);
    static void DeleteLocalBundleInfo();

    // The recorded hash of a local bundle.
    static std::string GetLocalBundleInfo(std::string_view name, std::string otherwise = {});

    // Records the hash in memory only: save the list, or the next Initialize reads the old one.
    static void UpdateLocalBundle(const std::string& name, std::string hash);

    // Whether the bundle's file exists and its recorded hash is `hash` or, when that is empty, the file's own.
    static bool VerifyLocalBundle(std::string_view name, std::string_view hash = {});

    // These delete the files that match the pattern, and the whole list. Files bear digests, so only "*" is of use.
    static void RemoveBundles(std::string_view filter);

    static void RemoveAllBundles() { RemoveBundles("*"); }

    // --- Names ---

    // Makes a bundle's name of a folder: lower case, with "_" for "/".
    static std::string ReplaceAssetBundleName(std::string_view name);

    // Whether the assets below this folder have a bundle each.
    static bool IsSplitedBundle(std::string_view folder);

    static std::string GetResourceBundleName(std::string_view assetName, std::string_view folder, LoadAssetType type);

    // The name of the record of the asset at `path`.
    static std::string EnsureAssetFullName(std::string_view path);

    // Whether the folder or path lies among the engine's own resources, which no bundle holds.
    static bool IsResourcesPath(std::string_view path);

    // --- Assets ---

    // Loads the asset, after downloading what it needs, and hands `loaded` the result of GetAsset. An asset whose
    // bundle is unknown is quietly absent. One that is missing from its bundle makes the routine wait for the player's
    // retry, unless it is a texture or a sound.
    template <class T = SceneObject>
    Routine ResourceLoad(std::string path, AssetLoadOptions options = {}, Loaded<T> loaded = nullptr)
    {
        return LoadByPath(AssetKind::Of<T>(), std::move(path), options, Untyped(std::move(loaded)));
    }

    template <class T = SceneObject>
    Routine ResourceLoad(std::string assetName, std::string folder, AssetLoadOptions options = {})
    {
        return LoadByName(AssetKind::Of<T>(), std::move(assetName), std::move(folder), options);
    }

    // Runs ResourceLoad on the manager. If a load of the asset has ended before (see IsLoadedObject), `loaded` runs
    // inside this call instead, and no reference is counted. It gets null when that load has failed. Nothing cancels
    // the call, so `loaded` captures a Ref instead of `this`.
    template <class T = SceneObject>
    void ResourceLoadWithCallback(std::string_view path, Loaded<T> loaded, AssetLoadOptions options = {})
    {
        StartLoad(AssetKind::Of<T>(), path, options, Untyped(std::move(loaded)));
    }

    // Loads a path that begins with "Resources/" from the engine's own resources. The routine never waits.
    template <class T = SceneObject>
    Routine LoadFromResources(std::string path, bool dontRemove = false)
    {
        return LoadPackaged(AssetKind::Of<T>(), std::move(path), dontRemove);
    }

    // Returns the loaded asset and counts a reference, which DeleteObject releases. Loads nothing.
    template <class T = SceneObject>
    T* GetAsset(std::string_view path)
    {
        return AssetKind::As<T>(TakeReference(path));
    }

    // Whether a load of the asset has ended, also one that failed. Is false again once the asset was unloaded.
    bool IsLoadedObject(std::string_view path) const;

    // Releases one reference. The last one of a bundle unloads it, together with assets that were loaded but never
    // counted. Returns false for an unknown asset.
    bool DeleteObject(std::string_view path);

    // Tells the player of a failed load and offers a retry, if the bundle's last error or `forceRetry` calls for that.
    // Returns whether it did.
    bool ShowAssetLoadFail(std::string_view assetName, const std::string& bundleName, bool forceRetry);

    // Reads a picture among the application's own files. The caller destroys the texture.
    static Routine LoadStreamingTexture(std::string path, Loaded<Texture> loaded);

    // --- Bundles ---

    // Opens the bundle and those that it needs, or queues their download. Returns false in the second phase for a
    // bundle that the delivery network doesn't list. Without a manifest only the built-in bundles open, for the error
    // popup.
    bool LoadAssetBundle(const std::string& bundleName, bool downloadOnly, bool dontRemove);

    // Returns null unless the bundle and those that it needs are loaded, and no error is recorded for it. The pointer
    // holds until the bundle is unloaded.
    LoadedAssetBundle* GetLoadedAssetBundle(const std::string& bundleName, ErrorCode* error = nullptr);

    void IncreaseAssetBundleRefCount(const std::string& bundleName);

    // Releases one reference of the bundle and of those that it needs.
    void UnloadAssetBundle(const std::string& bundleName);

    // Unloads the bundles without references, or with `force` all, except built-in and kept ones. Forgets every asset
    // that is not kept.
    static void UnloadUnusedAssetBundles(bool force);

    // Unloads kept bundles and the manifest too, and drops the waiting downloads.
    static void UnloadAllAssetBundles();

    // --- Downloads ---

    // These queue the downloads that a later load would need. In the first phase they open the bundles instead.
    void ResourceDownload(std::string_view assetName, std::string_view folder, LoadAssetType type);
    void ResourceDownload(std::string_view path, LoadAssetType type = LoadAssetType::Object);
    void DownloadAssetBundleAsync(const std::string& bundleName, bool noDependency);

    // Is false while the bundle or, with `recursive`, one that it needs waits for its download.
    bool IsDownloadComplete(std::string_view bundleName, bool recursive) const;

    // The number of downloads that are queued, running or given up.
    static int32_t GetWorkingDownloads();

    static bool IsWorking() { return GetWorkingDownloads() > 0; }

    // Whether a pack waits for its unpacking, or is being unpacked.
    bool IsUnpackWorking() const { return !m_unpackQueue.empty() || !m_unpackProgressList.empty(); }

    // The bytes of the list's bundles and packs that are not recorded as current. `needed` receives their names.
    static int64_t GetNeededDownloadSize(BundleListType type, std::vector<std::string>* needed = nullptr);

    // Whether the program ended earlier between the download of a pack and its unpacking. StartDownload makes up for
    // it.
    static bool HasOrphanPacks();

    // Fetches and unpacks what is needed of the list. `ended` runs in a later frame, also after an interruption.
    void StartDownload(BundleListType type, DownloadCdnEndCallback ended);

    // From the next frame until the next StartDownload, all downloads are cancelled. Nothing calls this yet.
    void InterruptDownloading() { SetStatus(ErrorStatus::Interrupted); }

    ErrorStatus Status() const { return m_status; }

    void SetStatus(ErrorStatus status) { m_status = status; }

    // Starts the downloads again that were given up.
    void ResumeDownload();

    void CancelDownload();

    // Allows as many downloads at once as the configuration does, or half as many on a weak device.
    static void SetDownloadPriorityHigh();

    void SetMaxDownloading(int32_t count);

    // Whether the error lies with the local storage, so that another attempt is of no use.
    static bool IsNoncontinuableError(ErrorCode error);

    int32_t UnpackThreadMax = UNPACK_THREAD_MAX;
    BundleListType CurrentDownloadBundleList = BundleListType::None;

    // While this is set, it hears of the downloads' progress instead of the download screen.
    UpdateProgressCallback m_updateProgressCallback;

    void OnFrame() override;
    void OnDestroyed() override;

    // --- Nothing calls these yet ---

    // Like RemoveBundles, but spreads the work over frames, and tells the current scene how far it is.
    static Routine RemoveBundlesAsync(std::string filter);

    // Returns an empty record for an unknown asset.
    LoadedObjectInfo GetLoadedObjectInfo(std::string_view path) const;

    void DeleteObjects(std::span<const std::string> paths);

    // Like SetDownloadPriorityHigh, but only one pack is unpacked at a time.
    static void SetDownloadPriorityLow();

    static void SetCDNFrameRate(int32_t rate) { m_cdnFrameRate = std::clamp(rate, 0, 120); }

    int32_t MaxDownloading() const { return m_maxDownloading; }

private:
    // A load that waits for the player's retry.
    struct RetryData {
        std::string assetName;
        std::string bundleName;
        bool dontRemove = false;

        bool operator==(const RetryData&) const = default;
    };

    enum class DownloadPhase {
        Waiting,
        InFlight,

        // Waits until the player retries.
        GivenUp,
    };

    struct Download {
        std::string name;
        std::shared_ptr<AssetBundleDownloader> downloader;
        DownloadPhase phase = DownloadPhase::Waiting;
    };

    template <class T>
    static Loaded<Object> Untyped(Loaded<T> loaded)
    {
        if (!loaded)
            return nullptr;
        return [loaded = std::move(loaded)](Object* asset) { loaded(AssetKind::As<T>(asset)); };
    }

    // Start-up.
    static std::string ManifestBundleName();
    void StartLoadAssetBundleManifest(const std::string& bundleName);
    static Routine ReportMissingManifest();
    Routine DownloadPlatformManifest(std::string bundleName);
    Routine StartLoadRemoteBundleInfo();
    void DownloadSnapshots();
    Routine DownloadSnapshot(size_t index);
    void FinalInitialize(InitBits completed);
    Routine CleanAndLoadPlatformManifest(InitBits finished);
    Bundle* LoadPlatformManifest();
    void MergeBundleInfo();
    bool ListsInterface() const;
    void WriteLocalList(const LocalBundleList& list);

    // Assets.
    void StartLoad(AssetKind kind, std::string_view path, AssetLoadOptions options, Loaded<Object> loaded);
    Routine LoadByPath(AssetKind kind, std::string path, AssetLoadOptions options, Loaded<Object> loaded);
    Routine LoadByName(AssetKind kind, std::string assetName, std::string folder, AssetLoadOptions options);
    Routine LoadPackaged(AssetKind kind, std::string path, bool dontRemove);
    Routine InitializeAssetBundleObjectAsync(AssetKind kind, std::string assetName, std::string bundleName,
                                             AssetLoadOptions options);
    Routine InitializeLevelAsync(std::string scene, std::string bundleName, bool additive, bool downloadOnly);
    Routine WaitForDownload(std::string bundleName, bool recursive);
    Routine WaitForRetry(std::string assetName, std::string bundleName, bool dontRemove);
    const LoadedObjectInfo* FindLoadedObject(const std::string& recordName) const;
    LoadedObjectInfo& CheckObjectInfo(const std::string& recordName, const std::string& bundleName);
    void UpdateObjectInfo(const std::string& recordName, const std::string& bundleName, Object* asset, bool dontRemove);
    Object* TakeReference(std::string_view path);
    bool ContainDontRemove(std::string_view bundleName) const;
    void DeleteAllObject();

    // Bundles.
    void LoadAssetBundleInternal(const std::string& bundleName, bool downloadOnly, bool dontRemove);
    void LoadDependencies(const std::string& bundleName, bool downloadOnly, bool dontRemove);
    bool LoadFromFile(const std::string& bundleName, bool dontRemove);

    // Whether the local file differs from what the remote list says about it.
    bool IsStale(const std::string& bundleName);
    void UnloadAssetBundleInternal(const std::string& bundleName);
    void UnloadDependencies(const std::string& bundleName);

    // Downloads.
    AssetBundleDownloader* FindDownloader(std::string_view bundleName) const;
    std::vector<Download> DownloadsIn(DownloadPhase phase) const;

    std::vector<Download> m_downloadingList() const { return DownloadsIn(DownloadPhase::InFlight); }

    std::vector<Download> m_unresolvedDownloadList() const { return DownloadsIn(DownloadPhase::GivenUp); }

    // Does nothing for a download that has been dropped.
    void SetPhase(std::string_view bundleName, DownloadPhase phase);
    void AddAssetBundleDownloader(const std::string& bundleName, bool downloadOnly, bool dontRemove);
    int64_t CollectNeededDownload(const std::vector<std::string>& names, std::vector<std::string>& needed) const;
    Routine DownloadFromCDN(std::vector<std::string> needed);
    void FinishDownload();
    void DownloadPackedAssetBundle(const std::string& name);
    std::vector<std::string> OrphanPacks() const;
    void ResolveOrphanPackFiles();
    void CountPackEntries();
    void RunDownloads();
    void CheckConnectTimeout();
    void StepDownloads();
    void AddNewDownload();
    int64_t CheckFinishedDownload();
    void HandleFailedDownload(const Download& download);
    void AcceptDownload(const Download& download);
    void DropDownload(const std::string& name);
    void StepUnpacking();
    void LogError(const std::string& bundleName, ErrorCode error, std::string_view text);
    void GiveUp(const Download& download);
    void ResolveErrorDownloads();
    void ShowRetryPopup(std::string_view error);
    void UpdateProgress(int64_t current, int64_t total);
    void UpdateCDNProgress(int64_t current, int64_t total);

    static const bool s_resets;
    static inline Ref<AssetBundleManager> m_instance;
    static inline int32_t m_cdnFrameRate = 0;

    Ref<BundleManifest> m_AssetBundleManifest;
    InitBits m_initBits{};
    InitBits m_finalInitCondition = InitBits::InternalManifest;

    LocalBundleList m_localBundles;
    bool m_needSaveLocalInfo = false;
    BundleTable m_remoteBundles;

    // In the order of BundleListType, from BattleTutorial to FullFirstOnly.
    std::array<SnapshotInfo, 4> m_snapshots;

    std::map<std::string, LoadedAssetBundle, std::less<>> m_LoadedAssetBundles;

    // What each bundle needed when it was loaded.
    std::map<std::string, std::vector<std::string>, std::less<>> m_dependencies;

    // The records by their names.
    std::unordered_map<std::string, LoadedObjectInfo> m_loadedObjectList;

    std::vector<RetryData> m_retryDatas;

    // All downloads until they succeed, in the order of their turns.
    std::vector<Download> m_downloadWaitList;

    // Why the last attempt of a bundle failed. A success removes the entry.
    std::map<std::string, ErrorCode, std::less<>> m_downloadingErrors;

    // The packs that wait for their unpacking, and those that are being unpacked.
    std::vector<std::shared_ptr<AssetBundleDownloader>> m_unpackQueue;
    std::vector<std::shared_ptr<AssetBundleDownloader>> m_unpackProgressList;

    ErrorStatus m_status = ErrorStatus::None;
    int32_t m_maxDownloading = 32;
    bool m_isCDNDownload = false;
    DownloadCdnEndCallback m_downloadCdnEndCallback;

    int64_t m_totalSize = 0;      // bytes queued
    int64_t m_finishedSize = 0;   // bytes
    int64_t m_unpackTotal = 0;    // entries
    int64_t m_unpackProgress = 0; // entries
    TransferSpeed m_speed;
};
