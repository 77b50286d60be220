#include "battle/skillfx/move/SetTargetPosition.h"

#include "battle/combat/PreloadPool.h"
#include "battle/combat/skills/Skill.h"
#include "battle/combat/skills/SkillPath.h"
#include "battle/entities/actor/Actor.h"
#include "core/math/FloatCompare.h"
#include "core/time/Time.h"

REGISTER(SetTargetPosition);

// The position lies just above the ground, so that a flat marker shows.
constexpr float TargetPositionHeight = 0.02f;

Vec3 SetTargetPosition::TargetPosition() const
{
    return GetSkill() ? GetSkill()->MarkedPosition() : Vec3{};
}

void SetTargetPosition::PreLoad()
{
    PreloadPool(m_effect, PreloadCount::SkillEffect);
}

void SetTargetPosition::StartEffect()
{
    Skill* skill = GetSkill();
    if (!skill)
        return;
    SetTargetPositionInSkill(nullptr);

    const Actor* owner = Owner();
    if (!owner || (!owner->Target() && !owner->LookAlwaysTarget()))
        return;
    const Vec3 target = owner->Target() ? owner->Target()->position() : owner->LookAlwaysTarget()->position();
    skill->SetMarkedPosition({target.x, TargetPositionHeight, target.z});
    SetTargetPositionInSkill(this);
    ShowMarker();
}

void SetTargetPosition::SetTargetPositionInSkill(SetTargetPosition* position)
{
    SkillPath path;
    for (Skill* skill = GetSkill(); path.Enter(skill); skill = skill->m_linkedSkill)
        skill->SetSkillTargetPosition(position);
}

void SetTargetPosition::ShowMarker()
{
    // A start that is simulated again finds the marker of its first run.
    DestroyEffect();
    SceneObject* marker = m_createdObject.Take(m_effect);
    if (!marker)
        return;
    marker->transform->SetPosition(TargetPosition());
    marker->SetActive(true);
    if (SquaredLength(m_localScaleOffset) >= 1e-10f)
        marker->transform->SetLocalScale(m_localScaleOffset);
}

void SetTargetPosition::UpdateEffect()
{
    const bool isMarked = GetSkill() && GetSkill()->SkillTargetPosition() == this;
    if (FloatCompare::GreaterThan(m_effectLifeTime, 0) && m_effectLifeTime < EffectCurrentTime())
        DestroyEffect();
    else if (isMarked && !m_createdObject.IsTaken())
        ShowMarker(); // a wrong guess had ended the effect
    EffectCurrentTime() += Time::deltaTime();
}

void SetTargetPosition::DestroyEffect()
{
    m_createdObject.GiveBack();
}

void SetTargetPosition::EndEffect()
{
    SkillEffectBase::EndEffect();
    DestroyEffect();
}

void SetTargetPosition::EndEffectEmpty()
{
    SkillEffectBase::EndEffectEmpty();
    DestroyEffect();
}

// The marker that a wrong guess has shown comes too early.
void SetTargetPosition::DeSerialize()
{
    SkillEffectBase::DeSerialize();
    if (FloatCompare::LessThan(m_timeline.previousTime, StartNormalizedTime()))
        DestroyEffect();
}

void SetTargetPosition::Reset()
{
    SkillEffectBase::Reset();
    EffectCurrentTime() = 0;
}

void SetTargetPosition::Release()
{
    SkillEffectBase::Release();
    DestroyEffect();
    m_effect = nullptr;
}
