#include "app/scenes/LoadManager.h"

#include "app/scenes/SceneManager.h"
#include "app/settings/LanguageManager.h"
#include "app/ui/UIManager.h"
#include "assets/AssetBundleManager.h"
#include "assets/DownloadManager.h"
#include "assets/Utility.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "core/io/PathUtil.h"
#include "core/text/StringExts.h"
#include "data/tables/TableReflection.h"
#include "data/tables/texts/StringTable.h"
#include "engine/animation/AnimationClip.h"
#include "engine/animation/AnimatorController.h"
#include "engine/audio/Audio.h"
#include "engine/base/Files.h"
#include "engine/graphics/Renderer.h"
#include "engine/system/Clock.h"
#include "engine/ui/SkeletonGraphic.h"

namespace {
using LoadEntry = LoadManager::AssetLoadData;

bool IsBuiltInScene(std::string_view scene)
{
    constexpr std::string_view Scenes[] = {"0.IntroScene", "1.TitleScene", "2.LobbyScene", "3.PatchScene", "Release"};
    return std::ranges::find(Scenes, scene) != std::end(Scenes);
}

void Enqueue(std::vector<LoadEntry>& queue, LoadEntry entry)
{
    const bool isBarrier = entry.assetType == LoadAssetType::None;
    if (isBarrier ? entry.options.callback != nullptr : !entry.assetName.empty())
        queue.push_back(std::move(entry));
}

std::string FullNameOf(const LoadEntry& entry)
{
    return Ombrine::Path::Combine(entry.assetBundleName, entry.assetName);
}

eUIType ElementOf(const LoadEntry& entry)
{
    return FromName<eUIType>(entry.assetName).value_or(eUIType::None);
}

// The name of the bundle that holds the entry's asset, or an empty text when no bundle does.
std::string BundleOf(const LoadEntry& entry)
{
    const bool hasDefaultFolder = entry.assetType == LoadAssetType::UI && entry.assetBundleName.empty();
    const std::string path =
        hasDefaultFolder ? UIManager::FolderOf(ElementOf(entry)) + "/" + entry.assetName : FullNameOf(entry);
    if (AssetBundleManager::IsResourcesPath(path))
        return {};
    const std::string folder = AssetBundles::Utility::GetAssetBundleName(path);
    return AssetBundleManager::GetResourceBundleName(Ombrine::Path::GetFileName(path), folder, entry.assetType);
}

bool IsDownloadedAhead(const LoadEntry& entry)
{
    switch (entry.assetType) {
    case LoadAssetType::Scene: return !IsBuiltInScene(entry.assetName) && entry.assetName != World::ActiveScene();
    case LoadAssetType::None:
    case LoadAssetType::Table:
    case LoadAssetType::Language_Table:
    case LoadAssetType::BuiltinTable:
    case LoadAssetType::Text:
    case LoadAssetType::SpriteAtlas: return false;
    default: return true;
    }
}

Routine LoadSceneWrapper(std::string scene)
{
    const std::shared_ptr<Operation> load = World::Load(scene);
    co_await Until([&] { return !load || load->IsDone(); });
}

// Returns an empty routine when the asset is there already.
template <class T>
Routine LoadAssetOf(const LoadEntry& entry)
{
    const Ref<AssetBundleManager> assets = AssetBundleManager::Instance();
    const std::string path = FullNameOf(entry);
    if (!assets || assets->IsLoadedObject(path))
        return {};
    if (AssetBundleManager::IsResourcesPath(path))
        return assets->LoadFromResources<T>(path, entry.options.dontRemove);
    return assets->ResourceLoad<T>(path, {.type = entry.assetType, .dontRemove = entry.options.dontRemove});
}

Routine LoadSceneOf(const LoadEntry& entry)
{
    if (entry.assetName == World::ActiveScene())
        return {};
    if (IsBuiltInScene(entry.assetName))
        return LoadSceneWrapper(entry.assetName);
    const Ref<AssetBundleManager> assets = AssetBundleManager::Instance();
    return assets ? assets->ResourceLoad(entry.assetName, entry.assetBundleName, {LoadAssetType::Scene}) : Routine();
}

Routine LoadElementOf(const LoadEntry& entry)
{
    const Ref<UIManager> ui = UIManager::Instance;
    const eUIType element = ElementOf(entry);
    if (!ui || element == eUIType::None || ui->IsLoadedUI(element))
        return {};
    return ui->LoadUI(element, entry.assetBundleName);
}

// An exception is logged, and does not hold up the queue.
void CallGuarded(const std::function<void()>& callback)
{
    try {
        if (callback)
            callback();
    } catch (...) {
        LogException("a callback of the load queue");
    }
}

std::string TableFileIn(const std::string& folder, std::string_view name)
{
    return folder + StringExts::ToCanonicalizedPath(name) + ".bin";
}
} // namespace

