#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/events/PassRewardGroupProto.h"

namespace TableData {
// Lists the rewards of each pass level, on the free and on the paid track.
struct PassRewardGroupTable : BaseTableList<PassRewardGroupTable, PassRewardGroupProto> {
    static std::vector<const Row*> GetRewardList(int32_t rewardGroup)
    {
        return FindAll([&](const Row& row) { return row.passRewardGroup == rewardGroup; });
    }

    // Returns the paid track only.
    static std::vector<const Row*> GetUpgradeRewardList(int32_t rewardGroup)
    {
        return FindAll([&](const Row& row) { return row.passRewardGroup == rewardGroup && !row.IsFree(); });
    }

    // Returns the experience between a level and the one below, or 0 when either is missing. The first rows of these
    // levels count, whatever their group.
    static int32_t GetExpMaxValue(int32_t level);
};
} // namespace TableData
