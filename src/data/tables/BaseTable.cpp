#include "data/tables/BaseTable.h"

#include "assets/DownloadManager.h"
#include "core/io/BinaryUtil.h"
#include "core/io/SecureKey.h"
#include "core/text/StringExts.h"
#include "data/tables/TablePackRecord.h"
#include "data/tables/TableReflection.h"
#include "engine/base/Assert.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/system/Clock.h"
#include "net/NetworkManager.h"

#include <sys/mman.h>
#include <zip.h>

namespace TableData {
namespace {
constexpr size_t LargestStream = 256 << 20;

std::vector<std::shared_ptr<const void>> retiredRows;

// What the first file of an archive holds.
std::optional<std::string> Unzip(std::string_view archive)
{
    zip_source_t* source = zip_source_buffer_create(archive.data(), archive.size(), 0, nullptr);
    const std::unique_ptr<zip_t, decltype(&zip_discard)> zip(zip_open_from_source(source, ZIP_RDONLY, nullptr),
                                                             zip_discard);
    if (!zip) {
        zip_source_free(source);
        return std::nullopt;
    }

    zip_stat_t entry;
    if (zip_stat_index(zip.get(), 0, 0, &entry) != 0 || entry.size > LargestStream)
        return {};
    const std::unique_ptr<zip_file_t, decltype(&zip_fclose)> file(zip_fopen_index(zip.get(), 0, 0), zip_fclose);
    std::string bytes;
    bytes.reserve(entry.size);
    BaseTable::PreferHugePages(bytes.data(), bytes.capacity());
    bytes.resize(entry.size);
    if (!file || zip_fread(file.get(), bytes.data(), bytes.size()) != static_cast<zip_int64_t>(bytes.size()))
        return {};
    return bytes;
}
} // namespace

void BaseTable::Purge()
{
    m_isLoaded = false;
    m_triedInFrame = -1;
    m_loadedHash.clear();
}

bool BaseTable::LoadTable(const std::string& path)
{
    if (!m_loadedHash.empty() && m_loadedHash == m_dataHash)
        return true; // these very rows are there
    if (!Files::Exists(path))
        return false;
    Purge();
    m_isLoaded = true; // a wrong file is not tried again before the next purge
    const std::optional<std::string> stream = ReadStream(path, NetworkManager::DataTable(), m_dataHash);
    if (!stream)
        return false;
    DeserializeProtobuf(*stream);
    m_loadedHash = m_dataHash;
    return true;
}

bool BaseTable::LoadFromFolder(const std::string& folder)
{
    const std::string name = TableReflection::GetTableAlias(*this);
    ASSERT(folder.ends_with('/'), "the file's name is put right behind the folder's");
    return !name.empty() && LoadTable(folder + StringExts::ToCanonicalizedPath(name) + ".bin");
}

std::optional<std::string> BaseTable::ReadStream(const std::string& path, const SecureKey& key,
                                                 std::string_view digest) const
{
    std::string file;
    const FileError error = Files::Read(path, file, LargestStream);
    if (error == FileError::Missing)
        return std::nullopt;
    std::optional<std::string> stream = error == FileError::None ? Unpack(std::move(file), key, digest) : std::nullopt;
    if (!stream) {
        Log::Warning("{} has a file that is damaged or doesn't match the hash list",
                     TableReflection::GetTableAlias(*this));

        // A new download would bring no missing hash.
        if (!digest.empty())
            TablePackRecord::ReportDamage();
    }
    return stream;
}

std::optional<std::string> BaseTable::Unpack(std::string file, const SecureKey& key, std::string_view digest) const
{
    std::optional<std::string> stream = std::move(file);
    if (m_isEncrypted)
        stream = key.DecryptAES(*stream);
    if (m_isEncrypted && stream)
        stream = Unzip(*stream);
    if (stream && !Ombrine::BinaryUtil::VerifyMd5Hash(*stream, digest))
        stream.reset();
    return stream;
}

// A missing file is looked for again, as it may have arrived, but no more than once a frame: a fight asks often.
void BaseTable::TryLoad()
{
    if (SuppressAutoLoad || m_triedInFrame == Clock::FrameCount())
        return;
    m_triedInFrame = Clock::FrameCount();
    OnTableLoad();
}

void BaseTable::OnTableLoad()
{
    if (CanLoadTable())
        LoadFromFolder(DownloadManager::GetTablePath());
}

std::vector<std::string_view> BaseTable::SplitRows(std::string_view stream, char tag)
{
    std::vector<std::string_view> rows;
    while (!stream.empty() && stream[0] == tag) {
        size_t length = 0;
        size_t at = 1;
        bool hasLength = false;
        for (int32_t shift = 0; !hasLength && at < stream.size() && shift < 35; shift += 7) {
            const uint8_t byte = stream[at++];
            length |= static_cast<size_t>(byte & 127) << shift;
            hasLength = byte < 128;
        }
        if (!hasLength || length > stream.size() - at)
            break;
        rows.push_back(stream.substr(at, length));
        stream.remove_prefix(at + length);
    }
    return rows;
}

void BaseTable::ReportLostRows(size_t count) const
{
    if (count)
        Log::Warning("{} leaves out {} rows that are broken or repeated", TableReflection::GetTableAlias(*this), count);
}

void BaseTable::PreferHugePages(void* block, size_t size)
{
    constexpr size_t HugePage = 2 << 20;
    if (std::align(HugePage, HugePage, block, size))
        madvise(block, size - size % HugePage, MADV_HUGEPAGE); // only a hint, so a refusal does no harm
}

void BaseTable::Retire(std::shared_ptr<const void> rows)
{
    retiredRows.push_back(std::move(rows));
}

void BaseTable::FreeRetiredRows()
{
    retiredRows.clear();
}

// A fixed amount of memory, filled with rows from its start.
class RowTable::Block {
public:
    Block(const RowType& type, size_t capacity)
        : m_type(type), m_rows(static_cast<char*>(::operator new(capacity * type.fields.size)))
    {
        PreferHugePages(m_rows, capacity * type.fields.size);
    }

