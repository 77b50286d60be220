#pragma once
#include "battle/combat/hits/AnimationCurveNode.h"
#include "battle/combat/hits/SkillImpactOverrideData.h"
#include "battle/netcode/snapshots/FixedList.h"
#include "battle/skillfx/SkillEffectBase.h"
#include "core/ids/battle.h"
#include "core/math/Fixed64.h"
#include "core/text/StringDefine.h"
#include "engine/math/Curve.h"
#include "engine/math/Math.h"
#include "engine/scene/SceneObject.h"

// What a round changes in a hit volume.
struct SKillImpactMemento {
    static constexpr auto PoolType = SyncSimulation::GameStateType::SkillImpact;

    static constexpr int32_t MaxCollided = 32;

    // The volume has hit something in this activation. A periodic one forgets it after each frame's tests.
    bool isHited = false;

    // The volume has caught somebody in this activation.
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

    // Nothing uses this yet.
    struct HitSoundInfo {
        float chance = 0; // 0 to 1
        Ref<AudioClip> sound;
        float volume = 1;
        FIELDS(HitSoundInfo, chance, sound, volume)
    };

    // What the volume wants of its skill.

    bool PlaysInEachLoop() const override { return true; }

    std::string_view LayerInSkill() const override { return StringDefine::Layer_SkillImpactInfo; }

    void JoinSkill(Skill& skill) override;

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

    // Testing. The checks return true when somebody was hit. Only boxes ever hit, and they test where `thisCollider`
    // is: `position` changes nothing.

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

    virtual bool IsPeriodicImpact() const { return m_isPeriodicImpact; }

    bool IsPeriodicPause() const;
    bool IsEnd() const;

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
    bool IsHitDelayTypeAnimation() const;
    bool IsAttackerHitDelayAnimaionAvailable() const;
    bool IsDefenderHitDelayAnimaionAvailable() const;
    bool IsAttackerHitDelayAnimaionGraphAvailable() const;
    bool IsDefenderHitDelayAnimaionGraphAvailable() const;
    static bool CheckHitDelayCondition(Actor* actor, std::span<const CheckConditionType> conditions, bool useHp,
                                       float hpRatio);
    bool CheckAttackerHitDelayCondition(Actor* actor) const;
    bool CheckDefenderHitDelayCondition(Actor* actor) const;

    // Nothing calls these yet.
    static bool IsProjectileCollider(Collider* collider);
    static bool IsActorCollider(Collider* collider);
    int32_t skillTableIndexStringHash() const;

    bool CheckHitCounterImpact(Collider*) const { return false; }

    void CheckImpactInfoForTool(bool) {}

    int32_t CurrRepeatCount() const { return m_state.currRepeatCount; }

    void ResetCalculateLocalOffset() { CalculateLocalOffset(); }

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
    Type m_type{};                         // only boxes hit; spheres serve as ranges
    int32_t m_targetLayer = 0;             // a mask, which only counters and tests of a range read
    Vec3 m_localOffset;                    // metres from the owner to the volume's centre, in the owner's space
    float m_radius = 0;                    // metres
    Vec3 m_boxSize;                        // metres from edge to edge
    bool m_isApplyInvertDirection = false; // mirrors the offset's x while the owner faces Left

    // The periodic clock.
    bool m_isPeriodicImpact = false;
    float m_fDurationTime = 0; // seconds of a working phase

    // Seconds of a rest. Each hit stops the attacker's clip for the hit delay, so with a shorter rest the skill never
    // goes on.
    float m_fIntervalTime = 0;

    bool m_isWorking = false;              // the first phase is a working one
    bool m_endProcessDurationTime = false; // the tests end for good once the clock has reached m_fDurationTime
    int32_t m_nRepeatCount = -1;           // the phases that may hit, or -1 for no limit; see m_isResetCollidedList
    int32_t m_soundIntervalCount = 0;      // the hits that stay silent after each one that is heard

    // Each phase may hit the same targets again. Otherwise the phases have no limit, and each target takes at most
    // m_nRepeatCount hits, which is none for -1, or one hit with m_isKeepDurationAtHit.
    bool m_isResetCollidedList = true;

    bool m_isKeepDurationAtHit = false; // a hit doesn't end its working phase
    bool IgnorePeridicPause = false;    // the clock runs on unscaled time, also while the game stands still

    // Whom the volume hits.
    bool assignAttackTargetGroup = false;               // targetGroups decides instead of who is an enemy
    std::vector<AssignAttarckTargetGroup> targetGroups; // Player means fighters; the others match nobody
    bool m_isAvailableDownAttack = false;      // also hits those who lie on the ground, although they are invincible
    bool m_isCheckProjectileCollision = false; // a volume that is no projectile's destroys projectiles too
    bool m_isHitCounterImpact = true;          // adds the counters' layer to m_targetLayer, which changes nothing
    bool m_distancePriorityProcessing = false; // the game doesn't read this
    bool m_isConditionImpact = false;          // the game doesn't read this
    bool m_isWallCheck = true;                 // the game doesn't read this

    // A miss cancels the skill.
    bool m_isNecessary = false;

    // Damage and reaction.
    bool m_damageSplit = false; // without this the volume deals no damage

    // A weight: the share of the damage is this over the sum of all the skill's volumes, where a periodic one counts
    // once for each of its m_nRepeatCount.
    float m_damageRatio = 0;

