#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/events/ContentsUnlockProto.h"

namespace TableData {
// Lists the conditions that open features of the game.
struct ContentsUnlockTable : BaseTableList<ContentsUnlockTable, ContentsUnlockProto> {
    // A feature with index 0, or without a row, is open.
    static bool IsOpen(int32_t unlockIndex);
};
} // namespace TableData
