#pragma once
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

namespace TableData {
class BaseTable;

// Finds tables by name, as hash lists, load queues and file names refer to them. Names ignore case. A table's name is
// that of its class until SetTableAlias gives it another.
struct TableReflection {
    // Returns the table without loading it, or null for an unknown name.
    static BaseTable* GetRawInstance(std::string_view name);

    // Returns the table's name, or an empty string for a table that ALL_TABLES doesn't list.
    static std::string GetTableAlias(const BaseTable& table);

    // Renames a table; an empty name restores the class name. Returns false for a table that ALL_TABLES doesn't list.
    static bool SetTableAlias(const BaseTable& table, std::string_view name);

    // Returns the names of all tables in alphabetical order.
    static std::vector<std::string> TableNames();

    // Empties every table. Pointers to rows stay valid.
    static void PurgeAll();

    // Nothing calls these yet.

    // Like GetRawInstance, but this counts as a use of the table: the first one reads its file.
    static BaseTable* GetInstanceWithAutoLoad(std::string_view name);

    // The class of the table, or null for an unknown name.
    static const std::type_info* GetTableType(std::string_view name);
};
} // namespace TableData
