#pragma once
#include "battle/netcode/snapshots/FixedList.h"
#include "battle/skillfx/projectile/SkillEffectFireProjectile.h"
#include "core/ids/battle.h"
#include "core/pool/PooledCopy.h"
#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"

// What a round changes in a reflection. Projectiles are listed by id.
struct SkillEffectProjectileReflectionMemento {
    static constexpr auto PoolType = SyncSimulation::GameStateType::SkillEffectProjectileReflect;

    // Those that were detected in this step, and those that the effect has fired back.
    FixedList<int32_t, 32> projectileObjectList;
    FixedList<int32_t, 32> createdProjectileList;

    FIELDS(SkillEffectProjectileReflectionMemento, projectileObjectList, createdProjectileList)
};

// Removes the enemy's projectiles near its owner, and fires copies back through the fire effect on the same object. Set
// that one's IsIgnoreSkillEffectBase, or the skill fires it too.
class SkillEffectProjectileReflection : public SkillEffectBase {
public:
    // Equal fires the incoming projectile's template back, and Other the fire effect's own.
    using ProjectileReflectionType = ids::SkillEffectProjectileReflection_ProjectileReflectionType;

    void OnCreated() override { IsPreLoad = true; }

    void Initialize(float animationFrame) override;
    void PreLoad() override;
    void Release() override;
    void StartEffect() override;
    using SkillEffectBase::UpdateEffect;
    void UpdateEffect() override;
    void EndEffect() override;
    void EndEffectEmpty() override;

    // Lists the projectiles in range of the point by rising id, and tells whether there are any.
    bool TestImpact(Vec3 position);

    // Adds the box on first use, and brings its size and centre up to date.
    BoxCollider* thisCollider();

    // The template sets the rest. Offsets are in the owner's space.
    SkillImpactInfo_Type m_type{};
    Vec3 m_localOffset; // metres from the owner
    float m_radius = 0; // metres
    Vec3 m_boxSize;     // metres

    // The copies start at this point instead of where the incoming projectile was.
    bool m_isFixedCreateEffect = false;
    Vec3 m_fixedCreateEffectPos;

    Ref<SceneObject> m_CreateEffect;       // shows for as long as the effect runs
    Ref<SceneObject> m_InvertCreateEffect; // for an owner who faces Left
    ProjectileReflectionType m_ProjecttileReflectionType = ProjectileReflectionType::Equal;

    // The fraction by which a copy is faster.
    float m_ProjecttileReflectionSpeedAdditive = 0;

    FIELDS_OF(SkillEffectProjectileReflection, SkillEffectBase, m_type, m_localOffset, m_radius, m_boxSize,
              m_isFixedCreateEffect, m_fixedCreateEffectPos, m_CreateEffect, m_InvertCreateEffect,
              m_ProjecttileReflectionType, m_ProjecttileReflectionSpeedAdditive)

private:
    Saved<SkillEffectProjectileReflectionMemento> m_state{this};

    bool CanReflect(const Projectile& incoming) const;
    void FireBack(const Projectile& incoming);
    SkillEffectFireProjectile::Shot ReflectedShot(const Projectile& incoming,
                                                  SkillEffectFireProjectile::Shot shot) const;

    PooledCopy m_createdObject;
    Ref<SkillEffectFireProjectile> m_FireProjectile;
    Ref<BoxCollider> m_collider;
    LayerMask m_projectileLayers = 0;
    Physics::Found m_overlaps;
};
