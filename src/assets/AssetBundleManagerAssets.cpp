// The names of assets, their loading and their counts.
#include "app/scenes/SceneManager.h"
#include "assets/AssetBundleManager.h"
#include "assets/ResourcesAssetsLoader.h"
#include "assets/Utility.h"
#include "core/ids/assets.h"
#include "core/ids/scenes.h"
#include "core/io/PathUtil.h"
#include "core/text/StringDefine.h"
#include "core/text/StringExts.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/graphics/Texture.h"
#include "net/Controller_NetworkError.h"
#include "net/NetworkManager.h"
#include "net/RetryQuestion.h"

namespace {
bool StartsWithIgnoringCase(std::string_view text, std::string_view start)
{
    const auto lower = [](unsigned char letter) { return std::tolower(letter); };
    return std::ranges::equal(text.substr(0, start.size()), start, {}, lower, lower);
}

// A texture may come with a second one for its alpha channel. It is no failure when that is missing.
bool IsAlphaTexture(std::string_view name)
{
    return name.ends_with("_Alpha");
}
} // namespace

// --- Names ---

// The builder names the bundles by the same rules, and has the same list of folders, in builder/content/Bundles.cpp.

// Writes the name in lower case, with underscores for its slashes.
static void WriteFlatAssetName(std::string_view name, std::string& flat)
{
    flat = name;
    for (char& letter : flat) {
        if (letter == '/')
            letter = '_';
        else if (letter >= 'A' && letter <= 'Z')
            letter += 'a' - 'A';
    }
}

std::string AssetBundleManager::ReplaceAssetBundleName(std::string_view name)
{
    std::string replaced;
    WriteFlatAssetName(name, replaced);
    return replaced;
}

bool AssetBundleManager::IsSplitedBundle(std::string_view folder)
{
    static constexpr std::string_view SplitFolders[] = {StringDefine::UIGamePath, StringDefine::CanvasGamePath,
                                                        StringDefine::UIUnitPath, StringDefine::UISpineCharacterPath,
                                                        StringDefine::BGMSoundPath};
    return std::ranges::any_of(SplitFolders,
                               [&](std::string_view each) { return StartsWithIgnoringCase(folder, each); });
}

bool AssetBundleManager::IsResourcesPath(std::string_view path)
{
    return StartsWithIgnoringCase(path, StringDefine::ResourcesDirectory);
}

std::string AssetBundleManager::GetResourceBundleName(std::string_view assetName, std::string_view folder,
                                                      LoadAssetType type)
{
    if (type == LoadAssetType::Scene)
        return ReplaceAssetBundleName(fmt::format("bg/{0}", assetName));
    if (IsSplitedBundle(folder))
        return ReplaceAssetBundleName(fmt::format("{0}/{1}", folder, assetName));
    return ReplaceAssetBundleName(folder);
}

std::string AssetBundleManager::EnsureAssetFullName(std::string_view path)
{
    if (IsSplitedBundle(path))
        return ReplaceAssetBundleName(Ombrine::Path::Combine(path, Ombrine::Path::GetFileName(path)));
    return ReplaceAssetBundleName(path);
}

// --- Loading ---

void AssetBundleManager::StartLoad(AssetKind kind, std::string_view path, AssetLoadOptions options,
                                   Loaded<Object> loaded)
{
    if (!IsLoadedObject(path))
        StartRoutine(LoadByPath(kind, std::string(path), options, std::move(loaded)));
    else if (loaded)
        loaded(FindLoadedObject(EnsureAssetFullName(path))->m_LoadedObject);
}

Routine AssetBundleManager::LoadByPath(AssetKind kind, std::string path, AssetLoadOptions options,
                                       Loaded<Object> loaded)
{
    const AssetBundles::Utility::Split split = AssetBundles::Utility::SplitBundleName(path);
    co_await LoadByName(kind, split.assetName, split.bundleName, options);
    if (loaded)
        loaded(TakeReference(path));
}

Routine AssetBundleManager::LoadByName(AssetKind kind, std::string assetName, std::string folder,
                                       AssetLoadOptions options)
{
    std::string bundleName = GetResourceBundleName(assetName, folder, options.type);
    if (options.type == LoadAssetType::Scene)
        return InitializeLevelAsync(assetName, std::move(bundleName), /*additive=*/false, options.downloadOnly);
    return InitializeAssetBundleObjectAsync(kind, assetName, std::move(bundleName), options);
}

