#pragma once
#include "battle/combat/hits/AnimationCurveNode.h"
#include "battle/combat/hits/SkillImpactOverrideData.h"
#include "battle/netcode/snapshots/FixedList.h"
#include "battle/skillfx/SkillEffectBase.h"
#include "core/ids/battle.h"
#include "core/math/Fixed64.h"
#include "engine/math/Curve.h"
#include "engine/math/Math.h"
#include "engine/scene/SceneObject.h"

// What a round changes in a hit volume.
struct SKillImpactMemento {
    static constexpr auto PoolType = SyncSimulation::GameStateType::SkillImpact;

    static constexpr int32_t MaxCollided = 32;

    // The volume has hit something in this activation.
    bool isHited = false;

    // The volume has caught or countered in this activation.
    bool catchedDirty = false;

    // Those who were hit in this activation, once for each hit.
    FixedList<Ref<SceneObject>, MaxCollided> collidedList;

    // The periodic clock: seconds in all and in this phase, and whether the phase is a working one.
    float deltaTime = 0;
    float deltaIntervalTime = 0;
    bool cachedWorking = false;

    // The phases that hit, and the working phases that have begun.
    int32_t currRepeatCount = 0;
    int32_t durationRepeatCount = 0;

    // The hits allowed for each target, and the phases that may hit, or -1 for no limit.
    int32_t totalHitCount = 0;
    int32_t totalRepeateCount = 0;

    Vec3 calcLocalOffset;

    // The box holds this. A save copies it in and a restore writes it back.
    Vec3 colliderCenter;

    FIELDS(SKillImpactMemento, isHited, catchedDirty, collidedList, deltaTime, deltaIntervalTime, cachedWorking,
           currRepeatCount, durationRepeatCount, totalHitCount, totalRepeateCount, calcLocalOffset, colliderCenter)
};

// A hit volume: it decides whom a move hits, and carries all that the hit does to them. A plain volume tests once, at
// its start. A periodic one alternates between working phases, in which it tests, and rests.
class SkillImpactInfo : public SkillEffectBase {
public:
    using Type = ids::SkillImpactInfo_Type;
    using DelayType = ids::SkillImpactInfo_DelayType;
    using CheckConditionType = ids::SkillImpactInfo_CheckConditionType;
    using ReactionType = ids::SkillImpactInfo_ReactionType;
    using AssignAttarckTargetGroup = ids::SkillImpactInfo_AssignAttarckTargetGroup;
    using AnimationCurveNode = ::AnimationCurveNode;

    struct HitSoundInfo {
        float chance = 0;
        Ref<AudioClip> sound;
        float volume = 1;
        FIELDS(HitSoundInfo, chance, sound, volume)
    };

    // The timeline.

    void OnCreated() override;
    void OnDestroyed() override;
    void OnTemplateRead() override;
    void Initialize(float animationFrame) override;
    void PreLoad() override;
    void Release() override;
    void Run() override;
    void Reset() override;
    void StartEffect() override;
    using SkillEffectBase::UpdateEffect;
    void UpdateEffect() override;
    void EndEffect() override;
    void Serialize() override;
    void DeSerialize() override;
    void SkillEffectPatchExport(SkillEffectPatchData& data) const override;

    // Lets the skill's table row override the authored flags.
    void SetTableData();

    // Makes a pooled volume forget what its last use has left in it, which differs between the clients of a duel.
    void ResetForReuse();

    void FindBone();

    // Testing. The checks return true when somebody was hit. Only boxes ever hit.

    virtual bool CheckImpact(Vec3 position);
    bool BaseCheckImpact(Vec3 position);
    bool CheckImpactBox(Vec3 position);
    bool UpdatePeriodicImpact(Vec3 position);
    void SaveState(bool isWorking, float phaseTime);
    void CollectOverlapImpact();
    void SortCollider();
    virtual bool ProcessImpact(Transform* colliderTransform);

