#pragma once
#include "battle/combat/projectiles/ProjectileMoveToTarget.h"
#include "battle/combat/timers/Timer.h"
#include "battle/skillfx/interface/SkillEffectEvent.h"
#include "battle/skillfx/object/SimpleCreateTemplate.h"
#include "battle/skillfx/projectile/SkillEffectFireProjectile.h"
#include "core/ids/battle.h"

class SkillEffectRandomSound;

// What a round changes in a projectile.
struct ProjectileEntityMemento {
    static constexpr auto PoolType = SyncSimulation::GameStateType::ProjectileEntity;

    // The id is -1 once a rollback has taken the launch back.
    int32_t ID = 0;

    bool isFired = false;
    bool isHold = false;
    bool firedLinkedSkill = false;

    // The removal launches the follow-up projectiles.
    bool activeDestroyProjectile = true;

    // The timer ends with the explosion instead of the removal.
    bool isExploding = false;

    // The frame of the removal, or 0.
    int32_t deactiveFrame = 0;

    float indicatorCurrentTime = 0; // seconds
    float indicatorLifeTime = 0;    // seconds

    // Entity ids. An entry below 1 is free.
    std::array<int64_t, 30> targetIds{};
    std::array<int64_t, 30> criticalHitTargetIds{};

    // Other objects hold the rest. A save copies it in and a restore writes it back. The pose is the local one.
    Ref<Transform> parent;
    Vec3 position;
    Quat rotation;
    Vec3 scale;
    Timer::Fields DurationTimer;
    ProjectileMoveToTargetMemento moveTarget;
    bool movementEnable = false;

    FIELDS(ProjectileEntityMemento, ID, isFired, isHold, firedLinkedSkill, activeDestroyProjectile, isExploding,
           deactiveFrame, indicatorCurrentTime, indicatorLifeTime, targetIds, criticalHitTargetIds, parent, position,
           rotation, scale, DurationTimer, moveTarget, movementEnable)
};

// A pooled object that leaves a fighter with a hit volume of its own: fired along a line, thrown on an arc, or attached
// to an actor. The ProjectileManager steps it.
class Projectile : public Component, public StateOwner {
public:
    using Type = ids::Projectile_Type;

    // A projectile that is launched when this one is removed.
    struct DestroyProjectileInfo {
        Ref<SkillEffectProjectile> m_destroyProjectile;
        Vec3 m_localOffset;       // metres, in this projectile's space
        float m_intervalTime = 0; // seconds from the removal to the launch
        FIELDS(DestroyProjectileInfo, m_destroyProjectile, m_localOffset, m_intervalTime)
    };

    void OnCreated() override { FindParts(); }

    void OnDisabled() override { DestroyIndicator(); }

    void OnDestroyed() override;

    // Destroys the object, and most of the pools that it uses.
    void Release();

    // Launching. `destroyProjectile` marks a follow-up, which starts at `targetPos`.

    // Makes now what a copy's first flight would make, so that no step has to.
    void PrepareForLaunch(Type type);

    // Fills the pools of what a flight shows.
    void PreloadEffects();

    // Call this on a copy that comes from its pool. What its last flight left differs between the clients of a duel.
    void ResetForReuse();

    void InitFire(SkillEffectFireProjectile* effect, bool destroyProjectile, Vec3 targetPos, Quat createRotation);

    // Call this between InitFire and Fire. Tells whether the projectile hangs on an actor now.
    bool ApplyAttach();

    virtual void Fire(SkillEffectFireProjectile* effect, bool destroyProjectile, Vec3 targetPos, Quat createRotation);
    void Throw(SkillEffectThrowProjectile* effect);

    // Flying.

    void UpdateTimer() { m_timer.Update(); }

    void LocalUpdate();
    virtual void LocalUpdateFire();
    void LocalUpdateThrow();

    // Explodes.
    void Impact();

    void SetHold(bool hold) { m_state.isHold = hold; }

    void SetRotation(Quat rotation);

    // Ending. Both removals do nothing to a projectile that isn't flying.

    // Shows the destroy effects and launches the follow-ups. Under sync the object is kept for a rollback.
    void RemoveProjectile();

    // Goes back to the pool silently and for good.
    void RemoveProjectileIgnoreDestroyEffect();

    void ReturnToPool();

    // Marks the loser of a clash, which launches no follow-ups. Tells whether there was an effect to show.
    bool ShowCollisionProjectileEffect(Vec3 winnerPosition);

    // These take the projectile's id off its skill's list, and put it there.
    virtual void ResetSkill();
    void SetSkillProjectile();

    // Rollback.

    void Serialize();
    void DeSerialize();
    void ReturnRingBuffer();

