#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/items/CurrencyProto.h"

namespace TableData {
// Lists the currencies.
struct CurrencyTable : BaseTableList<CurrencyTable, CurrencyProto> {
    using BaseTableList::Find;

    static const Row* Find(CurrencyType type) { return Find(static_cast<int32_t>(type)); }

    // Returns "-" for an unknown index.
    static std::string GetName(int32_t index);

    // Returns the sprite of the small icon, or an empty string for an unknown index.
    static std::string GetIcon(int32_t index);
};
} // namespace TableData
