#pragma once
#include "battle/entities/actor/Actor.h"
#include "battle/netcode/snapshots/FixedList.h"
#include "battle/skillfx/SkillEffectBase.h"
#include "core/ids/battle.h"

struct SkillEffectAddForceInRangeMemento {
    // The fighters that have had their first pulled step since the start.
    FixedList<Ref<Actor>, 6> m_InitializeActors;

    // The fighters that the last step found in range, each once for each of its colliders.
    FixedList<Ref<Actor>, 6> m_targets;

    FIELDS(SkillEffectAddForceInRangeMemento, m_InitializeActors, m_targets)
};

// Pulls the fighters in range along the ground towards a point in front of the owner.
class SkillEffectAddForceInRange : public SkillEffectBase {
public:
    using Type = ids::SkillEffectAddForceInRange_Type;

    void Release() override;

    using SkillEffectBase::UpdateEffect;
    void Reset() override;
    void StartEffect() override;
    void UpdateEffect() override;
    void EndEffect() override;

    // The point towards which the fighters are pulled.
    Vec3 pivot() const;

    // The range is always a sphere. For a box, its radius is the box's longest side.
    Type m_type = Type::Box;

    int32_t m_targetLayer = 0; // a mask
    Vec3 m_localOffset;        // metres from the owner, in the owner's space
    float m_radius = 0;        // metres
    Vec3 m_boxSize;            // metres
    float m_force = 0;         // metres a second

    // Is added to the force over the effect's length, when both the effect and the skill loop.
    float m_forceAccel = 0;

    // In a fighter's first pulled step its own walking is cancelled, and its other forces stay.
    bool m_resetForce = false;

    FIELDS_OF(SkillEffectAddForceInRange, SkillEffectBase, m_type, m_targetLayer, m_localOffset, m_radius, m_boxSize,
              m_force, m_forceAccel, m_resetForce)

private:
    float SearchRadius() const;
    float Strength() const;
    void Pull(Actor& fighter, Vec3 point, float strength);

    Saved<SkillEffectAddForceInRangeMemento> m_state{this};

    // Keeps its memory from step to step, and starts with some. Each search empties it first.
    std::vector<Ref<Actor>> m_found = std::vector<Ref<Actor>>(16);
};
