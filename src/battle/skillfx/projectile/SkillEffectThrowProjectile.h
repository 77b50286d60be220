#pragma once
#include "battle/skillfx/projectile/SkillEffectProjectile.h"

// Throws a projectile on an arc at its start, and further ones at an interval.
class SkillEffectThrowProjectile : public SkillEffectProjectile {
public:
    // With extra throws the effect lasts to the skill's end, whatever its end frame.
    void Initialize(float animationFrame) override;

    void StartEffect() override { StartThrow(); }

    using SkillEffectBase::UpdateEffect;
    void UpdateEffect() override;
    void StartThrow();

    // Throws a follow-up from where its predecessor ended.
    void StartThrowFrom(Vec3 position);

    // Where a throw starts: at the launch root, or at the owner when there is none.
    Vec3 projectileRootPosition();

    // The target point in the owner's space. Without m_fixedOffset it serves only when there is nothing to aim at.
    Vec3 m_defaultOffset;
    bool m_fixedOffset = false;

    float m_height = 0;                // metres from the straight line to the top of the arc
    float m_speed = 0;                 // arcs per second
    Ref<SceneObject> m_throwIndicator; // marks the target with m_randomPosition

    // The throws after the first.
    int32_t m_throwProjectileCount = 0;
    float m_throwProjectileInterval = 0; // seconds

    FIELDS_OF(SkillEffectThrowProjectile, SkillEffectProjectile, m_defaultOffset, m_fixedOffset, m_height, m_speed,
              m_throwIndicator, m_throwProjectileCount, m_throwProjectileInterval)

private:
    // Is set only inside StartThrowFrom.
    std::optional<Vec3> m_followUpPosition;
};
