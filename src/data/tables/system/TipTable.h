#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/system/TipProto.h"

namespace TableData {
// Lists the tips that are shown while a fight loads.
struct TipTable : BaseTableList<TipTable, TipProto> {
    // Returns an empty string while the table is empty.
    static std::string GetRandomTipText();
};
} // namespace TableData
