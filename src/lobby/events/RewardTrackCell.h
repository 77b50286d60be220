#pragma once
#include "engine/ui/GridCell.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "lobby/rewards/CanvasUnit_CommonReward.h"

// The base of the steps on a track of rewards. Each holds half of the bar to either neighbour.
class RewardTrackCell : public GridCell {
protected:
    void ShowBarHalves(bool left, bool right);

    // Both are shares of the whole way between two steps. The right half shows them up to 0.5, and the left from there.
    void FillBar(float left, float right);

    // Shows the first goods of the group, and returns their count. A group without goods gives 0.
    int64_t ShowReward(int32_t rewardGroup);

    Child<CanvasUnit_CommonReward> m_unitCommonReward;
    Child<SceneObject> m_objGet;
    Child<SceneObject> m_objComplete;

private:
    Child<Slider> m_sliderExpL;
    Child<Slider> m_sliderExpR;
    FIELDS_OF(RewardTrackCell, GridCell, m_unitCommonReward, m_objGet, m_objComplete, m_sliderExpL, m_sliderExpR)
};
