#pragma once
#include "engine/ui/GridCell.h"
#include "engine/ui/Slider.h"
#include "lobby/achievements/AchievementEventPage.h"
#include "lobby/rewards/CanvasUnit_CommonReward.h"

class EventMasteryAchievementData;
class EventMasteryAchievementPhaseData;

// One phase on the track of a mastery event.
class UIUnit_EventMasteryAchievementSlot : public GridCell {
public:
    void UpdateContent(const std::shared_ptr<EventMasteryAchievementPhaseData>& phase);

private:
    void OnClickSlot();

    std::shared_ptr<EventMasteryAchievementPhaseData> m_data;

    Child<CanvasUnit_CommonReward> m_unitCommonReward;
    Child<Slider> m_slider;
    Child<SceneObject> m_objCurrentInfo;
    Child<Text> m_txtCurrentInfo;
    Child<Text> m_txtLevel;
    Child<SceneObject> m_objNext;
    Child<SceneObject> m_objLock;
    Child<SceneObject> m_objComplete;
    Child<SceneObject> m_objOutline;
    FIELDS_OF(UIUnit_EventMasteryAchievementSlot, GridCell, m_unitCommonReward, m_slider, m_objCurrentInfo,
              m_txtCurrentInfo, m_txtLevel, m_objNext, m_objLock, m_objComplete, m_objOutline)
    METHODS(UIUnit_EventMasteryAchievementSlot, OnClickSlot)
};

// The page of an event that rewards mastery levels, as a track of phases.
class UIPage_EventMasteryAchievement : public AchievementEventPage {
public:
    // Also scrolls to the first phase that can be claimed or is in progress. The other two keep the scroll position.
    void SetData(std::shared_ptr<EventMasteryAchievementData> event);
    void RefreshUI();
    void UpdateList();

    void GetRewardCallback(int32_t phaseIndex);

    FIELDS_OF(UIPage_EventMasteryAchievement, AchievementEventPage)

private:
    std::shared_ptr<EventMasteryAchievementData> m_data;
};
