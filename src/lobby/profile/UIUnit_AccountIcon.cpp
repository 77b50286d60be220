#include "lobby/profile/UIUnit_AccountIcon.h"

#include "core/diagnostics/NotBuilt.h"

REGISTER(UIUnit_AccountIcon);

void UIUnit_AccountIcon::SetAccountIcon()
{
    return NotBuilt("UIUnit_AccountIcon::SetAccountIcon of the local player");
}

void UIUnit_AccountIcon::SetAccountIcon(int32_t, int32_t)
{
    return NotBuilt("UIUnit_AccountIcon::SetAccountIcon");
}
