#pragma once
#include "engine/base/Fields.h"

#include <any>
#include <map>

#include <nlohmann/json.hpp>

namespace servers {
// The servers' own copy of the design tables. The client's tables belong to its main thread, and so do those members
// of a row that look up another table or a text: read only a row's columns here. Threads can't share one of these,
// because it parses a table at its first use.
class ServerTables {
public:
    // `rows` holds a JSON array for each table, and must outlive this.
    explicit ServerTables(const std::map<std::string, std::string>& rows) : m_rows(rows) {}

    // For example Rows<ShopGoodsProto>("ShopGoodsTable"). A table without content has no rows.
    template <class Row>
    const std::vector<Row>& Rows(const std::string& table)
    {
        std::any& parsed = m_parsed[table];
        if (!parsed.has_value()) {
            auto& rows = parsed.emplace<std::vector<Row>>();
            if (const auto text = m_rows.find(table); text != m_rows.end())
                engine::ReadJson(rows, engine::ParseJson(text->second));
        }
        return std::any_cast<const std::vector<Row>&>(parsed);
    }

    // Returns the first row that matches, or null.
    template <class Row, class Predicate>
    const Row* Find(const std::string& table, Predicate matches)
    {
        const std::vector<Row>& rows = Rows<Row>(table);
        const auto found = std::ranges::find_if(rows, matches);
        return found == rows.end() ? nullptr : &*found;
    }

private:
    const std::map<std::string, std::string>& m_rows;
    std::map<std::string, std::any> m_parsed;
};
} // namespace servers
