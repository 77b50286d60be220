#include "battle/ui/hud/UIUnit_SpecialSkill.h"

#include "core/diagnostics/NotBuilt.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

REGISTER(UIUnit_SpecialSkill);

void UIUnit_SpecialSkill::ShowUI()
{
    return NotBuilt("UIUnit_SpecialSkill::ShowUI");
}
