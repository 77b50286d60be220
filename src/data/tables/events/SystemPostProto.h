#pragma once
#include "data/tables/texts/StringTable.h"
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A mail that the system writes by itself. Nothing reads storagePeriod and postName.
struct SystemPostProto {
    int32_t systemPostIndex = 0;
    int32_t postType = 0;
    int32_t storagePeriod = 0;
    std::string postName;
    std::string postDesc;

    int32_t index() const { return systemPostIndex; }

    // Nothing calls this yet.
    const std::string& NameFormat() const { return TableData::StringTable::ByTag(postName); }

    const std::string& DescFormat() const { return TableData::StringTable::ByTag(postDesc); }

    FIELDS(SystemPostProto, (2, systemPostIndex), (3, postType), (4, storagePeriod), (5, postName), (6, postDesc))
};
} // namespace TAV::Table::Protocol