Routine AssetBundleManager::InitializeAssetBundleObjectAsync(AssetKind kind, std::string assetName,
                                                             std::string bundleName, AssetLoadOptions options)
{
    const std::string recordName = ReplaceAssetBundleName(AssetBundles::Utility::GetFullName(assetName, bundleName));
    while (LoadAssetBundle(bundleName, options.downloadOnly, options.dontRemove)) {
        co_await WaitForDownload(bundleName, /*recursive=*/!options.downloadOnly);
        if (options.downloadOnly)
            co_return;

        LoadedObjectInfo& record = CheckObjectInfo(recordName, bundleName);
        if (record.m_LoadedObject)
            co_return;
        const bool isFirstToAsk = !record.m_request;
        if (const LoadedAssetBundle* bundle = GetLoadedAssetBundle(bundleName); bundle && isFirstToAsk)
            record.m_request = bundle->LoadAssetAsync(assetName, kind);

        // Whoever waits for the request completes the record, since the routine that made it may be stopped meanwhile.
        const std::shared_ptr<Operation> request = record.m_request;
        record.m_loadDone = !request;
        if (!request)
            co_return;
        co_await Until([&] { return request->IsDone(); });
        UpdateObjectInfo(recordName, bundleName, request->result, options.dontRemove);
        if (request->result || !isFirstToAsk || (kind.isTexture && IsAlphaTexture(assetName)))
            co_return;

        // A bundle that was unloaded in the meantime is opened again.
        if (!m_LoadedAssetBundles.contains(bundleName))
            continue;
        if (!ShowAssetLoadFail(assetName, bundleName, /*forceRetry=*/!kind.isTexture && !kind.isSound))
            co_return;
        co_await WaitForRetry(assetName, bundleName, options.dontRemove);
    }
}

Routine AssetBundleManager::InitializeLevelAsync(std::string scene, std::string bundleName, bool additive,
                                                 bool downloadOnly)
{
    for (;;) {
        LoadAssetBundle(bundleName, downloadOnly, /*dontRemove=*/false);
        co_await WaitForDownload(bundleName, /*recursive=*/!downloadOnly);
        if (downloadOnly)
            co_return;
        const std::shared_ptr<Operation> load =
            GetLoadedAssetBundle(bundleName) ? World::Load(scene, additive) : nullptr;
        if (load) {
            co_await Until([&] { return load->IsDone(); });
            co_return;
        }
        if (!ShowAssetLoadFail(scene, bundleName, /*forceRetry=*/true))
            co_return;
        co_await WaitForRetry(scene, bundleName, /*dontRemove=*/false);
    }
}

Routine AssetBundleManager::LoadPackaged(AssetKind kind, std::string path, bool dontRemove)
{
    const std::string recordName = EnsureAssetFullName(path);
    if (CheckObjectInfo(recordName, path).m_LoadedObject)
        co_return;
    std::string below = path;
    for (size_t at; (at = below.find(StringDefine::ResourcesDirectory)) != below.npos;)
        below.erase(at, StringDefine::ResourcesDirectory.size());
    UpdateObjectInfo(recordName, path, kind.loadPackaged(below), dontRemove);
}

Routine AssetBundleManager::LoadStreamingTexture(std::string path, Loaded<Texture> loaded)
{
    co_await NextFrame();
    std::string file;
    Files::Read(ResourcesAssetsLoader::GetSteamingAssetsPath(path), file);
    const std::span bytes(reinterpret_cast<const uint8_t*>(file.data()), file.size());
    if (loaded)
        loaded(file.empty() ? nullptr : Texture::Decode(bytes, AssetBundles::Utility::GetAssetName(path)));
}

// --- Failures ---

bool AssetBundleManager::ShowAssetLoadFail(std::string_view assetName, const std::string& bundleName, bool forceRetry)
{
    ErrorCode error = ErrorCode::ERROR_SUCCESS;
    GetLoadedAssetBundle(bundleName, &error);
    Log::Warning("{} can't be loaded from the bundle {}", assetName, bundleName);

    const bool isStorageError = IsNoncontinuableError(error);
    const bool isConnectionError = error == ErrorCode::ERROR_TIMEOUT;
    if (error == ErrorCode::ERROR_NETWORK_NOT_FOUND || !(forceRetry || isStorageError || isConnectionError))
        return false;

    const auto showPopup = isConnectionError ? Controller_NetworkError::OnErrorAssetbundleDownloadFail
                           : isStorageError  ? Controller_NetworkError::OnErrorIOError
                                             : Controller_NetworkError::OnErrorAssetBundleLoadFail;
    const auto show = [showPopup, bundleName] {
        showPopup(bundleName, NetworkManager::SendRetryListAll, SceneManager::RestartGame);
    };
    const auto retry = [manager = Ref(this), bundleName] {
        if (manager) {
            manager->m_retryDatas.clear();
            manager->m_downloadingErrors.erase(bundleName);
        }
        Controller_NetworkError::CloseForcely();
    };
    RetryQuestion::Ask({.show = show, .retry = retry});
    return true;
}

