#include "battle/skillfx/object/SkillEffectCreateTemplate_Direction.h"

#include "battle/entities/actor/Actor.h"
#include "battle/skillfx/object/SkillEffectCreateTemplate.h"

REGISTER(SkillEffectCreateTemplate_Direction);

void SkillEffectCreateTemplate_Direction::OnEnabled()
{
    m_component = object->Get<SkillEffectCreateTemplate>();
    m_owner = m_component ? m_component->Owner() : nullptr;
    if (m_owner)
        m_owner->traits().Add(this);
}

void SkillEffectCreateTemplate_Direction::OnDisabled()
{
    if (m_owner)
        m_owner->traits().Remove(this);
    m_owner = nullptr;
    m_component = nullptr;
}

void SkillEffectCreateTemplate_Direction::DirectionChange(Movement_Direction dir, MovingEntity*)
{
    const SceneObject* copy = m_component ? m_component->createdObject() : nullptr;
    if (copy && copy->IsActiveInHierarchy())
        m_component->UpdateRotation(dir);
}
