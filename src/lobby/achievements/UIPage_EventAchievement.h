#pragma once
#include "app/messages/IHandleMessage.h"
#include "engine/ui/Button.h"
#include "engine/ui/GridCell.h"
#include "lobby/achievements/AchievementEventPage.h"
#include "lobby/rewards/CanvasUnit_CommonReward.h"

class AchievementData;
class EventAchievementData;

// One achievement of an event.
class UIUnit_EventAchievementSlot : public GridCell {
public:
    struct Entry {
        std::shared_ptr<AchievementData> achievement;
        Then<std::shared_ptr<AchievementData>> claim;
    };

    void UpdateContent(const Entry& entry);

private:
    void OnClickSlot() { m_entry.claim(m_entry.achievement); }

    Entry m_entry;

    Child<CanvasUnit_CommonReward> m_unitCommonReward;
    Child<Text> m_txDesc;
    Child<Text> m_txCount;
    Child<Text> m_txPercent;
    Child<SceneObject> m_objComplete;
    Child<SceneObject> m_objOutline;
    Child<SceneObject> m_objDisable;
    Child<SceneObject> m_objReddot;
    Child<Button> m_buttonGetReward;
    FIELDS_OF(UIUnit_EventAchievementSlot, GridCell, m_unitCommonReward, m_txDesc, m_txCount, m_txPercent,
              m_objComplete, m_objOutline, m_objDisable, m_objReddot, m_buttonGetReward)
    METHODS(UIUnit_EventAchievementSlot, (OnClickSlot, m_buttonGetReward))
};

// The page of an event that consists of ordinary achievements. Those with a reward to claim come first.
class UIPage_EventAchievement : public AchievementEventPage, public IHandleMessage {
public:
    void SetData(std::shared_ptr<EventAchievementData> event);
    void RefreshUI();
    void UpdateList();
    void OnGetReward(const std::shared_ptr<AchievementData>& achievement);

    void OnEnabled() override;
    void OnDisabled() override;

    void HandleMessage(const Telegram&) override { UpdateList(); }

    FIELDS_OF(UIPage_EventAchievement, AchievementEventPage)

private:
    std::shared_ptr<EventAchievementData> m_data;
};
