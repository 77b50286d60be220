#pragma once
#include "battle/Fwd.h"
#include "core/ids/battle.h"
#include "engine/scene/Component.h"

class SkillEffectCreateTemplate;

// Has its object made anew, by the effect that spawned it, when the fighter turns. No template has this component yet.
class ParticleChangeDirectioinRefresh : public Component {
public:
    void Init(const Actor* owner, SkillEffectCreateTemplate* effect);

    // The effect calls this in each of its updates.
    void LocalUpdate();

    FIELDS_OF(ParticleChangeDirectioinRefresh, Component)

private:
    Movement_Direction m_direction = Movement_Direction::None;
    Ref<const Actor> m_owner;
    Ref<SkillEffectCreateTemplate> m_skillEffectCreateTemplate;
};
