#include "data/tables/TablePackRecord.h"

#include "core/io/PathUtil.h"
#include "core/text/StringExts.h"
#include "data/tables/BaseTable.h"
#include "engine/base/Files.h"
#include "engine/base/Reset.h"

namespace TAV::Table::Protocol::Meta {
bool TablePack::IsValid(const std::string& folder) const
{
    const auto isThere = [&](const TableEntry& entry) {
        const std::optional<std::string> path = Files::Inside(folder, entry.tableName);
        const bool isPlainName = path && entry.tableName.find('/') == std::string::npos;
        return isPlainName && entry.size >= 0 && Files::Size(*path) == entry.size;
    };
    return !reset && std::ranges::all_of(entries, isThere);
}

void TablePack::RecordFile(std::string_view tableName, int32_t size)
{
    const auto entry = std::ranges::find(entries, tableName, &TableEntry::tableName);
    if (entry == entries.end())
        entries.push_back({std::string(tableName), size});
    else
        entry->size = size;
}
} // namespace TAV::Table::Protocol::Meta

namespace TableData {
namespace {
constexpr char PackTag = 0x3A; // field 7, with a length
constexpr size_t LargestPackRecord = 16 << 20;

struct PackRecordFile {
    std::vector<TablePackRecord::TablePack> packs;
    FIELDS(PackRecordFile, (7, packs))
};

bool s_hasRepairedPacks = false;
const bool s_resetsPackRepair = OnReset([] { s_hasRepairedPacks = false; }, /*forTestsOnly=*/true);

bool s_awaitsPackRepair = false;
const bool s_resetsPackRepairRequest = OnReset([] { s_awaitsPackRepair = false; });
} // namespace

TablePackRecord::TablePackRecord()
{
    std::string file;
    Files::Read(FilePath(), file, LargestPackRecord);
    for (std::string_view bytes : BaseTable::SplitRows(file, PackTag)) {
        TablePack pack;
        if (!ReadProtobuf(&pack, *TypeOf<TablePack>(), bytes))
            break;
        m_packs.push_back(std::move(pack));
    }
    m_readCount = m_packs.size();
}

std::string TablePackRecord::FilePath()
{
    return PathUtil::GetStorageFilePath("tablepacks.info");
}

TablePackRecord::TablePack& TablePackRecord::FindOrAdd(std::string_view name)
{
    for (TablePack& pack : m_packs)
        if (StringExts::EqualsIgnoreCase(pack.pack, name))
            return pack;
    return m_packs.emplace_back(std::string(name));
}

void TablePackRecord::Commit(TablePack& pack, int32_t version)
{
    pack.version = version;
    if (!std::ranges::count(m_saved, &pack))
        m_saved.push_back(&pack);
    Save();
}

void TablePackRecord::Finish()
{
    if (m_saved.empty())
        return;
    for (size_t at = 0; at < m_readCount; ++at)
        if (!std::ranges::count(m_saved, &m_packs[at]))
            m_saved.push_back(&m_packs[at]);
    Save();
}

void TablePackRecord::ResetVersions()
{
    Files::Delete(FilePath());
}

void TablePackRecord::ResetContents()
{
    TablePackRecord record;
    for (TablePack& pack : record.m_packs) {
        pack.entries.clear();
        pack.reset = true;
        record.m_saved.push_back(&pack);
    }
    record.Save();
}

void TablePackRecord::ReportDamage()
{
    if (std::exchange(s_hasRepairedPacks, true))
        return;
    ResetContents();
    s_awaitsPackRepair = true;
}

bool TablePackRecord::NeedsRestart()
{
    return s_awaitsPackRepair;
}

void TablePackRecord::Save() const
{
    PackRecordFile file;
    for (const TablePack* pack : m_saved)
        file.packs.push_back(*pack);
    Files::Write(FilePath(), WriteProtobuf(&file, *TypeOf<PackRecordFile>()));
}
} // namespace TableData
