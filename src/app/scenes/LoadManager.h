#pragma once
#include "core/ids.h"
#include "core/ids/scenes.h"
#include "core/patterns/ComponentSingleton.h"

#include <functional>
#include <memory>
#include <set>
#include <string>
#include <vector>

namespace TableData {
class BaseTable;
}

// What an entry of the load queue asks for besides its asset. An entry with a callback or with `loadSync` closes a
// batch, and so does an engine scene: the entries behind it wait until it and all before it are done.
struct LoadEntryOptions {
    // Runs when the entry's own load has ended, with or without an asset. An entry that only downloads never calls it.
    std::function<void()> callback;

    // Keeps the asset when unused ones are released.
    bool dontRemove = false;

    // Only makes sure that the bundle is downloaded.
    bool downloadOnly = false;

    bool loadSync = false;
};

// The queue through which a screen loads what it needs. Queue the entries, set loadingEndCallBack, then call
// AssetLoadStart. The queue waits for all downloads first, then loads several entries at a time, and blocks the
// pointer meanwhile. It has no time-out and reports no failure: an asset that can't be loaded is simply absent.
class LoadManager : public ComponentSingleton<LoadManager> {
public:
    struct AssetLoadData {
        LoadAssetType assetType = LoadAssetType::None;

        // The name of the asset, table, element or engine scene.
        std::string assetName;

        // The asset's folder. It may be empty.
        std::string assetBundleName;

        LoadEntryOptions options;
    };

    // --- Queueing. An entry without a name is dropped, unless its type is None and it has a callback. ---

    void AddLoadAsset(LoadAssetType type, std::string_view fullPath, LoadEntryOptions options = {});
    void AddLoadAsset(LoadAssetType type, std::string_view assetName, std::string_view folder,
                      LoadEntryOptions options = {});
    void AddLoadAsset(eDataTable table, LoadEntryOptions options = {});
    void AddLoadAsset(eUIType element, LoadEntryOptions options = {});
    void AddLoadAsset(eUIType element, std::string_view folder, LoadEntryOptions options = {});
    void AddLoadAssetScene(std::string_view sceneName, LoadEntryOptions options = {});
    void AddLoadTopMenuAsset();

    // --- Running ---

    // The next AssetLoadStart takes this callback, and calls it when its pass has loaded everything.
    std::function<void()> loadingEndCallBack;

    // Starts a pass over the queue; one with nothing to wait for ends inside the call. A pass that is running takes up
    // the new entries instead. From an end callback, the new pass starts in the next frame.
    void AssetLoadStart();

    // Is false again before the end callbacks run.
    bool IsLoadingInProgress() const { return m_isLoadingInProgress; }

    // Replaces the loaded engine scenes by an empty one, at the end of the frame. The queue waits for that.
    void ReleaseScene() { m_releaseLoad = World::Load("Release"); }

    bool IsReleasingScene() const { return m_releaseLoad && !m_releaseLoad->IsDone(); }

    // --- Tables ---

    // Returns whether the table was loaded by this call. A data table is tried only once, whatever the outcome.
    bool LoadTableByName(std::string_view name, bool isLanguageTable);

    static std::string GetTableFilePath(std::string_view name, bool isLanguageTable);

    // Returns false when the file is missing or can't be loaded.
    static bool InternalLoadTable(const std::string& path, std::string_view name, bool isLanguageTable);

    // Whether the table's file exists.
    static bool CheckTableLoad(const std::string& path);

    // --- Nothing calls these yet ---

    // TableLoader queues the tables by their names instead.
    template <class Table>
    void AddLoadTable(LoadEntryOptions options = {})
    {
        AddTable(LoadAssetType::Table, Table::Raw(), std::move(options));
    }

    template <class Table>
    void AddLoadLanguageTable(LoadEntryOptions options = {})
    {
        AddTable(LoadAssetType::Language_Table, Table::Raw(), std::move(options));
    }

    // The entry joins the end of the queue at the next AssetLoadStart.
    void AddLoadAssetLowPriority(LoadAssetType type, std::string_view assetName, std::string_view folder,
                                 LoadEntryOptions options = {});

    // Whether this manager has tried to load the data table. Is always false for a language table.
    bool IsTableLoaded(std::string_view name, bool isLanguageTable) const;

    static std::string GetProhibitedTableFilePath(std::string_view name);

    // Returns the table that a file of this name is loaded into, or null for an unknown name.
    static TableData::BaseTable* GetTableByName(std::string_view name, bool isLanguageTable);

    // These return false when the file is missing or can't be loaded.
    static bool LoadTableChecked(const std::string& path, std::string_view name, bool isLanguageTable);
    static bool LoadDataTable(TableData::BaseTable& table, std::string_view name);

    // Restarts the game.
    static void OnClickOK();

private:
    struct LoadTask {
        // The task closes its batch.
        bool sync = false;

        bool started = false;
        bool isDone = false;

        // Is empty when there is nothing to load.
        Routine routine;

        std::function<void()> callback;
    };

    void AddTable(LoadAssetType type, const TableData::BaseTable& table, LoadEntryOptions options);
    Routine StartInNextFrame();
    Routine LoadingByAssetType();
    Routine WaitForDownloads(size_t first, size_t end);
    size_t CreateBatch(size_t first, size_t end);
    Routine RunBatch();
    bool AdvanceTasks();
    void EndPass();
    std::shared_ptr<LoadTask> GetLoadTask(const AssetLoadData& entry);
    Routine GetLoadRoutine(const AssetLoadData& entry);
    Routine LoadTable(std::string name, bool isLanguageTable);
    static Routine StartLoadTask(std::shared_ptr<LoadTask> task);

    // The real time for which a pass may hold the main thread, in seconds.
    static constexpr double m_loadUpdateFramerate = 0.05;

    static constexpr int32_t m_maxConcurrentLoad = 8;

    std::vector<AssetLoadData> m_assetLoadDataList;
    std::vector<AssetLoadData> m_assetLoadDataListLowPriority;
    std::vector<std::shared_ptr<LoadTask>> m_loadTasks;

    // The names are in lower case.
    std::set<std::string> m_loadedTableList;

    // The end callbacks of the running pass.
    std::vector<std::function<void()>> m_loadingEndCallbackList;

    bool m_isLoadingInProgress = false;

    std::shared_ptr<Operation> m_releaseLoad;

    // Stays true until the end callbacks have run.
    bool m_loadingAlive = false;

    // The real time at which the pass must let the next frame begin.
    double m_sliceEnd = 0;
};
