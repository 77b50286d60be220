#include "battle/ui/hud/UIUnit_UltimateHideUI.h"

#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/fighter/Character.h"
#include "core/scene/EngineExts.h"

REGISTER(UIUnit_UltimateHideUI);

void UIUnit_UltimateHideUI::OnFrame()
{
    if (!InGameManager::IsInstantiated() || !InGameManager::View()->gameInProgress)
        return;
    const InGameManager* battle = InGameManager::View();
    const bool isHidden =
        IsCastingUltimate(battle->currentControlCharacter()) || IsCastingUltimate(battle->currentOtherCharacter());
    EngineExts::SafeSetActive(targetObjects, !isHidden);
}

bool UIUnit_UltimateHideUI::IsCastingUltimate(const Character* fighter) const
{
    const Skill* skill = fighter ? fighter->currentSkill() : nullptr;
    return skill && skill->IsUltimateSkill() && skill->NormalizedTime() < ShowSkillTimeRatio;
}
