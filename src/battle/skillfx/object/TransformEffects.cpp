#include "battle/skillfx/object/TransformEffects.h"

#include "battle/combat/movement/Movement.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/actor/Actor.h"
#include "core/math/FloatCompare.h"
#include "core/time/SyncClock.h"

REGISTER(SkillEffectAttachObject);
REGISTER(SkillEffectDetachObject);
REGISTER(SkillEffectLinkTransform);
REGISTER(SkillEffectOverlayTransform);
REGISTER(SkillEffectInvertTransform);
REGISTER(SkillEffectScaleSize);
REGISTER(SkillEffectSetPosition);

NotedPlacement NotedPlacement::InWorld(const Transform& transform)
{
    return {transform.Position(), transform.Rotation(), transform.LocalScale()};
}

NotedPlacement NotedPlacement::InParent(const Transform& transform)
{
    return {transform.LocalPosition(), transform.LocalRotation(), transform.LocalScale()};
}

void NotedPlacement::RestoreInWorld(Transform& transform) const
{
    transform.SetPosition(position);
    transform.SetRotation(rotation);
    transform.SetLocalScale(localScale);
}

void NotedPlacement::RestoreInParent(Transform& transform) const
{
    transform.SetLocalPosition(position);
    transform.SetLocalRotation(rotation);
    transform.SetLocalScale(localScale);
}

void SkillEffectAttachObject::OnCreated()
{
    SkillEffectBase::OnCreated();
    IsPreLoad = true;
    if (m_attachObject)
        m_formerParent = m_attachObject->Parent();
    else
        object->SetActive(false);
}

void SkillEffectAttachObject::PreLoad()
{
    Transform* node = GetTargetByName(m_attachTargetName);
    if (!m_attachObject || !node)
        return;
    m_attachObject->SetParent(node, Keep::Local);
    m_attachObject->SetParent(m_formerParent, Keep::Local);
}

void SkillEffectAttachObject::StartEffect()
{
    // The owner gets its model only after its skills have been created, and may change it.
    if (IsNodeLost(m_attachTarget))
        m_attachTarget = GetTargetByName(m_attachTargetName);
    if (m_attachObject && m_attachTarget && m_attachObject->Parent() != m_attachTarget)
        m_attachObject->SetParent(m_attachTarget, Keep::Local);
}

void SkillEffectAttachObject::EndEffect()
{
    SkillEffectBase::EndEffect();
    if (m_bDetach && m_attachObject)
        m_attachObject->SetParent(m_formerParent);
}

void SkillEffectDetachObject::OnCreated()
{
    SkillEffectBase::OnCreated();
    m_formerParent = transform->Parent();
    m_formerPlacement = NotedPlacement::InParent(*transform);
}

void SkillEffectDetachObject::StartEffect()
{
    transform->SetParent(nullptr);
}

void SkillEffectDetachObject::EndEffect()
{
    SkillEffectBase::EndEffect();
    transform->SetParent(m_formerParent);
    m_formerPlacement.RestoreInParent(*transform);
}

void SkillEffectLinkTransform::OnCreated()
{
    SkillEffectBase::OnCreated();
    Reset();
}

void SkillEffectLinkTransform::Reset()
{
    SkillEffectBase::Reset();
    NoteLinkTarget();
}

void SkillEffectLinkTransform::NoteLinkTarget()
{
    if (IsNodeLost(m_linkTarget))
        m_linkTarget = GetTargetByName(m_linkTargetName);
    if (m_linkTarget)
        m_startPlacement = NotedPlacement::InWorld(*m_linkTarget);
}

// The timeline is not reset here: an effect that no longer counted as running would be left out when a new cast or a
// rollback ends the running ones.
void SkillEffectLinkTransform::StartEffect()
{
    NoteLinkTarget();
}

void SkillEffectLinkTransform::UpdateEffect()
{
    if (!m_linkTarget)
        return;
    if (m_position)
        transform->SetPosition(m_linkTarget->Position());
    if (m_rotation)
        transform->SetRotation(m_linkTarget->Rotation());
    if (m_scale)
        transform->SetLocalScale(m_linkTarget->LocalScale());
}

