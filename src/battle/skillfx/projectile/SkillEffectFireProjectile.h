#pragma once
#include "battle/skillfx/projectile/SkillEffectProjectile.h"
#include "core/ids/battle.h"

// Fires a projectile at its start, and further ones at an interval.
class SkillEffectFireProjectile : public SkillEffectProjectile {
public:
    // What is fired and how it flies. A reflection reads it from the incoming projectile and fires it back.
    struct Shot {
        Ref<SceneObject> projectileTemplate;
        Ref<SceneObject> invertProjectileTemplate;
        Vec3 direction;
        float speed = 0;
        bool isRotated = false;
    };

    void Initialize(float animationFrame) override;
    void Release() override;
    void StartEffect() override;
    using SkillEffectBase::UpdateEffect;
    void UpdateEffect() override;

    void StartFire() { StartFire(false, {}, {}, Movement_Direction::None); }

    // `destroyProjectile` marks a follow-up, which starts at `targetPos`. None means the owner's facing.
    void StartFire(bool destroyProjectile, Vec3 targetPos, Quat rotation, Movement_Direction direction);

    // Looks for the launch root on this actor.
    void SetRoot(Actor* actor);

    void SetCheckImpact();
    // Fires something else than the template says, from this point.
    void StartFire(const Shot& shot, Vec3 from);

    // Returns what is being fired.
    Shot GetShot() const;

    // Unless this is zero, projectiles start here.
    Vec3 FirePosition;

    // The range in which an attached projectile looks for its target, or null.
    Ref<SkillImpactSimple> CheckImpact;

    // The template sets the rest. Directions and offsets are in the owner's space.

    // Is fired towards Left, if it is set.
    Ref<SceneObject> m_invertProjectileTemplate;

    Vec3 m_projectileDir;              // its length is a factor on the speed
    float m_projectileSpeed = 0;       // metres a second
    bool m_isRotateProjectile = false; // the projectile is turned the way it flies

    // Metres from the effect's object, or from the anchor of an attached projectile. For an aimed one they are metres
    // from the target, along the world's axes.
    Vec3 m_localOffset;

    // The start of an aimed projectile when there is nothing to aim at, in metres from the owner.
    Vec3 m_defaultLocalOffset{0, 0, 2};

    bool m_isApplyCreateTargetPosToDestroyProjectile = false; // a follow-up is aimed too, if the owner has a target
    bool m_isIgnoreHeight = false;                            // an aimed projectile starts on the ground

    // The shots after the first.
    int32_t m_fireProjectileCount = 0;
    float m_fireProjectileInterval = 0; // seconds

    Ref<SceneObject> m_fireIndicator;    // marks the spot with m_randomPosition
    bool m_isOwnerApplyMaterial = false; // the projectile wears the materials of the owner's model preset

    // The projectile hangs on an actor instead of flying.
    bool m_isUseAttach = false;
    ProjectileAttachType m_attachType = ProjectileAttachType::Self;

    // A projectile that finds no anchor is fired all the same.
    bool m_attachCheckTarget = false;

    // The projectile is removed, not let go, when its anchor leaves the fight.
    bool m_endCheck = false;

    // The range in which an attached projectile looks for its target. Without a size the projectile's own volume
    // serves.
    SkillImpactInfo_Type m_checkRangeType{};

    Vec3 m_checkRangeLocalOffset; // metres from the owner
    float m_checkRangeRadius = 0; // metres
    Vec3 m_checkRangeBoxSize;     // metres

    FIELDS_OF(SkillEffectFireProjectile, SkillEffectProjectile, m_invertProjectileTemplate, m_projectileDir,
              m_projectileSpeed, m_isRotateProjectile, m_localOffset, m_defaultLocalOffset,
              m_isApplyCreateTargetPosToDestroyProjectile, m_isIgnoreHeight, m_fireProjectileCount,
              m_fireProjectileInterval, m_fireIndicator, m_isOwnerApplyMaterial, m_isUseAttach, m_attachType,
              m_attachCheckTarget, m_endCheck, m_checkRangeType, m_checkRangeLocalOffset, m_checkRangeRadius,
              m_checkRangeBoxSize)

private:
    void HandOverFreeze() const;
    void ApplyMaterials(Projectile& projectile);

    // Is set only while a shot other than the authored one is fired.
    std::optional<Shot> m_otherShot;
};
