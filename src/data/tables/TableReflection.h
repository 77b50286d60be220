#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace TableData {
class BaseTable;

// Knows the tables by name, ignoring case: so hash lists, load queues and files call them. A table bears the name of
// its class until it is given another.
struct TableReflection {
    static BaseTable* GetRawInstance(std::string_view name);  // reads no file; null for an unknown name
    static std::string GetTableAlias(const BaseTable& table); // empty for one that isn't in data/tables
    static bool SetTableAlias(const BaseTable& table,
                              std::string_view name); // an empty name brings back that of the class
    static std::vector<std::string> TableNames();     // in alphabetical order
    static void PurgeAll();
};
} // namespace TableData
