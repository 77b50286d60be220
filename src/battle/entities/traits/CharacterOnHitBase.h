#pragma once
#include "battle/entities/traits/Traits.h"

// How a fighter delivers a hit: the combo count, the spark, its own hit delay, the push and the damage.
class CharacterOnHitBase : public IOnHitPlayHitEffect,
                           public IOnHitSetForce,
                           public IOnHitApplyHitDelay,
                           public IOnHitAddCombo,
                           public IOnHitCallDamage {
public:
    void PlayHitEffect(SkillImpactInfo* impactInfo) override;
    void PlayHitEffect(Vec3 targetPos, float targetBoundRadius, SceneObject* effect) override;
    void PlayHitEffect(Actor* owner, Vec3 targetPos, float targetBoundRadius, SceneObject* effect, Vec3 localOffset,
                       Vec3 randomOffset, AnimationState skillstate) override;
    void SetForce(Actor* caster, Actor* target, Vec3 force) override;
    void ApplyHitDelay(Actor* attacker, SkillImpactInfo* impact) override;

    // `target` is the fighter who landed the hit.
    void AddCombo(Actor* target, int32_t nCount) override;

    void CallDamage(Actor* target, Actor* attacker, SkillImpactInfo* impact, Fixed64 damage, bool isCritical,
                    bool isGuard) override;

    // Returns the battle's camera, or else that of the skill preview, or null.
    static Camera* GetCurrentCamera();
};