// --- Queueing ---

void LoadManager::AddLoadAsset(LoadAssetType type, std::string_view fullPath, LoadEntryOptions options)
{
    const auto [folder, assetName] = AssetBundles::Utility::SplitBundleName(fullPath);
    AddLoadAsset(type, assetName, folder, std::move(options));
}

void LoadManager::AddLoadAsset(LoadAssetType type, std::string_view assetName, std::string_view folder,
                               LoadEntryOptions options)
{
    Enqueue(m_assetLoadDataList, {type, std::string(assetName), std::string(folder), std::move(options)});
}

void LoadManager::AddLoadAsset(eDataTable table, LoadEntryOptions options)
{
    AddLoadAsset(LoadAssetType::Table, NameOf(table), "", std::move(options));
}

void LoadManager::AddLoadAsset(eUIType element, LoadEntryOptions options)
{
    AddLoadAsset(element, "", std::move(options));
}

void LoadManager::AddLoadAsset(eUIType element, std::string_view folder, LoadEntryOptions options)
{
    AddLoadAsset(LoadAssetType::UI, NameOf(element), folder, std::move(options));
}

void LoadManager::AddLoadAssetScene(std::string_view sceneName, LoadEntryOptions options)
{
    AddLoadAsset(LoadAssetType::Scene, sceneName, "", std::move(options));
}

void LoadManager::AddLoadTopMenuAsset()
{
    AddLoadAsset(eUIType::V_TopMenu_canvas);
}

// --- A pass ---

void LoadManager::AssetLoadStart()
{
    std::ranges::move(m_assetLoadDataListLowPriority, std::back_inserter(m_assetLoadDataList));
    m_assetLoadDataListLowPriority.clear();

    // The callback is taken at once, so that a second start before the next frame can't replace it.
    m_loadingEndCallbackList.push_back(std::exchange(loadingEndCallBack, nullptr));
    if (!m_isLoadingInProgress)
        StartRoutine(m_loadingAlive ? StartInNextFrame() : LoadingByAssetType());
}

Routine LoadManager::StartInNextFrame()
{
    co_await NextFrame();
    AssetLoadStart();
}

Routine LoadManager::LoadingByAssetType()
{
    m_isLoadingInProgress = true;
    m_loadingAlive = true;
    const Ref<UIManager> blocked = UIManager::Instance;
    if (blocked)
        blocked->SetActiveCollisionPannel(true);

    // Callbacks may add entries while the pass runs.
    for (size_t nextIndex = 0; nextIndex < m_assetLoadDataList.size();) {
        const size_t countOfLoads = m_assetLoadDataList.size();
        co_await WaitForDownloads(nextIndex, countOfLoads);

        // An engine scene that is about to go would count as loaded.
        while (IsReleasingScene())
            co_await NextFrame();
        m_sliceEnd = Clock::RealTime() + m_loadUpdateFramerate;
        while (nextIndex < countOfLoads) {
            nextIndex = CreateBatch(nextIndex, countOfLoads);
            co_await RunBatch();
        }
    }

    EndPass();
    if (blocked)
        blocked->SetActiveCollisionPannel(false);
}

