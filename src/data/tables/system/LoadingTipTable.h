#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/system/LoadingTipProto.h"

namespace TableData {
// Lists the tips of the loading screens. Nothing reads this table yet.
struct LoadingTipTable : BaseTableList<LoadingTipTable, LoadingTipProto> {
    // Returns the tips that suit the account's level. When none does, returns the table's first tip, if it has any.
    static std::vector<const Row*> FindByLoadingTipTypeList(LoadingTipType type);
};
} // namespace TableData
