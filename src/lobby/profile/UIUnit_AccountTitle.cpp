#include "lobby/profile/UIUnit_AccountTitle.h"

#include "core/diagnostics/NotBuilt.h"

REGISTER(UIUnit_AccountTitle);

void UIUnit_AccountTitle::SetData(const AccountTitleData*, const AccountTitleFrameData*)
{
    return NotBuilt("UIUnit_AccountTitle::SetData");
}

void UIUnit_AccountTitle::SetColor(Color)
{
    return NotBuilt("UIUnit_AccountTitle::SetColor");
}