Routine AssetBundleManager::WaitForRetry(std::string assetName, std::string bundleName, bool dontRemove)
{
    const RetryData retry{std::move(assetName), std::move(bundleName), dontRemove};
    m_retryDatas.push_back(retry);
    co_await Until([&] { return std::ranges::find(m_retryDatas, retry) == m_retryDatas.end(); });
}

// --- Records and their counts ---

const LoadedObjectInfo* AssetBundleManager::FindLoadedObject(const std::string& recordName) const
{
    const auto found = m_loadedObjectList.find(recordName);
    return found == m_loadedObjectList.end() ? nullptr : &found->second;
}

// Returns the record, which is created if needed.
LoadedObjectInfo& AssetBundleManager::CheckObjectInfo(const std::string& recordName, const std::string& bundleName)
{
    const auto [entry, isNew] = m_loadedObjectList.try_emplace(recordName);
    if (isNew)
        entry->second = {.m_FullName = recordName, .m_assetbundleName = bundleName};
    return entry->second;
}

void AssetBundleManager::UpdateObjectInfo(const std::string& recordName, const std::string& bundleName, Object* asset,
                                          bool dontRemove)
{
    LoadedObjectInfo& record = CheckObjectInfo(recordName, bundleName);
    record.m_LoadedObject = asset;
    record.m_DontRemove |= dontRemove;
    record.m_loadDone = true;
    record.m_request = nullptr;
}

bool AssetBundleManager::IsLoadedObject(std::string_view path) const
{
    const LoadedObjectInfo* record = FindLoadedObject(EnsureAssetFullName(path));
    if (!record || !record->m_loadDone || record->m_FullName.empty())
        return false;

    // The last reference to another asset of its bundle may have taken this one along.
    return record->m_LoadedObject || !record->m_LoadedObject.WasSet();
}

Object* AssetBundleManager::TakeReference(std::string_view path)
{
    // The steps of a fight ask for effects by path, and must not allocate.
    static std::string fullName(256, ' ');
    if (IsSplitedBundle(path))
        WriteFlatAssetName(EnsureAssetFullName(path), fullName);
    else
        WriteFlatAssetName(path, fullName);

    const auto found = m_loadedObjectList.find(fullName);
    if (found == m_loadedObjectList.end())
        return nullptr;
    LoadedObjectInfo& record = found->second;
    if (!record.m_LoadedObject && !IsAlphaTexture(path))
        return nullptr;
    record.IncreaseRefCount();
    IncreaseAssetBundleRefCount(record.m_assetbundleName);
    return record.m_LoadedObject;
}

bool AssetBundleManager::DeleteObject(std::string_view path)
{
    const auto found = m_loadedObjectList.find(EnsureAssetFullName(path));
    if (found == m_loadedObjectList.end())
        return false;
    const std::string bundleName = found->second.m_assetbundleName;
    if (found->second.DecreaseRefCount())
        m_loadedObjectList.erase(found);
    UnloadAssetBundle(bundleName);
    return true;
}

bool AssetBundleManager::ContainDontRemove(std::string_view bundleName) const
{
    return std::ranges::any_of(std::views::values(m_loadedObjectList), [&](const LoadedObjectInfo& record) {
        return record.m_DontRemove && record.m_assetbundleName == bundleName;
    });
}

void AssetBundleManager::DeleteAllObject()
{
    std::erase_if(m_loadedObjectList, [](const auto& entry) { return !entry.second.m_DontRemove; });
}

// --- Nothing calls these yet ---

LoadedObjectInfo AssetBundleManager::GetLoadedObjectInfo(std::string_view path) const
{
    const LoadedObjectInfo* record = FindLoadedObject(EnsureAssetFullName(path));
    return record ? *record : LoadedObjectInfo();
}

void AssetBundleManager::DeleteObjects(std::span<const std::string> paths)
{
    for (const std::string& path : paths)
        DeleteObject(path);
}