    // Tells whether the volume may hit this target now.
    bool ProcessHit(BaseEntity* target);

    // Tells whether the assigned groups admit the target.
    bool CheckTargetGroup(BaseEntity* target) const;

    // Tells whether the target is the owner itself.
    bool CheckAlliedUserInfo(BaseEntity* target) const;

    // Tells whether the target has been hit as often as it may be.
    bool CheckCollided(SceneObject* target) const;

    // Settles a clash, and tells whether the candidate was a projectile that is thereby dealt with.
    bool CheckProjectileCollision(Transform* colliderTransform);

    void CheckProjectileCollisionDestroy(::Projectile* winner, ::Projectile* loser, Vec3 winnerPosition);
    void ProcessAdditionSkillImpact(Actor* target);
    void EndAdditionImpact();

    void ResetCollidedList() { m_state.collidedList.clear(); }

    bool IsHitDirty() const { return m_state.isHited; }

    void SetHitDirty(bool isDirty) { m_state.isHited = isDirty; }

    bool ContainsTargetLayer(int32_t layer) const;
    static bool IsProjectileCollider(Collider* collider);
    static bool IsActorCollider(Collider* collider);

    bool CheckHitCounterImpact(Collider*) const { return false; }

    void CheckImpactInfoForTool(bool) {}

    virtual bool IsPeriodicImpact() const { return m_isPeriodicImpact; }

    bool IsPeriodicPause() const;
    bool IsEnd() const;

    int32_t CurrRepeatCount() const { return m_state.currRepeatCount; }

    // The shape.

    static bool IsBox(Type type) { return type == Type::Box || type == Type::Box_Center; }

    static bool IsSphere(Type type) { return type == Type::Sphere || type == Type::Sphere_Center; }

    // Adds the box on first use, and brings its size and centre up to date.
    BoxCollider* thisCollider();

    // The transform of the actor or projectile that carries the volume, or null.
    Transform* ImpactRoot();

    Vec3 pivot() const;
    float radius() const;

    void CalculateLocalOffset() { m_state.calcLocalOffset = m_localOffset; }

    void ResetCalculateLocalOffset() { CalculateLocalOffset(); }

    void ResetLocalOffset() { CalculateLocalOffset(); }

    // What the hit does.

    // The volume's share of the skill's damage.
    Fixed64 DamageRatio() const;

    virtual ReactionType reactionType() const { return m_reactionType; }

    virtual bool ThisTimePlaySound() const;
    SceneObject* GetHitEffectObject() const;
    Vec3 localEffectOffset() const;
    Vec3 GuardCrashEffectOffset() const;
    Vec3 randomEffectOffset() const;
    int32_t skillTableIndexStringHash() const;
    bool IsHitDelayTypeAnimation() const;
    bool IsAttackerHitDelayAnimaionAvailable() const;
    bool IsDefenderHitDelayAnimaionAvailable() const;
    bool IsAttackerHitDelayAnimaionGraphAvailable() const;
    bool IsDefenderHitDelayAnimaionGraphAvailable() const;
    static bool CheckHitDelayCondition(Actor* actor, std::span<const CheckConditionType> conditions, bool useHp,
                                       float hpRatio);
    bool CheckAttackerHitDelayCondition(Actor* actor) const;
    bool CheckDefenderHitDelayCondition(Actor* actor) const;

    Saved<SKillImpactMemento> m_state{this};

    // The skill, the projectile or the follow-up that carries the volume sets these.
    HitCallback onHit;
    Ref<::Projectile> Projectile;
    Ref<SkillAdditionImpact> m_additionImpact;
    Ref<Actor> MainTarget;
    bool IsProjectileImpact = false;
    bool IsProjectileMaxModeImpact = false;

    // The pivot comes from the volume's own transform instead of the owner's.
    bool IsCollisionCheckAtImpactPosition = false;

    // This is the skill's latest volume.
    bool m_lastSkillImpactInfo = false;

    Ref<Transform> m_zoomTarget;

