#pragma once
#include "core/ids.h"

namespace DBData {
struct Goods;
}

namespace GameData {
struct RewardData;
}

namespace TAV::Table::Protocol {
// A possible reward of a group. Nothing reads showRewardCount and rewardDisplaySortOrder.
struct RewardGroupProto {
    int32_t rewardGroupIndex = 0;
    int32_t unused = 0;
    int32_t rewardGroup = 0;
    int32_t rewardSubGroupRate = 0; // 0 = is never listed
    GoodsType goodsType{};
    int32_t goodsTypeIndex = 0;
    int32_t contentsCountMin = 0;
    int32_t contentsCountMax = 0;
    int32_t randomRewardType = 0;        // 1 = shares one draw with the group's others of this type
    int32_t randomRewardProbability = 0; // 10000 = always; in a shared draw, the share
    int32_t showReward = 0;              // 1 = may be listed
    int32_t showRewardCount = 0;
    int32_t rewardDisplaySortOrder = 0;

    int32_t index() const { return rewardGroupIndex; }

    bool RandomRewardProbability() const { return randomRewardProbability > 0; }

    bool RewardSubGroupRate() const { return rewardSubGroupRate > 0; }

    bool ShowReward() const { return showReward == 1; }

    bool ShowRewardCount() const { return showRewardCount == 1; }

    // Tells whether lists of rewards show this row. One that can't be won is never shown.
    bool Show() const { return RewardSubGroupRate() && RandomRewardProbability() && ShowReward(); }

    // Nothing calls these yet.

    // Returns the reward with its lowest count, or with 0 when the count is not to be shown.
    DBData::Goods Goods() const;

    GameData::RewardData ToRewardData() const;

    FIELDS(RewardGroupProto, (2, rewardGroupIndex), (3, unused), (4, rewardGroup), (5, rewardSubGroupRate),
           (6, goodsType), (7, goodsTypeIndex), (8, contentsCountMin), (9, contentsCountMax), (10, randomRewardType),
           (11, randomRewardProbability), (12, showReward), (13, showRewardCount), (14, rewardDisplaySortOrder))
};
} // namespace TAV::Table::Protocol
