#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/items/RewardGroupProto.h"

namespace GameData {
class Goods;
}

namespace TableData {
// Lists the possible rewards of boxes, attendance days, events and the battle pass, in groups.
struct RewardGroupTable : BaseTableMultiList<RewardGroupTable, RewardGroupProto> {
    static int32_t OnQueryGroup(const Row& row) { return row.rewardGroup; }

    // Returns the shown rewards of a group, each with its highest count.
    static std::vector<GameData::Goods> GetGoodsListByRewardGroup(int32_t rewardGroup);

    // Nothing calls these yet.

    // Returns the shown rows of a group in the order of the file, or nothing when there is no such group.
    static std::optional<std::vector<const Row*>> FindByRewardGroup(int32_t rewardGroup);

    // Appends the shown rewards of a group in their display order. Group 0 stands for none.
    static void CollectByGroup(int32_t rewardGroup, std::vector<GameData::RewardData>& result);

    // Appends the rewards of the rows that are not null.
    static void RewardGroupToRewardData(std::span<const Row* const> source, std::vector<GameData::RewardData>& result);

    static bool SortTable(const Row* a, const Row* b) { return a->rewardDisplaySortOrder < b->rewardDisplaySortOrder; }

    static bool SortRewardGroupData(const Row* a, const Row* b)
    {
        return std::pair(a->rewardDisplaySortOrder, a->index()) < std::pair(b->rewardDisplaySortOrder, b->index());
    }

    static std::optional<std::vector<const Row*>> FindTableByRewardGroup(int32_t rewardGroup)
    {
        return FindByRewardGroup(rewardGroup);
    }
};
} // namespace TableData
