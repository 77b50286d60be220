#include "battle/ui/hud/UIView_DuelInterface.h"

#include "core/diagnostics/NotBuilt.h"

void UIView_DuelInterface::HideMessage(ids::Priority)
{
    return NotBuilt("UIView_DuelInterface::HideMessage");
}

void UIView_DuelInterface::ShowMessage(std::string, float, ids::Priority)
{
    return NotBuilt("UIView_DuelInterface::ShowMessage");
}

void UIView_DuelInterface::SetCharacterHp(const Actor*, bool)
{
    return NotBuilt("UIView_DuelInterface::SetCharacterHp");
}
