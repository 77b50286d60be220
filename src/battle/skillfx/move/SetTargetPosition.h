#pragma once
#include "battle/skillfx/SkillEffectBase.h"
#include "core/pool/PooledCopy.h"
#include "engine/math/Math.h"

// Fixes the place on the ground where the target stands, for the skill and its linked skills, and may mark it.
class SetTargetPosition : public SkillEffectBase {
public:
    void OnCreated() override { IsPreLoad = true; }

    // Fills the marker's pool.
    void PreLoad() override;

    void Release() override;
    void Reset() override;
    void StartEffect() override;
    using SkillEffectBase::UpdateEffect;
    void UpdateEffect() override;
    void EndEffect() override;
    void EndEffectEmpty() override;
    void DeSerialize() override;

    // Gives the skill and all that is linked after it this position, or none.
    void SetTargetPositionInSkill(SetTargetPosition* position);

    // Returns the marker to its pool.
    void DestroyEffect();

    Vec3 TargetPosition() const;

    // The template sets these: the marker, its scale unless that is zero, and its seconds if they are above 0.
    Ref<SceneObject> m_effect;
    Vec3 m_localScaleOffset;
    float m_effectLifeTime = -1;

    FIELDS_OF(SetTargetPosition, SkillEffectBase, m_effect, m_localScaleOffset, m_effectLifeTime)

private:
    // The seconds since the marker appeared.
    float& EffectCurrentTime() { return m_timeline.floatVariable; }

    void ShowMarker();

    PooledCopy m_createdObject;
};
