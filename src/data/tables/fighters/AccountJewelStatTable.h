#pragma once
#include "core/math/Fixed64.h"
#include "data/tables/BaseTable.h"
#include "data/tables/fighters/AccountJewelStatProto.h"

namespace TableData {
// Lists what each account jewel adds, level by level.
struct AccountJewelStatTable : BaseTableList<AccountJewelStatTable, AccountJewelStatProto> {
    // Returns the rate in 1/10000, or 0 when there is no such row.
    static Fixed64 GetAccountJewelStatValue(int32_t groupIndex, int32_t level);
};
} // namespace TableData