Routine LoadManager::WaitForDownloads(size_t first, size_t end)
{
    const Ref<AssetBundleManager> assets = AssetBundleManager::Instance();
    std::vector<std::string> bundles;
    for (size_t index = first; assets && index < end; ++index) {
        const LoadEntry& entry = m_assetLoadDataList[index];
        const std::string& bundle = bundles.emplace_back(BundleOf(entry));
        if (!bundle.empty() && IsDownloadedAhead(entry))
            assets->DownloadAssetBundleAsync(bundle, /*noDependency=*/false);
    }
    for (const std::string& bundle : bundles)
        while (assets && !assets->IsDownloadComplete(bundle, /*recursive=*/true))
            co_await NextFrame();
}

// Creates the tasks up to the first that closes a batch. Returns the index of the entry after it.
size_t LoadManager::CreateBatch(size_t first, size_t end)
{
    for (size_t index = first; index < end; ++index) {
        const std::shared_ptr<LoadTask> task = GetLoadTask(m_assetLoadDataList[index]);
        if (!task)
            continue;
        m_loadTasks.push_back(task);
        if (task->sync)
            return index + 1;
    }
    return end;
}

// Works while there is something to do and the slice lasts, then lets a frame pass.
Routine LoadManager::RunBatch()
{
    while (!m_loadTasks.empty()) {
        if (AdvanceTasks() && Clock::RealTime() <= m_sliceEnd)
            continue;
        co_await NextFrame();
        m_sliceEnd = Clock::RealTime() + m_loadUpdateFramerate;
    }
}

// Removes the tasks that are done and starts others in their places. Returns whether anything changed.
bool LoadManager::AdvanceTasks()
{
    bool hasChanged = std::erase_if(m_loadTasks, [](const auto& task) { return task->isDone; }) > 0;

    // Tasks start in order, so the running ones stand in front.
    for (const std::shared_ptr<LoadTask>& task : m_loadTasks | std::views::take(m_maxConcurrentLoad)) {
        if (std::exchange(task->started, true))
            continue;
        StartRoutine(StartLoadTask(task));
        hasChanged = true;
    }
    return hasChanged;
}

Routine LoadManager::StartLoadTask(std::shared_ptr<LoadTask> task)
{
    try {
        if (task->routine)
            co_await task->routine;
    } catch (...) {
        LogException("a task of the load queue");
    }
    CallGuarded(task->callback);
    task->isDone = true;
}

void LoadManager::EndPass()
{
    m_assetLoadDataList.clear();
    m_isLoadingInProgress = false;
    for (const std::function<void()>& callback : std::exchange(m_loadingEndCallbackList, {}))
        CallGuarded(callback);
    m_loadingAlive = false;
}

// Returns null when the entry has nothing to load and closes no batch.
std::shared_ptr<LoadManager::LoadTask> LoadManager::GetLoadTask(const AssetLoadData& entry)
{
    if (entry.options.downloadOnly)
        return nullptr;
    const bool isAlwaysSync = entry.assetType == LoadAssetType::Scene || entry.assetType == LoadAssetType::Trigger;
    auto task = std::make_shared<LoadTask>();
    task->sync = isAlwaysSync || entry.options.loadSync || entry.options.callback;
    task->routine = GetLoadRoutine(entry);
    task->callback = entry.options.callback;
    return task->sync || task->routine ? task : nullptr;
}

