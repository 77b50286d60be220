#include "lobby/events/RewardTrackCell.h"

#include "data/tables/items/RewardGroupTable.h"

REGISTER(RewardTrackCell);

void RewardTrackCell::ShowBarHalves(bool left, bool right)
{
    m_sliderExpL->object->SetActive(left);
    m_sliderExpR->object->SetActive(right);
}

void RewardTrackCell::FillBar(float left, float right)
{
    m_sliderExpL->SetQuietly(left);
    m_sliderExpR->SetQuietly(right);
}

int64_t RewardTrackCell::ShowReward(int32_t rewardGroup)
{
    const std::vector<GameData::Goods> goods = TableData::RewardGroupTable::GetGoodsListByRewardGroup(rewardGroup);
    if (goods.empty()) {
        m_unitCommonReward->SetEmpty();
        return 0;
    }
    m_unitCommonReward->SetData(&goods.front());
    m_unitCommonReward->DescribeOnClick();
    return goods.front().Count;
}
