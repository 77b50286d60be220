#include "battle/ui/layout/UIUnit_ControlSettingBanArea.h"

#include "battle/ui/layout/UIUnit_ControlSettingButton.h"

REGISTER(UIUnit_ControlSettingBanArea);

bool UIUnit_ControlSettingBanArea::IsAllowPlace(const IControlSettingable* other) const
{
    return !IsRunning() || !UIUnit_ControlSettingButton::Covers(other, *m_rectArea);
}