void SkillEffectLinkTransform::EndEffect()
{
    SkillEffectBase::EndEffect();
    if (m_linkTarget)
        m_startPlacement.RestoreInWorld(*transform);
}

void SkillEffectOverlayTransform::StartEffect()
{
    if (!m_target)
        return;

    // A rollback can start the effect again before it has ended. Its own placement is none to return to.
    if (!m_formerPlacement)
        m_formerPlacement = NotedPlacement::InWorld(*m_target);
    if (m_isOverlapPosition)
        m_target->SetLocalPosition(m_position);
    if (m_isOverlapRotation)
        m_target->SetLocalRotation(Quat::Euler(m_rotation.x, m_rotation.y, m_rotation.z));
    if (m_isOverlapScale)
        m_target->SetLocalScale(m_scale);
}

void SkillEffectOverlayTransform::EndEffect()
{
    SkillEffectBase::EndEffect();
    if (m_target && m_formerPlacement)
        m_formerPlacement->RestoreInWorld(*m_target);
    m_formerPlacement.reset();
}

void SkillEffectInvertTransform::OnCreated()
{
    SkillEffectBase::OnCreated();
    m_formerScale = transform->LocalScale();
}

void SkillEffectInvertTransform::StartEffect()
{
    if (!m_invertRoot)
        return;
    const Vec3 rootScale = m_invertRoot->LocalScale();
    transform->SetLocalScale({m_axisX ? rootScale.x : m_formerScale.x, m_axisY ? rootScale.y : m_formerScale.y,
                              m_axisZ ? rootScale.z : m_formerScale.z});
}

void SkillEffectInvertTransform::EndEffect()
{
    SkillEffectBase::EndEffect();
    if (m_invertRoot)
        transform->SetLocalScale(m_formerScale);
}

// A cast that a rollback took back must leave nothing to the next one.
void SkillEffectScaleSize::Reset()
{
    SkillEffectBase::Reset();
    if (Owner())
        m_state.originSize = Owner()->transform->LocalScale();
}

void SkillEffectScaleSize::StartEffect()
{
    if (!Owner())
        return;
    m_state.originSize = Owner()->transform->LocalScale();
    if (m_directly)
        Owner()->transform->SetLocalScale(m_size);
}

void SkillEffectScaleSize::UpdateEffect()
{
    if (m_directly || !Owner())
        return;
    const float length = EndNormalizedTime() - StartNormalizedTime();
    const float progress = length == 0 ? 1 : (m_timeline.previousTime - StartNormalizedTime()) / length;
    Owner()->transform->SetLocalScale(Lerp(m_state.originSize, m_size, progress));
}

void SkillEffectScaleSize::EndEffect()
{
    SkillEffectBase::EndEffect();
    if (!Owner())
        return;

    // After a round, each client lets the skills run out at its own pace. So whoever grows for good gets the exact size
    // then, however far he has got.
    const bool isGrown =
        !SyncClock::current->m_enableSync ||
        (GetSkill() && FloatCompare::GreaterOrEqualTo(GetSkill()->NormalizedTime(), EndNormalizedTime()));
    if (!m_isKeepSize)
        Owner()->transform->SetLocalScale(m_state.originSize);
    else if (isGrown)
        Owner()->transform->SetLocalScale(m_size);
}

void SkillEffectSetPosition::StartEffect()
{
    Actor* owner = Owner();
    if (!owner || !owner->Target())
        return;
    const Vec3 own = owner->position();
    Vec3 place = owner->Target()->position();
    place.x += FloatCompare::LessThan(own.x, place.x) ? -m_offset.z : m_offset.z;
    if (m_isIgnorePosY)
        place.y = own.y;
    owner->movement->TrySetPosition(place);
    if (lookAtTarget)
        owner->LookAtAlwaysTarget();
}
