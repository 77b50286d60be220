#include "battle/ui/hud/UIView_IngameInfoDisplay.h"

#include "core/diagnostics/NotBuilt.h"

void UIView_IngameInfoDisplay::ShowEmergencyRollTimer(Actor*, float)
{
    return NotBuilt("UIView_IngameInfoDisplay::ShowEmergencyRollTimer");
}

void UIView_IngameInfoDisplay::HideEmergencyRollTimer(Actor*)
{
    return NotBuilt("UIView_IngameInfoDisplay::HideEmergencyRollTimer");
}

void UIView_IngameInfoDisplay::IncreaseTimerSetValue(Actor*, float)
{
    return NotBuilt("UIView_IngameInfoDisplay::IncreaseTimerSetValue");
}
