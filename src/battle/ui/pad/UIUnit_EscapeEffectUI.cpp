#include "battle/ui/pad/UIUnit_EscapeEffectUI.h"

#include "battle/combat/ToolsBattle.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/states/fighter/DamagedStates.h"
#include "core/ids/battle.h"
#include "core/scene/EngineExts.h"
#include "engine/ui/Tween.h"
#include "modes/tutorial/TutorialController.h"

REGISTER(UIUnit_EscapeEffectUI);

static bool CanUseEscape(const Character* fighter)
{
    return fighter && Ombrine::Tools::CheckAvailableSkill(fighter, AnimationState::EscapeSkill) && !fighter->IsStun() &&
           !fighter->HasCondition(ActorConditions::Catched);
}

static bool IsEscapeRecommended(const Character* fighter)
{
    if (!CanUseEscape(fighter) || (TutorialController::Processing && !TutorialController::IsEscapeWaitStep()))
        return false;
    const bool isBeingHit = fighter->FSM && fighter->FSM->CurrentState == PlayableCharacterDamaged::Instance();
    return isBeingHit || !fighter->IsGrounded() || fighter->IsDown();
}

void UIUnit_EscapeEffectUI::OnFrame()
{
    if (!InGameManager::IsInstantiated() || !InGameManager::View()->gameInProgress)
        return EngineExts::SafeSetActive(m_objEffect, false);
    const bool isRecommended = IsEscapeRecommended(InGameManager::View()->currentControlCharacter());
    EngineExts::SafeSetActive(m_objEffect, isRecommended);
    if (!m_tweenPlayer || m_tweenPlayer->IsPlaying() == isRecommended)
        return;
    if (isRecommended)
        m_tweenPlayer->Play();
    else
        m_tweenPlayer->ToStart();
}
