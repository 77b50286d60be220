#pragma once
#include "battle/combat/hits/SkillImpactOverrideData.h"
#include "battle/netcode/snapshots/FixedList.h"
#include "battle/skillfx/SkillEffectBase.h"
#include "core/text/StringDefine.h"
#include "engine/scene/SceneObject.h"

// The projectiles that an effect has launched in this activation. They are listed by id, because a pool hands the same
// object out again.
struct LaunchedProjectilesMemento {
    FixedList<int32_t, 64> m_ProjectileList;
    FIELDS(LaunchedProjectilesMemento, m_ProjectileList)
};

// The base of the effects that launch projectiles from a pooled template.
class SkillEffectProjectile : public SkillEffectBase {
public:
    void OnCreated() override;
    void Initialize(float animationFrame) override;
    void JoinSkill(Skill& skill) override;

    // Fills the pools of the template and of its follow-ups.
    void PreLoad() override;

    void Release() override;
    void Reset() override;
    void EndEffect() override;

    // Returns the projectile of the template, or null.
    virtual Projectile* GetProjectile() const;

    // Prepares an effect that no timeline runs, such as a projectile's follow-up.
    void SetData(Actor* owner, Skill* skill, Transform* root);

    // Takes the overrides from the skill's table row, if it has one.
    void SetTableData();

    void SetOverrideImpactData(const SkillImpactOverrideData& data) { m_overrideImpact = data; }

    // Also makes it the CreatedProjectile.
    void AddProjectile(Projectile* projectile);

    // Nothing calls these yet.

    void RemoveProjectile(Projectile* projectile);

    // Also destroys the projectile's object.
    void DestoryProjectile(Projectile* projectile);

    // Returns `point`, or a place within the bounds beside an earlier point that is nearer than `radius`.
    Vec3 AddRandomPosition(Vec3 point, const Bounds& bounds, float radius);

    static Vec3 GeSafePosition(Vec3 point, Vec3 direction, float radius) { return point + direction * (2 * radius); }

    static bool BoundContains(const Bounds& bounds, Vec3 point) { return bounds.Contains(point); }

    Saved<LaunchedProjectilesMemento> m_launched{this};

    // The projectile of the last launch, or null when that failed.
    Ref<Projectile> CreatedProjectile;

    Ref<Transform> m_projectileRoot;

    // The template sets the rest.
    Ref<SceneObject> m_projectileTemplate;

    // "root", "meshroot" or the name of one of the owner's nodes.
    std::string m_projectileRootName{StringDefine::Root};

    // The projectiles are removed when the effect ends.
    bool m_skillEndDestroyProjectile = false;

    bool m_isPenetrate = false; // a hit doesn't end the projectile

    // A fired projectile starts at the place that a SetTargetPosition has fixed, or else at the target. A thrown one
    // flies to that place instead of to the target.
    bool m_isCreateTargetPos = false;

    // A projectile that connects casts the skill's linked skill.
    bool m_enableLinkedSkill = false;

    // An indicator marks the spot. A zero scale keeps the indicator's own, and a lifetime above 0 limits it.
    bool m_randomPosition = false;
    Vec3 m_localScaleOffset;
    float m_effecLifeTime = -1; // seconds

    FIELDS_OF(SkillEffectProjectile, SkillEffectBase, m_projectileTemplate, m_projectileRootName,
              m_skillEndDestroyProjectile, m_isPenetrate, m_isCreateTargetPos, m_enableLinkedSkill, m_randomPosition,
              m_localScaleOffset, m_effecLifeTime)

protected:
    // Takes a projectile from its pool, with the overrides applied. Returns null when the template gives none.
    Projectile* TakeProjectile(SceneObject* projectileTemplate, bool isActive);

    // Steps the clock of the extra launches, and tells whether one is due in this frame.
    bool IsRepeatDue(int32_t count, float interval);

private:
    // Nothing calls this yet.
    void GeSafePosition(Vec3 point, const Bounds& bounds, float radius);

    SkillImpactOverrideData m_overrideImpact;
    std::vector<Vec3> m_randomPositionList;
    std::vector<Vec3> m_safePositionList;
};
