#include "data/tables/fighters/AccountJewelStatTable.h"

namespace TableData {
Fixed64 AccountJewelStatTable::GetAccountJewelStatValue(int32_t groupIndex, int32_t level)
{
    const Row* row =
        Find([&](const Row& each) { return each.accountJewelStatGroupIndex == groupIndex && each.statLevel == level; });
    return row ? row->statValue : 0.0f;
}
} // namespace TableData
