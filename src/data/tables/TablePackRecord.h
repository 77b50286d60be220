#pragma once
#include "engine/base/Fields.h"

#include <deque>

namespace TAV::Table::Protocol::Meta {
// One file of a table pack, as it was extracted.
struct TableEntry {
    std::string tableName;
    int32_t size = 0; // bytes
    std::string hash; // nothing sets or reads this

    FIELDS(TableEntry, (1, tableName), (2, size), (3, hash))
};

// A pack of table files on this device.
struct TablePack {
    // "table", "lang_global" or "prohibited".
    std::string pack;

    // Is 0 while no version is on the device.
    int32_t version = 0;

    std::vector<TableEntry> entries;

    // The pack must be downloaded again, whatever its version.
    bool reset = false;

    // Whether the pack can stay: it is not reset, and each of its files lies directly in `folder` with the recorded
    // size.
    bool IsValid(const std::string& folder) const;

    // Records the size of an extracted file.
    void RecordFile(std::string_view tableName, int32_t size);

    FIELDS(TablePack, (1, pack), (2, version), (3, entries), (4, reset))
};
} // namespace TAV::Table::Protocol::Meta

namespace TableData {
// Remembers which table packs are on the device, in the file "tablepacks.info". One object serves one update. A file
// that can't be written only costs a new download, so that is not reported.
class TablePackRecord {
public:
    using TablePack = TAV::Table::Protocol::Meta::TablePack;

    // Reads the file. Of a damaged one, the packs before the damage count.
    TablePackRecord();

    TablePackRecord(const TablePackRecord&) = delete;

    static std::string FilePath();

    const std::deque<TablePack>& Packs() const { return m_packs; }

    // Names ignore case. An unknown name gets an empty pack. The reference lives as long as this object.
    TablePack& FindOrAdd(std::string_view name);

    // Gives a pack of this object its new version. The file then holds the packs committed so far and no others.
    void Commit(TablePack& pack, int32_t version);

    // Writes the other packs that were read behind the committed ones. Without a commit the file stays untouched.
    void Finish();

    // Deletes the file, so that no pack has a version.
    static void ResetVersions();

    // Keeps the versions, but has every pack downloaded again.
    static void ResetContents();

    // Says that a file can't be read although its size is right. The first report in a run of the program has every
    // pack downloaded again at the next start of the game. Later ones do nothing, so that a file that is bad on the
    // servers too can't make the game restart for ever.
    static void ReportDamage();

    // Tells whether a restart of the game would repair what has been reported.
    static bool NeedsRestart();

private:
    void Save() const;

    std::deque<TablePack> m_packs;
    size_t m_readCount = 0;

    // The packs that the file holds since the first commit, in its order.
    std::vector<const TablePack*> m_saved;
};
} // namespace TableData