    int32_t ID() const { return m_state.ID; }

    void SetID(int32_t id) { m_state.ID = id; }

    bool IsFired() const { return m_state.isFired; }

    bool IsAllied(const BaseEntity* entity) const { return m_owner && m_owner->IsAllied(entity); }

    bool PeriodicImpact() const;

    // The frame in which the projectile was spent, or 0.
    int32_t DeactiveFrame() const { return m_state.deactiveFrame; }

    Actor* Owner() const { return m_owner; }

    Skill* GetSkill() const { return m_currentSkill; }

    // The first hit volume under the object, or null. A template has one too.
    SkillImpactInfo* impactInfo() const;

    ProjectileMovement* movement() const { return m_movement; }

    // The hit volume pushes along this transform, which is made on first use.
    Transform* DirectionTrasnform();

    // Nothing calls these yet.

    // Flies at another speed for `time` seconds.
    void ApplySpeed(float speed, float time);

    // Thirty targets of each kind are remembered.
    void AddTarget(int64_t entityID);
    bool IsExistTarget(int64_t entityID) const;
    void AddCriticalHitTarget(int64_t entityID);
    bool IsExistCirticalHitTarget(int64_t entityID) const;

    // The effect that launched the projectile.
    SkillEffectProjectile* GetSkillEffectProjectile() const;

    void SetOriginSpeed(float speed) { m_originSpeed = speed; }

    // The launch sets these, and the flight doesn't change them.
    Ref<SkillEffectFireProjectile> FireProjectile;
    Ref<SkillEffectThrowProjectile> ThrowProjectile;
    SkillEffectFireProjectile::Shot shot;
    int32_t fireFrame = 0;
    bool UseAttach = false;

    // The projectile is removed, not let go, when its anchor leaves the fight.
    bool EndCheck = false;

    // The last frame in which the manager saw an actor refer to the spent projectile. No rollback restores it.
    int32_t lastNamedFrame = 0;

    // The template sets the rest. Times are in seconds.
    std::string DirectionSceneObjectName = "DirectionSceneObject";

    // How far or how long a fired projectile flies. A duration above 0 takes the place of the distance.
    float m_flyingDistance = 0; // metres
    float m_durationTime = 0;   // seconds

    // The delay between touching the ground and exploding. Counts only with m_skillEffectEvent.
    float m_timeToExplosion = 0;

    // The projectile ends with the last hit of its periodic volume.
    bool m_destroyPeriodicImpact = false;

    // These count only for a fired projectile. A thrown one flies its arc to the end.
    bool m_isCheckWall = false;         // the projectile stops where the stage ends, and stays there
    bool m_checkWallDestroy = false;    // the projectile is removed where the stage ends; with a duration it only stops
    bool m_isFollowTarget = false;      // the projectile homes on its owner's target
    std::string m_followTargetNodeName; // the target's node to home on; without a name the projectile keeps its height

    // Is added to the skill's priority in a clash.
    int32_t m_priority = 0;

    bool m_isApplyReflection = true; // a SkillEffectProjectileReflection can fire it back

    // Ranks against the victim's skill by the skill that launched it, not by what its owner does now.
    bool m_isCheckDominantAfterEndSkill = false;

    bool m_isLinkedSkillGainPg = false; // the game doesn't read this

    // For an owner who faces Left, an invert effect takes the place of the normal one. Without a normal one, the invert
    // effect doesn't show either.
    Ref<SceneObject> m_CreateEffect;
    Ref<SceneObject> m_CreateInvertEffect;
    Ref<SceneObject> m_DestroyEffect;
    Ref<SceneObject> m_DestroyInvertEffect;
    Ref<SceneObject> m_destroySoundTemplate; // must have a SkillEffectRandomSound

    // For a projectile that loses a clash, is struck down or reflected, or whose owner is beaten. Without the effect,
    // the sound isn't heard either.
    Ref<SceneObject> m_collosionDestroyEffect;
    Ref<SceneObject> m_collisionDestroySoundTemplate; // must have a SkillEffectRandomSound

    // A list that isn't empty takes the place of the single follow-up.
    Ref<SkillEffectProjectile> m_destroyProjectile;
    Vec3 m_destroyProjectileLocalOffset; // metres, in this projectile's space
    std::vector<DestroyProjectileInfo> m_destroyProjectileInfoList;

    // The follow-ups are turned as this projectile was at its removal.
    bool m_isFollowDestroyProjectileDirection = false;

    Vec3 m_randomCubeCenter; // the game doesn't read this
    Vec3 m_randomCubeSize;   // the game doesn't read this

    // These are looked for on the object when they aren't set.
    Ref<SimpleCreateTemplate> m_startEffect;
    Ref<SkillEffectEvent> m_skillEffectEvent;