    // The template sets the rest. Times are in seconds.
    Type m_type{};
    int32_t m_targetLayer = 0;
    Vec3 m_localOffset;
    float m_radius = 0;
    Vec3 m_boxSize;
    bool m_isApplyInvertDirection = false;

    // The periodic clock.
    bool m_isPeriodicImpact = false;
    float m_fDurationTime = 0; // a working phase
    float m_fIntervalTime = 0; // a rest
    bool m_isWorking = false;  // the first phase
    bool m_endProcessDurationTime = false;
    int32_t m_nRepeatCount = -1;
    int32_t m_soundIntervalCount = 0;
    bool m_isResetCollidedList = true;
    bool m_isKeepDurationAtHit = false;
    bool IgnorePeridicPause = false;

    // Whom the volume hits.
    bool assignAttackTargetGroup = false;
    std::vector<AssignAttarckTargetGroup> targetGroups;
    bool m_isAvailableDownAttack = false;
    bool m_isCheckProjectileCollision = false;
    bool m_isHitCounterImpact = true;
    bool m_distancePriorityProcessing = false;
    bool m_isConditionImpact = false;
    bool m_isWallCheck = true;

    // A miss cancels the skill.
    bool m_isNecessary = false;

    // Damage and reaction.
    bool m_damageSplit = false;
    float m_damageRatio = 0;
    ReactionType m_reactionType = ReactionType::None;
    float m_knockDownKeepTime = 0;
    bool m_isFixedReaction = false;
    bool m_isBlockDodge = false;
    bool m_isIgnoreRotationToTarget = false;
    Ref<SceneObject> m_SkillAdditionImpact;

    // Breaking the guard.
    bool m_isBreakDefense = false;
    float m_isBreakDefenseHitDelaySpeedAttacker = 0;
    float m_isBreakDefenseHitDelayDurationAttacker = 0;
    float m_isBreakDefenseHitDelaySpeedDefencer = 0;
    float m_isBreakDefenseHitDelayDurationDefencer = 0;

    // Pushing and placing the victim.
    bool m_isPush = false;
    Vec3 m_localPushForce;
    Vec3 m_localPushForceAir;
    Vec3 m_localPushForceGround;
    float m_forceFromCenter = 0;
    bool m_isFixedPosition = false;
    Vec3 m_fixedOffsetLocal;

    // Hit delay.
    DelayType m_hitDelayType{};
    std::vector<AnimationCurveNode> m_attackerHitDelayList;
    std::vector<AnimationCurveNode> m_defenderHitDelayList;
    float m_hitDelayTimeAttacker = 0;
    float m_hitDelayValueAttacker = 0;
    std::vector<CheckConditionType> m_hitDelayStateAttacker;
    bool m_hitDelayUseHpAttacker = false;
    float m_hitDelayHpAttacker = 0;
    float m_hitDelayTimeDefencer = 0;
    float m_hitDelayValueDefencer = 0;
    std::vector<CheckConditionType> m_hitDelayStateDefencer;
    bool m_hitDelayUseHpDefencer = false;
    float m_hitDelayHpDefencer = 0;
    bool m_hitDelayApplyMoveSpeed = false;
    float m_hitDelayRestoreValue = 0;

    // The camera.
    ShakeCamera_Type m_shakeType{};
    AnimationCurve m_shakeIntensityCurve;
    float m_shakeIntensity = 0;
    float m_shakeDuration = 0;
    bool m_bUseZoomCamera = false;
    ZoomCamera_Type m_zoomType{};
    ZoomCamera_MoveType m_zooMoveType{};
    ZoomCamera_MoveType m_zoomReturnType{};
    ZoomCamera_Bone m_bone{};
    float m_ftargetFOV = 0;
    float m_fMoveDuration = 0;
    float m_fRemainDuration = 0;
    float m_fReturnDuration = 0;
    bool m_bTimeScale = true;

