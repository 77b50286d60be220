#pragma once
#include "data/tables/TablePackRecord.h"
#include "engine/scene/Routine.h"

#include <map>
#include <stdexcept>

// The state of one update of the table packs: their local and remote versions, the pack at hand, and the display.
class TableUpdateManager {
public:
    using Versions = std::map<std::string, int32_t, std::less<>>;

    // A file can't be written: most often the disk is full.
    struct StorageError : std::runtime_error {
        using runtime_error::runtime_error;
    };

    // Any of the widgets may be null.
    TableUpdateManager(Text* status, Slider* bar, Text* percentage, std::function<void()> ended);

    // Reads the delivery network's version file. Returns nothing unless it is a JSON object.
    static std::optional<Versions> ParseVersions(std::string_view file);

    // With `resetVersion` no pack has a version any more. Without, the versions stay. All packs are fetched again.
    static void ResetTablePackInfo(bool resetVersion);

    void SetRemoteData(Versions versions) { m_remote = std::move(versions); }

    // Returns 0 for a pack that the delivery network doesn't name.
    int32_t GetRemoteVersion(std::string_view pack) const;

    // Turns to the pack, which lies in `folder`. Its new version is the remote one.
    void SetCurrentPack(std::string_view pack, std::string folder);

    TableData::TablePackRecord::TablePack& CurrentPack() { return *m_currentPack; }

    bool VerifyTablePack() const { return m_currentPack->IsValid(m_packStorePath); }

    bool IsCurrentPackUpToDate() const { return m_currentPack->version == m_newPackVersion && VerifyTablePack(); }

    // Replaces the current pack's folder by the archive's files, one a frame, and commits the pack. Throws
    // std::runtime_error for a bad archive, and StorageError for a file that can't be written.
    Routine DecompressTable(std::string archiveBytes);

    // Writes the records of the packs that stayed, and calls the end callback.
    void FinishUpdate();

    void SetText(std::string text);
    void SetProgress(float progress);

private:
    std::function<void()> m_endCallback;
    Ref<Text> m_txtProgress;
    Ref<Text> m_txtPercentage;
    Ref<Slider> m_sdbar;

    Versions m_remote;
    TableData::TablePackRecord m_packData;
    TableData::TablePackRecord::TablePack* m_currentPack = nullptr;
    std::string m_packStorePath;
    int32_t m_newPackVersion = 0;
};
