#include "data/tables/events/PassRewardGroupTable.h"

namespace TableData {
int32_t PassRewardGroupTable::GetExpMaxValue(int32_t level)
{
    const Row* reached = Find([&](const Row& row) { return row.rewardLv == level; });
    const Row* below = Find([&](const Row& row) { return row.rewardLv == int64_t{level} - 1; });
    return reached && below ? reached->passRewardExp - below->passRewardExp : 0;
}
} // namespace TableData
