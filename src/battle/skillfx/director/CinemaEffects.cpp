#include "battle/skillfx/director/CinemaEffects.h"

#include "battle/combat/skills/ISkillFrameUpdater.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/actor/Actor.h"
#include "battle/entities/animation/ActorAnimationDriver.h"

REGISTER(CinemaActiveCollider);
REGISTER(CinemaActiveObject);
REGISTER(CinemaPlayAnimation);
REGISTER(CinemaConditionBase);

void CinemaActiveCollider::StartEffect()
{
    if (Owner())
        Owner()->ActiveCollider(m_active);
}

void CinemaActiveObject::Initialize(float animationFrame)
{
    SkillEffectBase::Initialize(animationFrame);
    if (const SceneObject* parent = World::FindByTag(m_parentTag))
        m_findObject = parent->transform->Find(searchName);
}

void CinemaActiveObject::StartEffect()
{
    if (m_findObject)
        m_findObject->object->SetActive(m_active);
}

void CinemaPlayAnimation::Initialize(float animationFrame)
{
    SkillEffectBase::Initialize(animationFrame);
    if (Owner() && m_useMovePosition)
        parentObject = World::FindByTag(m_parentTag);
}

void CinemaPlayAnimation::StartEffect()
{
    Actor* owner = Owner();
    if (!owner)
        return;
    if (parentObject)
        owner->transform->SetPosition(parentObject->transform->Position());
    if (owner->IsBeaten() && animationState != AnimationState::Dead)
        return;

    ActorAnimationDriver& driver = *owner->animationDriver;
    if (m_clip)
        driver.ChangeState(animationState, m_clip, 0, 0, 1);
    else
        driver.ChangeState(driver.ChangeDamageClip(animationState) ? AnimationState::Damage : animationState);
}

void CinemaConditionBase::StartEffect()
{
    if (IsPaused() && GetSkill() && GetSkill()->skillAnimation())
        GetSkill()->skillAnimation()->Pause();
}

void CinemaConditionBase::UpdateEffect()
{
    if (!IsPaused() && GetSkill() && GetSkill()->skillAnimation())
        GetSkill()->skillAnimation()->Resume();
}