    FIELDS_OF(Projectile, Component, DirectionSceneObjectName, m_flyingDistance, m_durationTime, m_timeToExplosion,
              m_destroyPeriodicImpact, m_isCheckWall, m_checkWallDestroy, m_isFollowTarget, m_followTargetNodeName,
              m_priority, m_isApplyReflection, m_isCheckDominantAfterEndSkill, m_isLinkedSkillGainPg, m_CreateEffect,
              m_CreateInvertEffect, m_DestroyEffect, m_DestroyInvertEffect, m_destroySoundTemplate,
              m_collosionDestroyEffect, m_collisionDestroySoundTemplate, m_destroyProjectile,
              m_destroyProjectileLocalOffset, m_destroyProjectileInfoList, m_isFollowDestroyProjectileDirection,
              m_randomCubeCenter, m_randomCubeSize, m_startEffect, m_skillEffectEvent)

private:
    Saved<ProjectileEntityMemento> m_state{this};

    enum class TimerEnd { Removal, Explosion };

    struct FollowUpLaunch;

    void FindParts();
    void BindToSkill(const SkillEffectProjectile& effect);
    void JoinBattle();
    void ArmImpact(const SkillEffectProjectile& effect);
    void StartMovement(float speed, bool isCheckWall);
    void AddSphereCollider();
    Vec3 StartPosition(const SkillEffectFireProjectile& effect, bool isFollowUp, Vec3 targetPos) const;
    Vec3 CalculateTargetPos(const SkillEffectFireProjectile& effect, Vec3 start) const;
    Vec3 ThrowTargetPos(const SkillEffectThrowProjectile& effect) const;
    void CheckRemoveSkillProjectiles();

    bool CheckHit();
    bool IsOutOfReach() const;
    void Land();
    void LimitLifeWithoutTarget();
    void StartTimer(float seconds, TimerEnd end);
    void CastingLinkedSkill();
    void CastLinkedSkillOnce();
    void LeaveBattle(bool isRemoveAll);

    Actor* FindAnchor() const;
    void CheckDetach();
    void Detach();

    void ActiveCreateEffect();
    void CreateStartEffect();
    void ActiveDestroyEffect();
    void ShowEffect(SceneObject* effect, SceneObject* invertEffect);
    void CheckLayer(SceneObject* effect) const;
    void ApplyRootEventLayer() const;
    void CreateFireIndicator(Vec3 position);
    void CreateThrowIndicator(Vec3 position);
    void CreateIndicator(SceneObject* indicator, Vec3 position, Vec3 scale);
    bool IsIndicatorOver() const;
    void AgeIndicator();
    void RestoreIndicator();
    void DestroyIndicator();
    void PlayDestroySound();
    void PlayCollisionDestroySound();
    void PlaySound(SceneObject* soundTemplate, Ref<SkillEffectRandomSound>& sound);

    void PrepareEffects();
    SkillEffectRandomSound* OwnSoundOf(SceneObject* soundTemplate, Ref<SkillEffectRandomSound>& sound);
    SkillEffectProjectile* OwnCopyOf(Ref<SkillEffectProjectile>& effect);
    void FireDestoryProjectile();
    void FireDestroyProjectileProcess(Ref<SkillEffectProjectile>& effect, Vec3 localOffset, float intervalTime);

    mutable Ref<SkillImpactInfo> m_impact;
    Ref<ProjectileMovement> m_movement;
    Ref<ProjectileMoveToTarget> m_moveToTarget;
    Ref<Transform> m_directionTransform;
    PooledCopy m_createdIndicator;
    std::optional<Vec3> m_indicatorPosition; // of the present flight
    Ref<SkillEffectRandomSound> m_destroySound;
    Ref<SkillEffectRandomSound> m_collisionDestroySound;
    bool m_hasParts = false;

    // Holds the projectile's copies of follow-up effects that lie in other templates. It is never active.
    Ref<SceneObject> m_followUpHolder;

    // Counts down the lifetime or the explosion. The manager steps it.
    Timer m_timer;

    Ref<Actor> m_owner;
    Ref<Actor> m_attachTarget;
    Ref<Skill> m_currentSkill;
    Ref<Skill> m_linkedSkill;
    Type m_type = Type::Fire;
    Movement_Direction m_projectileDirection = Movement_Direction::None;
    Vec3 m_startPos;
    float m_originSpeed = 0;
    bool m_penetrate = false;
    bool m_enableLinkedSkill = false;
};

// Another name for the projectile. No template uses this name yet.
class Projectile_V2 : public Projectile {
public:
    FIELDS_OF(Projectile_V2, Projectile)
};
