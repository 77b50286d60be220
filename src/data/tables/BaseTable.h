#pragma once
#include "data/tables/Fwd.h"
#include "data/tables/RowIndex.h"
#include "engine/base/Fields.h"

#include <algorithm>
#include <concepts>
#include <memory>
#include <span>
#include <utility>

struct SecureKey;

namespace TableData {
// The part of a design table that doesn't depend on its row type: loading, hash checks and purging. A table reads its
// file on first use, and again on the first use after a purge. While the file is missing, the table is empty.
// Rows keep their addresses until the game restarts, even across a purge, so anyone may hold a plain pointer to a row.
class BaseTable {
public:
    // While this is true, using a table doesn't read its file. Clear it once the hash lists have arrived.
    static inline bool SuppressAutoLoad = true;

    BaseTable(const BaseTable&) = delete;

    // Returns the number of rows that are loaded now. Reads no file.
    virtual int32_t Count() const = 0;

    bool IsEmpty() const { return Count() == 0; }

    // Empties the table, so that the next use reads the file again. The expected hashes and the encryption flag are
    // kept.
    virtual void Purge();

    // Replaces the rows with those in `stream`. Broken rows are left out, with a warning in the log.
    virtual void DeserializeProtobuf(std::string_view stream) = 0;

    // Loads the rows from a file, unless rows with the expected hash are loaded already. When the file is missing,
    // returns false and keeps the rows. When it is damaged, returns false and leaves the table empty.
    bool LoadTable(const std::string& path);

    // Calls LoadTable for the file in `folder` that is named after the table. `folder` must end with a slash.
    bool LoadFromFolder(const std::string& folder);

    // Returns the row stream in the bytes of a file, decrypted and unzipped if the table is encrypted. Returns nothing
    // when that fails or the stream's MD5 hash doesn't match `digest`.
    std::optional<std::string> Unpack(std::string file, const SecureKey& key, std::string_view digest) const;

    // Reads a file of this table and unpacks it. Returns nothing when that fails, and logs the table's name unless the
    // file is merely missing.
    std::optional<std::string> ReadStream(const std::string& path, const SecureKey& key, std::string_view digest) const;

    // Sets the MD5 hash that the table's row stream must have.
    void SetHash(std::string digest) { m_dataHash = std::move(digest); }

    void SetLocalizingHash(std::string digest) { m_localizingHash = std::move(digest); }

    const std::string& GetLocalizingHash() const { return m_localizingHash; }

    void SetEncrypted(bool isEncrypted) { m_isEncrypted = isEncrypted; }

    // No table loads without its hash: an encrypted one isn't tried, and the file of a plain one counts as damaged.
    bool CanLoadTable() const { return !m_isEncrypted || !m_dataHash.empty(); }

    // Cuts a stream into its encoded rows, and stops at the first thing that isn't a row. Each row is `tag`, a length
    // and that many bytes; the tag of a table's rows is that of protobuf field 1.
    static std::vector<std::string_view> SplitRows(std::string_view stream, char tag = 0x0A);

    // Frees the rows of all earlier purges. Call it only when nobody holds a pointer to a row any more.
    static void FreeRetiredRows();

    // Asks the system to back a fresh block with huge pages. Faulting in small ones takes longer than parsing the rows.
    static void PreferHugePages(void* block, size_t size);

    // Nothing calls this yet.
    bool IsPlainData() const { return !m_isEncrypted; }

protected:
    friend struct TableReflection;

    BaseTable() = default;
    ~BaseTable() = default;

    // Loads the rows on first use, by default from the download folder. While the table stays unloaded, this is tried
    // at most once a frame.
    virtual void OnTableLoad();

    void LoadOnFirstUse()
    {
        if (!m_isLoaded)
            TryLoad();
    }

    // Keeps purged rows alive until FreeRetiredRows.
    static void Retire(std::shared_ptr<const void> rows);

    void ReportLostRows(size_t count) const;

    bool m_isLoaded = false;

private:
    void TryLoad();

    int32_t m_triedInFrame = -1;
    bool m_isEncrypted = false;
    std::string m_dataHash;
    std::string m_localizingHash;

    // The hash of the loaded rows. Empty when they didn't come from a checked file.
    std::string m_loadedHash;
};

// A record that has an integer key.
template <class T>
concept BaseTableData = requires(const T& row) {
    { row.index() } -> std::same_as<int32_t>;
};

// Stores the rows of one table, whatever their type. All that fills a table is compiled once, here, instead of for
// every type of row.
class RowTable : public BaseTable {
public:
    int32_t Count() const override { return static_cast<int32_t>(m_rowCount); }

    void Purge() override;
    void DeserializeProtobuf(std::string_view stream) override;

protected:
    // What the storage has to know of the rows.
    struct RowType {
        const TypeInfo& fields;
        void (*create)(void* row);

        // Creates a row from one that is no longer needed.
        void (*createFrom)(void* row, void* old);

        void (*destroy)(void* row);
        void (*onDataLoad)(void* row);
        bool (*isBefore)(const void* a, const void* b);

        // Is null when the rows have no index.
        int32_t (*index)(const void* row);

        // Of rows that share an index, only the first one stays.
        bool dropsRepeated;
    };

    explicit RowTable(const RowType& type) : m_type(type) {}

    // Replaces the rows and marks the table as loaded.
    void TakeRows(void* rows, size_t count);

    // Runs when all rows are in their final places. A table builds its own indexes here.
    virtual void OnDataLoadFinished() {}

