#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/shop/GachaMainProto.h"

namespace TableData {
// Lists the gachas.
struct GachaMainTable : BaseTableList<GachaMainTable, GachaMainProto> {
    // Returns the gachas on offer in the order in which they are shown.
    static std::vector<const Row*> GetGachaList();
};
} // namespace TableData
