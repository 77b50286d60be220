#pragma once
#include "engine/ui/GridCell.h"
#include "lobby/rewards/CanvasUnit_CommonReward.h"

#include <span>

// A reward with its name and count. A tap describes it.
class UIUnit_Reward : public GridCell {
public:
    void UpdateContent(const GameData::Goods& goods);

private:
    Child<CanvasUnit_CommonReward> m_unitReward;
    Child<Text> m_txtName;
    Child<Text> m_txtCount;
    FIELDS_OF(UIUnit_Reward, GridCell, m_unitReward, m_txtName, m_txtCount)
};

// A short row of rewards that doesn't scroll.
class UIUnit_SmallRewardList : public UIBase {
public:
    // Rewards beyond GetMaxCount are not shown, and cells without a reward are hidden.
    void SetRewardList(std::span<const GameData::Goods> rewards);

    int32_t GetMaxCount() const { return static_cast<int32_t>(m_unitRewardList.size()); }

private:
    std::vector<Child<UIUnit_Reward>> m_unitRewardList = Parts<UIUnit_Reward>(4);
    FIELDS_OF(UIUnit_SmallRewardList, UIBase, m_unitRewardList)
};