    ReactionType m_reactionType = ReactionType::None; // what the victim plays; None lets them stand
    float m_knockDownKeepTime = 0;                    // seconds on the ground, for the reaction KnockDown

    // The victim plays m_reactionType in the air too, where a flinch would become a juggle.
    bool m_isFixedReaction = false;

    bool m_isBlockDodge = false;             // the victim can't answer with an emergency roll
    bool m_isIgnoreRotationToTarget = false; // the victim doesn't turn to face the attacker
    Ref<SceneObject> m_SkillAdditionImpact;  // the template of the follow-up that a hit leaves on its target

    // Breaking the guard.
    bool m_isBreakDefense = false;                      // the hit goes through a guard and breaks it
    float m_isBreakDefenseHitDelaySpeedAttacker = 0;    // animation speed
    float m_isBreakDefenseHitDelayDurationAttacker = 0; // seconds
    float m_isBreakDefenseHitDelaySpeedDefencer = 0;    // animation speed
    float m_isBreakDefenseHitDelayDurationDefencer = 0; // seconds

    // Pushing and placing the victim.
    bool m_isPush = false;       // without this the three local forces do nothing
    Vec3 m_localPushForce;       // metres a second at the hit, in the attacker's space; drag slows it
    Vec3 m_localPushForceAir;    // the same for a victim in the air
    Vec3 m_localPushForceGround; // the same for one who lies down, with m_isAvailableDownAttack

    // Metres a second away from the attacker, for the _Center types; a negative value pulls.
    float m_forceFromCenter = 0;

    bool m_isFixedPosition = false; // the victim is put at the volume's centre
    Vec3 m_fixedOffsetLocal;        // metres from there, in the attacker's space

    // Hit delay.

    // CharacterAnimation holds one speed for a time, and CharacterAnimationGraph follows the lists. The other types do
    // nothing.
    DelayType m_hitDelayType{};

    std::vector<AnimationCurveNode> m_attackerHitDelayList; // needs two points at least
    std::vector<AnimationCurveNode> m_defenderHitDelayList; // needs two points at least
    float m_hitDelayTimeAttacker = 0;                       // seconds
    float m_hitDelayValueAttacker = 0;                      // animation speed

    // The attacker must be in one of these; an empty list allows all.
    std::vector<CheckConditionType> m_hitDelayStateAttacker;

    bool m_hitDelayUseHpAttacker = false; // the attacker must have no more hit points than this says:
    float m_hitDelayHpAttacker = 0;       // a share of the maximum, from 0 to 1
    float m_hitDelayTimeDefencer = 0;     // seconds
    float m_hitDelayValueDefencer = 0;    // animation speed
    std::vector<CheckConditionType> m_hitDelayStateDefencer; // as for the attacker
    bool m_hitDelayUseHpDefencer = false;                    // as for the attacker
    float m_hitDelayHpDefencer = 0;                          // 0 to 1

    // The victim also moves more slowly on the ground, and the settings' factor for pushing a guard applies.
    bool m_hitDelayApplyMoveSpeed = false;

    float m_hitDelayRestoreValue = 0; // the game doesn't read this

    // The camera.
    ShakeCamera_Type m_shakeType{};
    AnimationCurve m_shakeIntensityCurve; // the intensity over seconds; without keys nothing shakes
    float m_shakeIntensity = 0;           // the game doesn't read this
    float m_shakeDuration = 0;            // the game doesn't read this
    bool m_bUseZoomCamera = false;        // a hit zooms as the rest of this group says
    ZoomCamera_Type m_zoomType{};
    ZoomCamera_MoveType m_zooMoveType{};    // the easing of the way there
    ZoomCamera_MoveType m_zoomReturnType{}; // the easing of the way back
    ZoomCamera_Bone m_bone{};               // the owner's bone on which the zoom focuses
    float m_ftargetFOV = 0;                 // degrees that the field of view gains; a negative value zooms in
    float m_fMoveDuration = 0;              // seconds
    float m_fRemainDuration = 0;            // seconds
    float m_fReturnDuration = 0;            // seconds
    bool m_bTimeScale = true;               // slow motion slows the zoom too

    // Sparks and sounds.
    bool m_isHitEffect = false;          // without this a hit shows no spark
    bool m_isHitEffectAddTarget = false; // the spark shows on the victim's body instead of at the volume
    Ref<SceneObject> m_hitEffect;
    Ref<SceneObject> m_inverseHitEffect;    // for an owner who faces Left
    Ref<SceneObject> m_secondHitEffect;     // for a follow-up's victims other than its MainTarget
    bool m_isUseEffectOffset = false;       // without this m_localEffectOffset does nothing
    Vec3 m_localEffectOffset;               // metres, in the owner's space
    Vec3 m_guardCrashEffectOffset;          // metres, in the owner's space
    bool m_isUseEffectRandomOffset = false; // scatters the sparks
    float m_randomEffectRatio = 0;          // how far they scatter to each side, as a share of the volume's size
    bool m_soundMute = false;               // hits are silent
    bool m_useSpecialHitSound = false;      // plays the sounds of m_specialSoundType instead of the victim's usual ones
    std::string m_specialSoundType;         // the name of one of the victim's groups of hit sounds
    bool m_useCriticalHitSound = false;     // plays the sound of a critical hit in any case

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
    Saved<SKillImpactMemento> m_state{this};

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
