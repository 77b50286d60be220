#pragma once
#include "engine/base/Fields.h"

#include <memory>
#include <span>
#include <string_view>

namespace builder {
// A record class of the design tables.
struct RecordType {
    std::string_view name;
    const engine::TypeInfo* type;

    // Returns a record with default values.
    std::shared_ptr<void> (*create)();
};

std::span<const RecordType> AllRecordTypes();

// Returns the record of a table, such as RankProto for "RankTable", or null.
const RecordType* RecordOfTable(std::string_view table);
} // namespace builder
