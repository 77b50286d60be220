#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/system/QuickMenuProto.h"

namespace TableData {
// Lists the buttons of the quick menu.
struct QuickMenuTable : BaseTableList<QuickMenuTable, QuickMenuProto> {
    // Returns the buttons that are in use.
    static std::vector<QuickMenuInfo> CollectQuckMenuInfo();
};
} // namespace TableData
