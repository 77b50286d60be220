#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/battle/WinningLogProto.h"

namespace TableData {
// Lists what the fighters say after a victory.
struct WinningLogTable : BaseTableList<WinningLogTable, WinningLogProto> {
    // Returns any one line of the fighter, or null when it has none.
    static const Row* GetRandomPickDialog(int32_t characterIndex);
};
} // namespace TableData
