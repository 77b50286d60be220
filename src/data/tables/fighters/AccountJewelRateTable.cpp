#include "data/tables/fighters/AccountJewelRateTable.h"

namespace TableData {
float AccountJewelRateTable::GetEnchantRate(int32_t level)
{
    const Row* row = Find([&](const Row& each) { return each.statLevel == level; });
    return row ? row->SuccessRate() : 0;
}
} // namespace TableData
