#include "lobby/UIUnit_HelpButton.h"

#include "core/diagnostics/NotBuilt.h"

REGISTER(UIUnit_HelpButton);

void UIUnit_HelpButton::SetData(int32_t)
{
    return NotBuilt("UIUnit_HelpButton::SetData");
}
