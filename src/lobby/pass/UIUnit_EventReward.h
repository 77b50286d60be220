#pragma once
#include "lobby/events/RewardTrackCell.h"

#include <memory>

struct EventRewardData;

// One level on the track of a battle pass.
class UIUnit_EventReward : public RewardTrackCell {
public:
    void UpdateContent(const std::shared_ptr<EventRewardData>& slot);

private:
    void ShowProgress(const EventRewardData& slot);
    void ShowGoods(const EventRewardData& slot);
    void OnClickGetReward();

    std::shared_ptr<EventRewardData> m_data;

    Child<SceneObject> m_objExpInfoL;
    Child<SceneObject> m_objExpInfoR;
    Child<Text> m_txtExpL;
    Child<Text> m_txtExpR;
    Child<Text> m_txtLevel;
    Child<SceneObject> m_objCurrentLevel;
    Child<Text> m_txtFreeCount;
    Child<Text> m_txtCount;
    Child<SceneObject> m_objFree;
    Child<SceneObject> m_objLock;
    FIELDS_OF(UIUnit_EventReward, RewardTrackCell, m_objExpInfoL, m_objExpInfoR, m_txtExpL, m_txtExpR, m_txtLevel,
              m_objCurrentLevel, m_txtFreeCount, m_txtCount, m_objFree, m_objLock)
    METHODS(UIUnit_EventReward, OnClickGetReward)
};
