#include "data/tables/items/RewardGroupTable.h"

#include "data/model/goods/Goods.h"
#include "data/model/rewards/RewardData.h"

namespace TableData {
std::vector<GameData::Goods> RewardGroupTable::GetGoodsListByRewardGroup(int32_t rewardGroup)
{
    std::vector<GameData::Goods> goods;
    for (const Row& row : Find(rewardGroup))
        if (row.Show())
            goods.emplace_back(row.goodsType, row.goodsTypeIndex, row.contentsCountMax);
    return goods;
}

// --- Nothing calls these yet ---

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

void RewardGroupTable::CollectByGroup(int32_t rewardGroup, std::vector<GameData::RewardData>& result)
{
    auto shown = FindByRewardGroup(rewardGroup);
    if (rewardGroup == 0 || !shown)
        return;
    std::ranges::stable_sort(*shown, SortTable);
    RewardGroupToRewardData(*shown, result);
}

void RewardGroupTable::RewardGroupToRewardData(std::span<const Row* const> source,
                                               std::vector<GameData::RewardData>& result)
{
    for (const Row* row : source)
        if (row)
            result.push_back(row->ToRewardData());
}
} // namespace TableData
