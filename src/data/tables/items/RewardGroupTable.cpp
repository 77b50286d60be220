#include "data/tables/items/RewardGroupTable.h"

namespace TableData {
std::optional<std::vector<const RewardGroupProto*>> RewardGroupTable::FindByRewardGroup(int32_t rewardGroup)
{
    const std::span<const Row> group = Find(rewardGroup);
    if (group.empty())
        return std::nullopt;
    std::vector<const Row*> shown;
    for (const Row& row : group)
        if (row.Show())
            shown.push_back(&row);
    return shown;
}
} // namespace TableData