    ~Block()
    {
        while (m_count)
            RemoveLast();
        ::operator delete(m_rows);
    }

    Block(const Block&) = delete;

    void* At(size_t position) const { return m_rows + position * m_type.fields.size; }

    size_t Count() const { return m_count; }

    void* Add()
    {
        m_type.create(At(m_count));
        return At(m_count++);
    }

    void AddFrom(void* old)
    {
        m_type.createFrom(At(m_count), old);
        ++m_count;
    }

    void RemoveLast() { m_type.destroy(At(--m_count)); }

private:
    const RowType& m_type;
    char* m_rows;
    size_t m_count = 0;
};

void RowTable::Purge()
{
    if (m_rowCount)
        Retire(std::move(m_block));
    m_block.reset();
    m_firstRow = nullptr;
    m_rowCount = 0;
    m_positions.Clear();
    BaseTable::Purge();
}

void RowTable::DeserializeProtobuf(std::string_view stream)
{
    const std::vector<std::string_view> records = SplitRows(stream);
    auto block = std::make_shared<Block>(m_type, records.size());
    for (std::string_view record : records)
        if (!ReadProtobuf(block->Add(), m_type.fields, record))
            block->RemoveLast();
    SetBlock(std::move(block));
    ReportLostRows(records.size() - m_rowCount);
}

void RowTable::TakeRows(void* rows, size_t count)
{
    auto block = std::make_shared<Block>(m_type, count);
    for (size_t i = 0; i < count; ++i)
        block->AddFrom(static_cast<char*>(rows) + i * m_type.fields.size);
    SetBlock(std::move(block));
}

void RowTable::SetBlock(std::shared_ptr<Block> block)
{
    Purge();
    m_isLoaded = true;

    const std::vector<size_t> order = FindOrder(*block);
    bool isInOrder = order.size() == block->Count();
    for (size_t i = 0; i < order.size() && isInOrder; ++i)
        isInOrder = order[i] == i;
    if (!isInOrder) {
        auto ordered = std::make_shared<Block>(m_type, order.size());
        for (size_t position : order)
            ordered->AddFrom(block->At(position));
        block = std::move(ordered);
    }

    m_block = std::move(block);
    m_firstRow = m_block->At(0);
    m_rowCount = m_block->Count();
    if (m_type.index) {
        m_positions.Reserve(m_rowCount);
        for (size_t i = 0; i < m_rowCount; ++i)
            if (const int32_t index = m_type.index(m_block->At(i)); m_positions.Find(index) == RowIndex::Missing)
                m_positions.Add(index, static_cast<int32_t>(i));
    }
    OnDataLoadFinished();
}

// Returns the positions of the rows that stay, in the order in which they belong.
std::vector<size_t> RowTable::FindOrder(const Block& block) const
{
    std::vector<size_t> order;
    order.reserve(block.Count());
    RowIndex kept;
    for (size_t i = 0; i < block.Count(); ++i) {
        try {
            m_type.onDataLoad(block.At(i));
        } catch (const std::exception&) {
            continue;
        }
        if (m_type.dropsRepeated) {
            const int32_t index = m_type.index(block.At(i));
            if (kept.Find(index) != RowIndex::Missing)
                continue;
            kept.Add(index, static_cast<int32_t>(i));
        }
        order.push_back(i);
    }

    const auto isBefore = [&](size_t a, size_t b) { return m_type.isBefore(block.At(a), block.At(b)); };
    if (!std::ranges::is_sorted(order, isBefore))
        std::ranges::stable_sort(order, isBefore);
    return order;
}
} // namespace TableData