Routine LoadManager::GetLoadRoutine(const AssetLoadData& entry)
{
    switch (entry.assetType) {
    case LoadAssetType::None: return {};
    case LoadAssetType::Scene: return LoadSceneOf(entry);
    case LoadAssetType::UI: return LoadElementOf(entry);
    case LoadAssetType::Table:
    case LoadAssetType::Language_Table:
        return LoadTable(entry.assetName, entry.assetType == LoadAssetType::Language_Table);
    case LoadAssetType::BuiltinTable: return TableData::StringTable::LoadBuiltinLocalizingTable(FullNameOf(entry));
    case LoadAssetType::Sound: return LoadAssetOf<AudioClip>(entry);
    case LoadAssetType::Controller: return LoadAssetOf<AnimatorController>(entry);
    case LoadAssetType::AnimationClip: return LoadAssetOf<AnimationClip>(entry);
    case LoadAssetType::SpineCharacter: return LoadAssetOf<SkeletonData>(entry);
    case LoadAssetType::Mesh: return LoadAssetOf<Mesh>(entry);
    case LoadAssetType::Texture: return LoadAssetOf<Texture>(entry);
    case LoadAssetType::Text: return LoadAssetOf<TextAsset>(entry);
    case LoadAssetType::SpriteAtlas: return LoadAssetOf<SpriteAtlas>(entry);
    default: return LoadAssetOf<SceneObject>(entry);
    }
}

// --- Tables ---

Routine LoadManager::LoadTable(std::string name, bool isLanguageTable)
{
    LoadTableByName(name, isLanguageTable);
    co_return;
}

bool LoadManager::LoadTableByName(std::string_view name, bool isLanguageTable)
{
    if (!isLanguageTable && !m_loadedTableList.insert(StringExts::ToCanonicalizedPath(name)).second)
        return false;
    return InternalLoadTable(GetTableFilePath(name, isLanguageTable), name, isLanguageTable);
}

std::string LoadManager::GetTableFilePath(std::string_view name, bool isLanguageTable)
{
    if (isLanguageTable)
        return TableFileIn(DownloadManager::GetTablePath(LanguageManager::LanguageType()), name);
    return TableFileIn(DownloadManager::GetTablePath(), name);
}

bool LoadManager::InternalLoadTable(const std::string& path, std::string_view name, bool isLanguageTable)
{
    if (!CheckTableLoad(path))
        return false;
    if (isLanguageTable)
        return TableData::StringTable::LoadLocalizingTable(path, name);
    TableData::BaseTable* table = TableData::TableReflection::GetRawInstance(name);
    return table && table->LoadTable(path);
}

bool LoadManager::CheckTableLoad(const std::string& path)
{
    return Files::Exists(path);
}

// --- Nothing calls these yet ---

void LoadManager::AddLoadAssetLowPriority(LoadAssetType type, std::string_view assetName, std::string_view folder,
                                          LoadEntryOptions options)
{
    Enqueue(m_assetLoadDataListLowPriority, {type, std::string(assetName), std::string(folder), std::move(options)});
}

void LoadManager::AddTable(LoadAssetType type, const TableData::BaseTable& table, LoadEntryOptions options)
{
    AddLoadAsset(type, TableData::TableReflection::GetTableAlias(table), "", std::move(options));
}

bool LoadManager::IsTableLoaded(std::string_view name, bool isLanguageTable) const
{
    return !isLanguageTable && m_loadedTableList.contains(StringExts::ToCanonicalizedPath(name));
}

std::string LoadManager::GetProhibitedTableFilePath(std::string_view name)
{
    return TableFileIn(DownloadManager::GetProhibitedTablePath(), name);
}

TableData::BaseTable* LoadManager::GetTableByName(std::string_view name, bool isLanguageTable)
{
    return isLanguageTable ? &TableData::StringTable::Raw() : TableData::TableReflection::GetRawInstance(name);
}

bool LoadManager::LoadTableChecked(const std::string& path, std::string_view name, bool isLanguageTable)
{
    return InternalLoadTable(path, name, isLanguageTable);
}

bool LoadManager::LoadDataTable(TableData::BaseTable& table, std::string_view name)
{
    return table.LoadTable(GetTableFilePath(name, /*isLanguageTable=*/false));
}

void LoadManager::OnClickOK()
{
    SceneManager::RestartGame();
}
