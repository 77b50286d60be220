#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/fighters/AccountJewelRateProto.h"

namespace TableData {
// Lists the chances of raising an account jewel from each level.
struct AccountJewelRateTable : BaseTableList<AccountJewelRateTable, AccountJewelRateProto> {
    // Returns the chance of success from 0 to 1, or 0 for an unknown level.
    static float GetEnchantRate(int32_t level);
};
} // namespace TableData
