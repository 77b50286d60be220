#pragma once
#include "app/messages/IHandleMessage.h"
#include "app/ui/UIBase.h"

class Actor;
class UIUnit_FollowTimer;

// Shows the cool time of the emergency roll above the fighters.
class UIView_IngameInfoDisplay : public UIBase, public IHandleMessage {
public:
    void Initialize() override;

    // A time of 0 or less shows nothing.
    void ShowEmergencyRollTimer(const Actor* target, float seconds);
    void HideEmergencyRollTimer(const Actor* target);

    // Nothing calls this yet.
    void IncreaseTimerSetValue(const Actor* target, float seconds);

    // Adds a timer to the list. Returns null without a template that holds one.
    UIUnit_FollowTimer* CreateEmergencyRollTimer();

    // With false the timers are hidden, as they are during a skill's own camera shot.
    void SetActiveSkillUI(bool value);

    void HandleMessage(const Telegram& telegram) override;
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

    // The template of a timer.
    Ref<SceneObject> m_objEmergencyRollTimer;
    std::vector<Ref<UIUnit_FollowTimer>> m_emergencyRollTimerList;
    FIELDS_OF(UIView_IngameInfoDisplay, UIBase, m_objEmergencyRollTimer, m_emergencyRollTimerList)

private:
    UIUnit_FollowTimer* TimerOf(const Actor* target) const;
    UIUnit_FollowTimer* IdleTimer() const;

    bool m_isHideSkillUI = false;
};
