#include "data/tables/TableReflection.h"

#include "core/text/StringExts.h"
#include "data/tables/AllTables.h"
#include "data/tables/TableInstance.h"
#include "engine/system/Application.h"

namespace TableData {
namespace {
struct Entry {
    std::string_view className;
    BaseTable* table;
    std::string name{className};
};

std::span<Entry> Entries()
{
#define ENTRY(Table) {#Table, &Table::Raw()},
    static Entry entries[] = {ALL_TABLES(ENTRY)};
    return entries;
#undef ENTRY
}

Entry* Find(const BaseTable& table)
{
    const auto entry = std::ranges::find(Entries(), &table, &Entry::table);
    return entry == Entries().end() ? nullptr : &*entry;
}

const bool s_resetsTableReflection = OnReset(
    [] {
        for (Entry& entry : Entries()) {
            entry.table->Purge();
            entry.table->SetHash({});
            entry.table->SetLocalizingHash({});
            entry.table->SetEncrypted(false);
            entry.name = entry.className;
        }
        BaseTable::SuppressAutoLoad = true;
        BaseTable::FreeRetiredRows();
    },
    true);
} // namespace

BaseTable* TableReflection::GetRawInstance(std::string_view name)
{
    for (const Entry& entry : Entries())
        if (StringExts::EqualsIgnoreCase(entry.name, name))
            return entry.table;
    return nullptr;
}

std::string TableReflection::GetTableAlias(const BaseTable& table)
{
    const Entry* entry = Find(table);
    return entry ? entry->name : std::string();
}

bool TableReflection::SetTableAlias(const BaseTable& table, std::string_view name)
{
    Entry* entry = Find(table);
    if (entry)
        entry->name = name.empty() ? entry->className : name;
    return entry;
}

std::vector<std::string> TableReflection::TableNames()
{
    std::vector<std::string> names;
    for (const Entry& entry : Entries())
        names.push_back(entry.name);
    std::ranges::stable_sort(names,
                             [](const auto& a, const auto& b) { return StringExts::CompareToIgnoreCase(a, b) < 0; });
    return names;
}

void TableReflection::PurgeAll()
{
    for (const Entry& entry : Entries())
        entry.table->Purge();
}

// --- Nothing calls these yet ---

BaseTable* TableReflection::GetInstanceWithAutoLoad(std::string_view name)
{
    BaseTable* table = GetRawInstance(name);
    if (table)
        table->LoadOnFirstUse();
    return table;
}

const std::type_info* TableReflection::GetTableType(std::string_view name)
{
    const BaseTable* table = GetRawInstance(name);
    return table ? &typeid(*table) : nullptr;
}
} // namespace TableData