    // Sparks and sounds.
    bool m_isHitEffect = false;
    bool m_isHitEffectAddTarget = false;
    Ref<SceneObject> m_hitEffect;
    Ref<SceneObject> m_inverseHitEffect;
    Ref<SceneObject> m_secondHitEffect;
    bool m_isUseEffectOffset = false;
    Vec3 m_localEffectOffset;
    Vec3 m_guardCrashEffectOffset;
    bool m_isUseEffectRandomOffset = false;
    float m_randomEffectRatio = 0;
    bool m_soundMute = false;
    bool m_useSpecialHitSound = false;
    std::string m_specialSoundType;
    bool m_useCriticalHitSound = false;

    FIELDS_OF(SkillImpactInfo, SkillEffectBase, m_type, m_targetLayer, m_localOffset, m_radius, m_boxSize,
              m_isApplyInvertDirection, m_isPeriodicImpact, m_fDurationTime, m_fIntervalTime, m_isWorking,
              m_endProcessDurationTime, m_nRepeatCount, m_soundIntervalCount, m_isResetCollidedList,
              m_isKeepDurationAtHit, IgnorePeridicPause, assignAttackTargetGroup, targetGroups, m_isAvailableDownAttack,
              m_isCheckProjectileCollision, m_isHitCounterImpact, m_distancePriorityProcessing, m_isConditionImpact,
              m_isWallCheck, m_isNecessary, m_damageSplit, m_damageRatio, m_reactionType, m_knockDownKeepTime,
              m_isFixedReaction, m_isBlockDodge, m_isIgnoreRotationToTarget, m_SkillAdditionImpact, m_isBreakDefense,
              m_isBreakDefenseHitDelaySpeedAttacker, m_isBreakDefenseHitDelayDurationAttacker,
              m_isBreakDefenseHitDelaySpeedDefencer, m_isBreakDefenseHitDelayDurationDefencer, m_isPush,
              m_localPushForce, m_localPushForceAir, m_localPushForceGround, m_forceFromCenter, m_isFixedPosition,
              m_fixedOffsetLocal, m_hitDelayType, m_attackerHitDelayList, m_defenderHitDelayList,
              m_hitDelayTimeAttacker, m_hitDelayValueAttacker, m_hitDelayStateAttacker, m_hitDelayUseHpAttacker,
              m_hitDelayHpAttacker, m_hitDelayTimeDefencer, m_hitDelayValueDefencer, m_hitDelayStateDefencer,
              m_hitDelayUseHpDefencer, m_hitDelayHpDefencer, m_hitDelayApplyMoveSpeed, m_hitDelayRestoreValue,
              m_shakeType, m_shakeIntensityCurve, m_shakeIntensity, m_shakeDuration, m_bUseZoomCamera, m_zoomType,
              m_zooMoveType, m_zoomReturnType, m_bone, m_ftargetFOV, m_fMoveDuration, m_fRemainDuration,
              m_fReturnDuration, m_bTimeScale, m_isHitEffect, m_isHitEffectAddTarget, m_hitEffect, m_inverseHitEffect,
              m_secondHitEffect, m_isUseEffectOffset, m_localEffectOffset, m_guardCrashEffectOffset,
              m_isUseEffectRandomOffset, m_randomEffectRatio, m_soundMute, m_useSpecialHitSound, m_specialSoundType,
              m_useCriticalHitSound)

protected:
    // Records the target as hit and calls `onHit`. Does nothing without that callback.
    void DeliverHit(Actor* target);

    // The candidates that a test is collecting and ordering.
    static std::vector<Collider*> ImpactOverlapColliders;

private:
    // Walks the periodic clock through the phases that have run out, and returns the number of tests that are due.
    int32_t WalkPhases(bool& isWorking, float& phaseTime);

    void HandOverFreeze();
    void CancelAfterMiss();

    Ref<BoxCollider> m_collider;

    // The flags that a table row may override, as the template has them.
    std::optional<SkillImpactOverrideData> m_authoredFlags;
};
