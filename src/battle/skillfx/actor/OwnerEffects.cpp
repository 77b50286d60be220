#include "battle/skillfx/actor/OwnerEffects.h"

#include "app/messages/MessageDispatcher.h"
#include "battle/combat/hits/CatchActor.h"
#include "battle/combat/movement/Movement.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/actor/Actor.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "core/math/FloatCompare.h"
#include "engine/animation/Animator.h"

REGISTER(SkillEffectActorTurn);
REGISTER(SkillEffectAddForce);
REGISTER(SkillEffectAirborne);
REGISTER(SkillEffectMovementSpeed);
REGISTER(SkillEffectCatchAnimation);
REGISTER(SkillAddOn_FirstHit);

MovingEntity* SkillEffectActorTurn::MovingOwner()
{
    if (!m_movingOwner)
        m_movingOwner = object->FindAbove<MovingEntity>();
    return m_movingOwner;
}

void SkillEffectActorTurn::StartEffect()
{
    if (MovingEntity* owner = MovingOwner())
        owner->SetDirection(m_direction);
}

void SkillEffectAddForce::StartEffect()
{
    if (Actor* owner = Owner())
        owner->movement->SetForce(owner->TransformDirection(m_force));
}

void SkillEffectAirborne::SetFalling(bool isFalling)
{
    if (Owner())
        Owner()->animationDriver->SetBool(AnimatorFlag::Falling, isFalling);
}

void SkillEffectAirborne::StartEffect()
{
    SetFalling(true);
}

void SkillEffectAirborne::EndEffect()
{
    SkillEffectBase::EndEffect();
    SetFalling(false);
}

// A cast that a rollback took back must leave nothing to the next one.
void SkillEffectMovementSpeed::Reset()
{
    SkillEffectBase::Reset();
    m_state = {};
}

void SkillEffectMovementSpeed::StartEffect()
{
    if (!Owner())
        return;
    m_state.m_fOriginalSpeed = Owner()->movement->speed();
    const float changed = m_state.m_fOriginalSpeed * m_fRatio;
    if (FloatCompare::GreaterThan(changed, 0))
        Owner()->movement->SetSpeed(changed);
}

void SkillEffectMovementSpeed::EndEffect()
{
    SkillEffectBase::EndEffect();

    // The speed is forgotten, or a later cast that is cancelled before its start would bring back an old one.
    const float original = std::exchange(m_state.m_fOriginalSpeed, 0.0f);
    if (Owner() && FloatCompare::GreaterThan(original, 0))
        Owner()->movement->SetSpeed(original);
}

void SkillEffectCatchAnimation::OnCreated()
{
    SkillEffectBase::OnCreated();
    IsPreLoad = true;
}

void SkillEffectCatchAnimation::PreLoad()
{
    if (Owner() && Owner()->m_catchActor)
        Owner()->m_catchActor->PrepareFor(m_catchAnimationClip);
}

void SkillEffectCatchAnimation::Release()
{
    SkillEffectBase::Release();
    m_catchAnimationClip = nullptr;
}

void SkillEffectCatchAnimation::StartEffect()
{
    CatchActor* grab = Owner() ? Owner()->m_catchActor.get() : nullptr;
    if (grab && grab->target()) {
        grab->ChangeAnimationClip(m_catchAnimationClip);
        grab->Play();
    } else if (GetSkill()) {
        GetSkill()->CancelSkill(false, false);
    }
}

void SkillEffectCatchAnimation::EndEffect()
{
    SkillEffectBase::EndEffect();
    CatchActor* grab = Owner() ? Owner()->m_catchActor.get() : nullptr;
    if (!grab)
        return;
    const Actor* victim = grab->target();
    grab->Detach(static_cast<SkillImpactInfo_ReactionType>(m_catchedEndAnimation));
    if (victim)
        MessageDispatcher::DispatchMessage(Owner()->entityID(), victim->entityID(), TelegramMessage::Actor::Damaged,
                                           m_catchedEndAnimation);
}
