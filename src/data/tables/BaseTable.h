#pragma once
#include "data/tables/Fwd.h"
#include "engine/Fields.h"

#include <algorithm>
#include <concepts>
#include <memory>
#include <span>
#include <utility>

struct SecureKey;

namespace TableData {
// A design table as its file and the registry see it. The first use reads the file, also the first one after a purge.
// Rows stay where they are until the game restarts, purged or not: anyone may hold them by plain pointer.
class BaseTable {
public:
    static inline bool SuppressAutoLoad = true; // until the hash lists are in, no use reads a file

    BaseTable(const BaseTable&) = delete;
    virtual int32_t Count() const = 0;

    bool IsEmpty() const { return Count() == 0; }

    virtual void Purge();
    virtual void DeserializeProtobuf(std::string_view stream) = 0; // the rows of a file, in place of the present ones

    // False when there is no such file; false and without rows when it isn't the one that the hash list names.
    bool LoadTable(const std::string& path);
    bool LoadFromFolder(const std::string& folder); // the file that bears the table's name
    // What a file of this table holds, if that has the promised digest.
    std::optional<std::string> Unpack(std::string file, const SecureKey& key, std::string_view digest) const;

    void SetHash(std::string digest) { m_dataHash = std::move(digest); }

    void SetLocalizingHash(std::string digest) { m_localizingHash = std::move(digest); }

    const std::string& GetLocalizingHash() const { return m_localizingHash; }

    void SetEncrypted(bool isEncrypted) { m_isEncrypted = isEncrypted; }

    bool CanLoadTable() const { return !m_isEncrypted || !m_dataHash.empty(); }

    static void FreeRetiredRows(); // when nobody holds a row any more

protected:
    BaseTable() = default;
    ~BaseTable() = default;

    virtual void OnTableLoad(); // reads the rows for their first use

    void LoadOnFirstUse()
    {
        if (!m_isLoaded)
            TryLoad();
    }

    static void Retire(std::shared_ptr<const void> rows);
    static std::vector<std::string_view> SplitRows(std::string_view stream);
    void ReportLostRows(size_t count) const;

    bool m_isLoaded = false;

private:
    void TryLoad();

    int32_t m_triedInFrame = -1;
    bool m_isEncrypted = false;
    std::string m_dataHash, m_localizingHash; // these and the flag outlive a purge
    std::string m_loadedHash;
};

template <class T>
concept BaseTableData = requires(const T& row) {
    { row.index() } -> std::same_as<int32_t>;
};

// What the containers below share. Table is the class that derives from one of them: there is one object of it, and its
// static members answer from that object. It may shadow OnDataLoad, OnDataLoadFinished and IsBefore.
template <class Table, class Data>
class BaseTableRows : public BaseTable {
public:
    using Row = Data;

    static Table& Raw() // as it is: reads no file
    {
        static Table table;
        return table;
    }

    static const Table& Instance()
    {
        Table& table = Raw();
        table.LoadOnFirstUse();
        return table;
    }

    static std::span<const Row> Iter() { return Instance().m_rows; }

    template <std::predicate<const Row&> Matches>
    static const Row* Find(const Matches& matches)
    {
        for (const Row& row : Iter())
            if (matches(row))
                return &row;
        return nullptr;
    }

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

    // Rows that come from elsewhere than the table's file.
    static void SetRows(std::vector<Row> rows)
    {
        Table& table = Raw();
        table.Purge();
        table.m_isLoaded = true;
        std::erase_if(rows, [](Row& row) {
            try {
                Table::OnDataLoad(row);
                return false;
            } catch (const std::exception&) {
                return true;
            }
        });
        if (!std::ranges::is_sorted(rows, Table::IsBefore))
            std::ranges::stable_sort(rows, Table::IsBefore);
        table.m_rows = std::move(rows);
        table.OnDataLoadFinished();
    }

    int32_t Count() const override { return static_cast<int32_t>(m_rows.size()); }

    void Purge() override
    {
        if (!m_rows.empty())
            Retire(std::make_shared<std::vector<Row>>(std::exchange(m_rows, {})));
        BaseTable::Purge();
    }

    void DeserializeProtobuf(std::string_view stream) override
    {
        const std::vector<std::string_view> records = SplitRows(stream);
        std::vector<Row> rows;
        rows.reserve(records.size());
        for (std::string_view record : records)
            if (!ReadProtobuf(&rows.emplace_back(), *TypeOf<Row>(), record))
                rows.pop_back();
        Table::SetRows(std::move(rows));
        ReportLostRows(records.size() - m_rows.size());
    }

protected:
    // Fills what a row keeps beside its columns. A row for which it throws is left out. The row has no lasting place
    // yet.
    static void OnDataLoad(Row&) {}

    void OnDataLoadFinished() {} // builds what the table keeps beside its rows

    std::vector<Row> m_rows;
};

// Rows by index. Those that share one stand in the order of the file.
template <class Table, BaseTableData Data>
class BaseTableList : public BaseTableRows<Table, Data> {
public:
    using BaseTableRows<Table, Data>::Find;

    static const Data* Find(int32_t index)
    {
        const auto rows = BaseTableList::Iter();
        const auto row = std::ranges::lower_bound(rows, index, {}, &Data::index);
        return row != rows.end() && row->index() == index ? &*row : nullptr;
    }

    static bool IsBefore(const Data& a, const Data& b) { return a.index() < b.index(); }
};

// One row for each index: the first in the file.
template <class Table, BaseTableData Data>
class BaseTableDic : public BaseTableList<Table, Data> {
public:
    static void SetRows(std::vector<Data> rows)
    {
        std::ranges::stable_sort(rows, {}, &Data::index);
        const auto repeated = std::ranges::unique(rows, {}, &Data::index);
        rows.erase(repeated.begin(), repeated.end());
        BaseTableList<Table, Data>::SetRows(std::move(rows));
    }
};

// Groups of rows; OnQueryGroup of the table tells the group of a row. Within a group they stand in the order of the
// file.
template <class Table, class Data>
class BaseTableMultiList : public BaseTableRows<Table, Data> {
public:
    using BaseTableRows<Table, Data>::Find;

    static std::span<const Data> Find(int32_t group) // empty when there is no such group
    {
        return std::ranges::equal_range(BaseTableMultiList::Iter(), group, {}, Table::OnQueryGroup);
    }

    static bool IsBefore(const Data& a, const Data& b) { return Table::OnQueryGroup(a) < Table::OnQueryGroup(b); }

    int32_t Count() const override // of the groups
    {
        int32_t count = this->m_rows.empty() ? 0 : 1;
        for (size_t i = 1; i < this->m_rows.size(); ++i)
            count += IsBefore(this->m_rows[i - 1], this->m_rows[i]);
        return count;
    }
};
} // namespace TableData
