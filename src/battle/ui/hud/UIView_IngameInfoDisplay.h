#pragma once
#include "app/ui/UIBase.h"
#include "battle/Fwd.h"

// Shows the cool time of the emergency roll above the fighters.
class UIView_IngameInfoDisplay : public UIBase {
public:
    void ShowEmergencyRollTimer(Actor* actor, float seconds);
    void HideEmergencyRollTimer(Actor* actor);
    void IncreaseTimerSetValue(Actor* actor, float seconds);
};