    // The rows lie one behind the other.
    const void* m_firstRow = nullptr;
    size_t m_rowCount = 0;

    // The position of the first row of each index.
    RowIndex m_positions;

private:
    class Block;

    void SetBlock(std::shared_ptr<Block> block);
    std::vector<size_t> FindOrder(const Block& block) const;

    const RowType& m_type;
    std::shared_ptr<Block> m_block;
};

// Gives the rows their type. `Table` is the concrete table class: it has one instance, and the static functions here
// answer from that instance.
template <class Table, class Data>
class BaseTableRows : public RowTable {
public:
    using Row = Data;

    // Returns the table as it is, without loading it.
    static Table& Raw();

    // Returns the table, loading it first if needed. Iter and all look-ups go through here.
    static const Table& Instance()
    {
        Table& table = Raw();
        table.LoadOnFirstUse();
        return table;
    }

    // Returns all rows, sorted by the table's IsBefore.
    static std::span<const Row> Iter() { return Instance().Rows(); }

    // None of these three reads the table's file.
    static int32_t DataCount() { return Raw().Count(); }

    static bool DataIsEmpty() { return Raw().IsEmpty(); }

    static void DataPurge() { Raw().Purge(); }

    // A list of all rows in order, which the caller may sort or filter.
    static std::vector<const Row*> CloneData()
    {
        return FindAll([](const Row&) { return true; });
    }

    // The row at a position in the table's order, or null when there is no such position.
    static const Row* TryGetAt(int32_t position)
    {
        const std::span<const Row> rows = Iter();
        return position >= 0 && position < std::ssize(rows) ? &rows[position] : nullptr;
    }

    // Returns the first row that matches, or null. This is a linear search.
    template <std::predicate<const Row&> Matches>
    static const Row* Find(const Matches& matches)
    {
        for (const Row& row : Iter())
            if (matches(row))
                return &row;
        return nullptr;
    }

    // Returns the last row that matches, or null.
    template <std::predicate<const Row&> Matches>
    static const Row* FindLast(const Matches& matches)
    {
        const std::span<const Row> rows = Iter();
        for (size_t i = rows.size(); i-- > 0;)
            if (matches(rows[i]))
                return &rows[i];
        return nullptr;
    }

    template <std::predicate<const Row&> Matches>
    static std::vector<const Row*> FindAll(const Matches& matches)
    {
        std::vector<const Row*> found;
        for (const Row& row : Iter())
            if (matches(row))
                found.push_back(&row);
        return found;
    }

    // Replaces the rows and marks the table as loaded, so that no file is read. Tests fill tables this way.
    static void SetRows(std::vector<Row> rows) { Raw().TakeRows(rows.data(), rows.size()); }

protected:
    // Computes a row's derived members. A row for which this throws is left out. Don't keep the row's address: the row
    // will still move.
    virtual void OnDataLoad(Row&) const {}

    // Gives the table its order. Rows of which neither comes first keep the order of the file.
    virtual bool IsBefore(const Row& a, const Row& b) const = 0;

    // When this is true, only the first row of each index stays.
    static constexpr bool DropsRepeated = false;

    BaseTableRows() : RowTable(s_rowType) {}

    std::span<const Row> Rows() const { return {static_cast<const Row*>(m_firstRow), m_rowCount}; }

private:
    // The table with the functions that it overrides.
    static const BaseTableRows& Hooks() { return Raw(); }

    static const RowType s_rowType;
};

// A table sorted by index. Rows may share an index, and then keep the order of the file.
template <class Table, BaseTableData Data>
class BaseTableList : public BaseTableRows<Table, Data> {
public:
    using BaseTableRows<Table, Data>::Find;

    // Returns the first row with this index, or null. This takes constant time.
    static const Data* Find(int32_t index)
    {
        const BaseTableList& table = BaseTableList::Instance();
        const int32_t position = table.m_positions.Find(index);
        return position == RowIndex::Missing ? nullptr : &table.Rows()[position];
    }

protected:
    bool IsBefore(const Data& a, const Data& b) const override { return a.index() < b.index(); }
};

// A table with one row for each index. Of rows that share an index, the first in the file is kept.
template <class Table, BaseTableData Data>
class BaseTableDic : public BaseTableList<Table, Data> {
protected:
    friend BaseTableRows<Table, Data>;
    static constexpr bool DropsRepeated = true;
};

// A table of groups of rows. `Table` supplies a static OnQueryGroup, which returns a row's group. Within a group, rows
// keep the order of the file.
template <class Table, class Data>
class BaseTableMultiList : public BaseTableRows<Table, Data> {
public:
    using BaseTableRows<Table, Data>::Find;

    // Returns the rows of a group, or an empty span when there is no such group.
    static std::span<const Data> Find(int32_t group)
    {
        return std::ranges::equal_range(BaseTableMultiList::Iter(), group, {}, Table::OnQueryGroup);
    }

    // Returns the number of groups, not of rows.
    int32_t Count() const override
    {
        const std::span<const Data> rows = this->Rows();
        int32_t count = rows.empty() ? 0 : 1;
        for (size_t i = 1; i < rows.size(); ++i)
            count += IsBefore(rows[i - 1], rows[i]);
        return count;
    }

protected:
    bool IsBefore(const Data& a, const Data& b) const override
    {
        return Table::OnQueryGroup(a) < Table::OnQueryGroup(b);
    }
};
} // namespace TableData
