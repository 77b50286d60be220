// What a fighter is doing, as its state machine and its animation tell.
#include "battle/combat/skills/Skill.h"
#include "battle/entities/animation/CharacterAnimationController.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/states/fighter/FighterStates.h"
#include "core/math/FloatCompare.h"
#include "core/text/StringDefine.h"

template <class State>
static bool IsInState(const Character& fighter)
{
    return fighter.FSM && fighter.FSM->CurrentState == State::Instance();
}

static bool IsShowing(const Character& fighter, AnimationState state)
{
    return fighter.animationDriver && fighter.animationDriver->IsPlaying(state);
}

bool Character::IsGameWaitState() const
{
    return IsInState<PlayableCharacterGameWait>(*this);
}

bool Character::IsGalleryState() const
{
    return IsInState<PlayableCharacterGallery>(*this);
}

bool Character::IsTagOut() const
{
    return IsInState<PlayableCharacterTagOut>(*this);
}

bool Character::IsTagIn() const
{
    return IsInState<PlayableCharacterTagIn>(*this);
}

bool Character::IsTagState() const
{
    return IsTagOut() || IsTagIn();
}

bool Character::IsGuard() const
{
    return IsDefense() || IsShowing(*this, AnimationState::Guard) || IsShowing(*this, AnimationState::Guard_Damage);
}

bool Character::IsAlive() const
{
    return !m_isReleased && !IsInState<PlayableCharacterDead>(*this);
}

bool Character::IsDefense() const
{
    return IsInState<PlayableCharacterGuard>(*this);
}

bool Character::IsDamaged() const
{
    return IsInState<PlayableCharacterDamaged>(*this);
}

bool Character::IsRoll() const
{
    return IsInState<PlayableCharacterRoll>(*this) && IsShowing(*this, AnimationState::Roll);
}

bool Character::IsDodge() const
{
    return IsInState<PlayableCharacterDodge>(*this) &&
           (IsShowing(*this, AnimationState::Dodge_Up) || IsShowing(*this, AnimationState::Dodge_Down));
}

bool Character::IsBackStep() const
{
    return IsInState<PlayableCharacterBackStep>(*this) && IsShowing(*this, AnimationState::Back_Step);
}

bool Character::IsMoving() const
{
    return animationDriver && animationDriver->IsMoving();
}

bool Character::IsBackMoving() const
{
    return IsShowing(*this, AnimationState::Back_Walk) &&
           !FloatCompare::GreaterThan(animationDriver->GetFloat(StringDefine::Forward), 0);
}

bool Character::IsIdle() const
{
    return animationDriver && animationDriver->IsIdle();
}

bool Character::IsDown() const
{
    return animationDriver && animationDriver->IsDown();
}

bool Character::IsAttacking() const
{
    if (IsInState<PlayableCharacterSkill>(*this))
        return true;
    const Skill* skill = currentSkill();
    if (skill && skill->isCasting() && skill->state() != AnimationState::Float_Bounce)
        return true;
    return AnimationController && AnimationController->IsAttack();
}
