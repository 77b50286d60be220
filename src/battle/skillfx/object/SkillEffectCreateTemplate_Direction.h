#pragma once
#include "battle/Fwd.h"
#include "battle/entities/traits/Traits.h"
#include "engine/scene/Component.h"

// Put this beside a SkillEffectCreateTemplate to turn its copy whenever the owner turns around.
class SkillEffectCreateTemplate_Direction : public Component, public IDirectionChange {
public:
    void OnEnabled() override;
    void OnDisabled() override;
    void DirectionChange(Movement_Direction dir, MovingEntity* entity) override;

    FIELDS_OF(SkillEffectCreateTemplate_Direction, Component)

private:
    Ref<SkillEffectCreateTemplate> m_component;

    // The actor among whose traits this component stands.
    Ref<Actor> m_owner;
};
