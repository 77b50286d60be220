#pragma once
#include "battle/combat/hits/AnimationCurveNode.h"
#include "battle/entities/actor/ActorMirror.h"
#include "battle/entities/animation/AnimationSpeedAuth.h"
#include "battle/entities/base/MovingEntity.h"
#include "battle/entities/fighter/CharacterMemento.h"
#include "battle/entities/fighter/RollActionData.h"
#include "battle/entities/visuals/ActorMaterials.h"
#include "battle/entities/visuals/ActorVoices.h"
#include "core/ids/core.h"

// The fighting body that fighters and pets share. It owns hit points, conditions, timers, meshes and voices, and is the
// hub through which combat reaches the other components.
class Actor : public MovingEntity {
public:
    Actor();
    ~Actor() override;

    // Set-up, frame steps and teardown.

    void Initialize(int32_t uid) override;

    // With `excludeMesh` the body, the animation driver and the battle component stay. An actor is not set up again.
    virtual void Release(bool excludeMesh);

    virtual void LocalUpdate();
    void LocalLateUpdate();

    // Passes the start and end of animations on to the pets, and never consumes the message.
    bool HandleMessage(const Telegram& msg) override;

    void OnEnabled() override;
    void OnDisabled() override;
    void ApplyAbility();
    void InitDamagedComboManager();
    void ResetDamagedCombo();
    void CreateCatchActor();
    virtual void Scaling();

    virtual void ResetStats() {}

    // These take the object's component of that type, and add one when there is none.
    template <class T>
    T* AddBattleController()
    {
        return AddPart<T>(battle);
    }

    template <class T>
    T* AddAnimationEffectController()
    {
        return AddPart<T>(animEffectController);
    }

    template <class T>
    T* AddInputController()
    {
        T* input = AddPart<T>(inputController);
        input->Initialize(this);
        return input;
    }

    // Returns null without an input controller of that type.
    template <class T>
    T* GetInputController()
    {
        return dynamic_cast<T*>(inputController.Get());
    }

    // What the card says. A plain actor has none.

    virtual ::CharacterData::Character* CharacterData() const { return nullptr; }

    virtual GameData::BattleData* BattleData() const { return nullptr; }

    virtual BattleStats* Stats() const { return nullptr; }

    virtual std::string ActorName() const;

    virtual std::string IndexString() const { return {}; }

    virtual std::string BGM() const { return {}; }

    virtual std::string TeamBGM() const { return {}; }

    virtual int32_t Index() const { return -1; }

    virtual ids::CharacterType CharacterType() const { return {}; }

    virtual float Scale() const { return 1; }

    virtual float DownKeepTime() const { return 0; }

    virtual float GuardTime() const { return 0; }

    virtual int32_t GuardProbability() const { return 0; }

    virtual int32_t RollProbability() const { return 0; }

    virtual bool EnableReaction() const { return true; }

    virtual bool EnablePush() const { return true; }

    virtual bool EnableKnockBackDead() const { return true; }

    virtual bool isSoulActor() const { return false; }

    virtual bool ReactionProjectileEnable() const { return false; }

    virtual Fixed64 OwnBattlePower();

    virtual void SetOwnBattlePower(Fixed64 power) { m_ownBattlePower = power; }

    bool CheckAttribute(std::span<const std::string> attributes) const override;

    virtual bool CheckAttribute(std::string_view) const { return true; }

    // State tests.

    // Tells whether hit points are gone or the death animation plays. The rules of the fight ask this, never IsDead.
    bool IsBeaten() const;

    // Like IsBeaten, but false in predicted frames. Only voices and the HUD ask this.
    bool IsDead() const;

    virtual bool IsAlive() const;
    virtual bool IsGrounded() const;
    virtual bool IsMovable() const;
    virtual bool IsBouncing() const;
    virtual bool IsAirborne() const;
    virtual bool IsStun() const;
    virtual bool IsLoopStun() const;

    virtual bool IsActivated() const { return m_state.m_enable; }

    virtual bool IsGameWaitState() const { return false; }

    virtual bool IsGalleryState() const { return false; }

    virtual bool IsProductionState() const { return false; }

    virtual bool IsTagState() const { return false; }

    virtual bool IsGuard() const { return false; }

    virtual bool IsDamaged() const { return false; }

    virtual bool IsDefense() const { return false; }

    virtual bool IsMoving() const { return false; }

    virtual bool IsBackMoving() const { return false; }

    virtual bool IsRoll() const { return false; }

    virtual bool IsDodge() const { return false; }

    virtual bool IsBackStep() const { return false; }

    virtual bool IsIdle() const { return false; }

    virtual bool IsDownRecovery() const { return false; }

    virtual bool IsDown() const { return false; }

    virtual bool IsDisappear() const { return false; }

    virtual bool IsAttacking() const { return false; }

    bool IsStanding() const;
    bool IsAvailableMoving() const;
    bool IsEmergencyRoll() const;

    bool IsDontTargetState() const { return IsGalleryState() || IsProductionState(); }

    bool IsAllied(const BaseEntity* other) const { return other && other->groupID() == groupID(); }

    bool HasCondition(ActorConditions mask) const { return m_state.conditions.HasCondition(mask); }

    void SetCondition(ActorConditions flags) { m_state.conditions.SetCondition(flags); }

    void RemoveCondition(ActorConditions flags) { m_state.conditions.RemoveCondition(flags); }

    void ClearConditions() { m_state.conditions = {}; }

    // Tells whether the actor's state has a reference to the object, which must not be used anew meanwhile.
    bool RefersTo(const Object* object) const;

    // Marks that states, skills and hits leave on the actor. CharacterMemento says what each of them means.

    void SetActivated(bool activated) { m_state.m_enable = activated; }

    void SetWait(bool waits) { m_state.isWait = waits; }

    bool IsInvincible() const { return m_state.isInvincible; }

    void SetInvincible(bool invincible) { m_state.isInvincible = invincible; }

    bool IsCancelRigid() const { return m_state.isCancelRigid; }

    bool IsHitLock() const { return m_state.isHitLock; }

    bool IsHoldAnyUpdate() const { return m_state.isHoldAnyUpdate; }

    void SetHoldAnyUpdate(bool isHeld) { m_state.isHoldAnyUpdate = isHeld; }

    bool IsAnimationSpeedHeld() const { return m_state.animationSpeedHold; }

    void HoldAnimationSpeed(bool isHeld) { m_state.animationSpeedHold = isHeld; }

    bool IsGuardCrash() const { return m_state.isGuardCrash; }

    void SetGuardCrash(bool isBroken) { m_state.isGuardCrash = isBroken; }

    bool IsTagOuting() const { return m_state.IsTagOuting; }

    void SetTagOuting(bool isLeaving) { m_state.IsTagOuting = isLeaving; }

    bool IsTagOutEnd() const { return m_state.IsTagOutEnd; }

    void SetTagOutEnd(bool hasLeft) { m_state.IsTagOutEnd = hasLeft; }

    DominantSkillType DominantSkillRank() const { return m_state.dominantSkillType; }

    void SetDominantSkillRank(DominantSkillType rank) { m_state.dominantSkillType = rank; }

    AnimationState ReservedAnimationState() const { return m_state.reservedAnimationState; }

    void SetReservedAnimationState(AnimationState state) { m_state.reservedAnimationState = state; }

    // The normalised times from which an evasion ends early.
    float RollTiming() const { return m_state.RollTiming; }

    float BackStepTiming() const { return m_state.BackStepTiming; }

    float RollTimingCombo() const { return m_state.RollTimingCombo; }

    float RollTimingSkill() const { return m_state.RollTimingSkill; }

    // Acting.

    // Is null between skills, and without a battle component.
    Skill* currentSkill() { return WithoutConst(std::as_const(*this).currentSkill()); }

    const Skill* currentSkill() const;

    virtual bool Attack(AnimationState, bool /*isLinked*/) { return false; }

    virtual void Run() {}

    virtual void StopRun() {}

    virtual void Speed(float) {}

    // Is refused while the actor holds a projectile whose UseAttach is false.
    void SetAttachProjectile(Projectile* projectile);

    Projectile* AttachProjectile() { return m_state.attachProjectile; }

    const Projectile* AttachProjectile() const { return m_state.attachProjectile; }

    // The follow-up impact that hangs on the actor, or null.
    SkillAdditionImpact* SkillAdditionImpactEffect() { return m_state.skillAdditionImpactEffect; }

    const SkillAdditionImpact* SkillAdditionImpactEffect() const { return m_state.skillAdditionImpactEffect; }

    void SetSkillAdditionImpactEffect(SkillAdditionImpact* followUp);

    // These convert between the actor's space and the world, and ignore the roll about the forward axis.
    Vec3 TransformVector(Vec3 vector) const;
    Vec3 TransformDirection(Vec3 direction) const;
    Vec3 InverseTransformVector(Vec3 vector) const;

    // Timers. Each getter returns null when the initializer didn't add that timer.

    void AddTimer(TimerType type) { m_timerList.Add(type); }

    // Starts the timer over. OnTimerEnd says what follows.
    void StartTimer(TimerType type, float seconds) { m_timerList.Start(type, seconds); }

    Timer* GetTimer(TimerType type) { return m_timerList.Get(type); }

    const Timer* GetTimer(TimerType type) const { return m_timerList.Get(type); }

    Timer* ComboCountKeepTimer() { return GetTimer(TimerType::ComboCountKeep); }

    const Timer* ComboCountKeepTimer() const { return GetTimer(TimerType::ComboCountKeep); }

    Timer* ComboLinkedKeepTimer() { return GetTimer(TimerType::ComboLinkedKeep); }

    const Timer* ComboLinkedKeepTimer() const { return GetTimer(TimerType::ComboLinkedKeep); }

    Timer* DamagedTimer() { return GetTimer(TimerType::Damaged); }

    const Timer* DamagedTimer() const { return GetTimer(TimerType::Damaged); }

    Timer* GuardCounterTimer() { return GetTimer(TimerType::GuardCounter); }

    const Timer* GuardCounterTimer() const { return GetTimer(TimerType::GuardCounter); }

    Timer* DownRecoverTimer() { return GetTimer(TimerType::DownRecover); }

    const Timer* DownRecoverTimer() const { return GetTimer(TimerType::DownRecover); }

    Timer* KnockDownTimer() { return GetTimer(TimerType::KnockDown); }

    const Timer* KnockDownTimer() const { return GetTimer(TimerType::KnockDown); }

    // Stops and resets all timers but the roll's.
    void ResetTimer();

    // Reports the roll's cool time to the pad.
    void ProcessTimer();

    // Damage, hit points and death.

    virtual Fixed64 MaxHp() const { return 1; }

    virtual Fixed64 currentHp() const { return m_state.currentHP; }

    // Is between 0 and 1.
    Fixed64 normalizedHp() const;

    // Clamps to limitMinimumHp, which mostly lies below 0, and to MaxHp. Does nothing to an immortal actor.
    virtual void SetCurrentHP(Fixed64 value);

    // Writes the hit points without any check.
    void SyncHP(Fixed64 value) { m_state.currentHP = value; }

    void ResetLimitMinimumHp() { limitMinimumHp = Fixed64::MinValue; }

    virtual void OnDamage(Actor* attacker, SkillImpactInfo* impactInfo, Fixed64 damage, bool isCritical, bool isGuard);

    // Flashes the body and tells the HUD. ApplyDamage has lowered the hit points already.
    void DamageApply(SkillImpactInfo* impactInfo, Fixed64 damage, bool isCritical, bool isGuard);
    virtual void ShowDamageText(float damage, bool isCritical, bool isGuard, SkillImpactInfo* impactInfo);

    virtual void CalculateGuardDamage(Actor* /*attacker*/, Actor* /*target*/, Fixed64& /*damage*/) {}

    virtual void OnDeadCheck(Actor* /*attacker*/, Skill*) {}

    virtual void OnDead();

    // An impact that isn't null also becomes the last damaging one.
    void SetDamagedSkillImpactInfo(SkillImpactInfo* impact);

    // The latest hit, or null once a reaction has ended. A hit that was guarded or caused no reaction stays until the
    // next reaction ends.
    SkillImpactInfo* DamagedSkillImpactInfo() { return m_state.damagedSkillImpactInfo; }

    const SkillImpactInfo* DamagedSkillImpactInfo() const { return m_state.damagedSkillImpactInfo; }

    SkillImpactInfo* LastDamagedSkillImpactInfo() { return m_state.lastDamagedSkillImpactInfo; }

    const SkillImpactInfo* LastDamagedSkillImpactInfo() const { return m_state.lastDamagedSkillImpactInfo; }

    void ForgetLastDamagedSkillImpactInfo() { m_state.lastDamagedSkillImpactInfo = nullptr; }

    void SetLastDamagedSkill(Skill* skill);

    // The hits since the last reset.
    int32_t DamageCount() const { return m_state.damageCount; }

    void SetDamageCount(int32_t count) { m_state.damageCount = count; }

    float DamagedDelay() const { return m_state.damagedDelay; }

    void SetDamagedDelay(float seconds) { m_state.damagedDelay = seconds; }

    bool IsAlreadyDead() const { return m_state.isAlreadyDead; }

    void ForgetDeathReport() { m_state.IsOnDead = false; }

    void ResetGuardCount() { GuardCount = 0; }

    void ResetNoGuardDamageCount() { NoGuardDamageCount = 0; }

    void SetHpLessActiveAbility();

    // Makes the bonus that is on at low hit points. Returns null when the mode's setting is missing or malformed.
    std::unique_ptr<AbilityStat> CreateHpLessAbility(GameInfoModeType type, BattleStat stat);

    // Rolling, falling and being grabbed.

    void InitializeRoll();
    void StartRollCoolTime();
    void EndRollCoolTime();
    bool IsRollCoolTimeEnd() const;
    void StartKnockDownTimer();
    void StartDownRecoverTimer();

    bool IsStartDownTimer() const { return m_state.isStartDownTimer; }

    void ResetStartDownTimer() { m_state.isStartDownTimer = false; }

    // How long the next knock-down lasts at least.
    void SetKnockDownKeepTime(float seconds) { m_state.KnockDownKeepTime = seconds; }

    void EndOfDownRecoverTimer();

    // Throws a falling body up again. Returns false when the actor wasn't flying.
    virtual bool Bounce(Vec3 velocity);

    void ResetDrag();
    void CastingFloatBounce();

    // Returns true when the actor lets the message's grab take it.
    bool DoCatch(const Telegram& msg);

    // Tells whether a grab would take hold of the actor.
    bool IsCatchable() const { return EnableReaction() && !HasCondition(ActorConditions::Catched); }

    // Puts a fighter whose grab has failed back to idle.
    static void RefuseCatch(Actor* grabber);

    // Hit delay: the short slow-down after a hit. Times are in seconds.

    virtual void HitDelayAnimation(float time, float speed, bool applyMoveSpeed, bool isChangeAnimationCameraSpeed);

    // Callers start at index 1. The list belongs to an impact, and must live until the round ends.
    void HitDelayAnimationGraph(std::span<const AnimationCurveNode> list, bool applyMoveSpeed,
                                bool isChangeAnimationCameraSpeed, int32_t index);
    void HitDelayAnimationGraphPost(std::span<const AnimationCurveNode> list, bool applyMoveSpeed,
                                    bool isChangeAnimationCameraSpeed, int32_t index, float prevAdjustDeltaTime,
                                    AnimationSpeedAuth auth);
    void HitdelayAnimationSpeedChange(float speed, AnimationSpeedAuth& auth, float& prevAdjustDeltaTime,
                                      bool applyMoveSpeed, bool isChangeAnimationCameraSpeed);
    void RestoreAnimationSpeed(float prevAdjustDeltaTime, bool applyMoveSpeed, AnimationSpeedAuth auth);

    // Ends all slow-downs at once, unless the actor is frozen.
    virtual void ResetHitDelayAnimation();

    void ResetSkillCasting();
    static float GetHitDelaySpeed(float speed);
    void RefreshSkillEffectAnimationSpeed();

    virtual bool HitDelayConditionCheck() const { return true; }

    virtual void ChangeAnimationCameraSpeed(float) {}

    // Targeting and facing.

    Actor* Target() { return m_state._target; }

    const Actor* Target() const { return m_state._target; }

    Actor* Attacker() { return m_state._attacker; }

    const Actor* Attacker() const { return m_state._attacker; }

    BaseEntity* LookAlwaysTarget() { return m_state.lookAlwaysTarget; }

    const BaseEntity* LookAlwaysTarget() const { return m_state.lookAlwaysTarget; }

    bool HasTarget() const { return Target(); }

    bool HasLookAlwaysTarget() const { return LookAlwaysTarget(); }

    // The previous target forgets its attacker.
    void SetTarget(Actor* newTarget);

    void SetAttacker(Actor* attacker) { m_state._attacker = attacker; }

    // Ignores null while the actor fights; use ClearLookAlwaysTarget then.
    void SetTargetToLookAlways(BaseEntity* target);

    void ClearLookAlwaysTarget() { m_state.lookAlwaysTarget = nullptr; }

    void SetAutoTargeting();

    // Turns the actor for a camera shot, until the skill ends or RestoreDirection is called.
    void FixDirection(Movement_Direction dir);

    // Turns the actor back. Does nothing unless its direction is fixed.
    void RestoreDirection();

    virtual void LookAt(BaseEntity* target);
    virtual void LookAt(Vec3 dir);
    void LookAtTarget();
    void LookAtAlwaysTarget();
    void SetForwardValue(float forward);
    void ProcessLookAlways();
    void UpdateSpeedTweak();
    void CancelMoveForSkillCasting(bool isStopRun);

    // Actors never run up to their target before a skill.
    bool CheckMoveForSkillCasting(AnimationState, bool /*isLinked*/) const { return false; }

    bool CheckMoveForSkillCasting(Skill*, bool /*isLinked*/) const { return false; }

    // Colliders, visibility, pets and node effects.

    virtual void InitializeCollider();

    // Returns the capsule that hit volumes test, or null.
    Collider* ActorCollider();

    void SwitchActorCollider(bool enable);

    // With `isIgnoreSkilCollider`, the colliders of skill effects stay as they are.
    void SwitchColliders(bool set, bool isIgnoreSkilCollider);

    // Switches the colliders and the movement together.
    virtual void ActiveCollider(bool flag);

    void RefreshColliderPosition();
    void ResetPosition(Vec3 position) override;

    bool VisibleMesh() const { return m_visibleMesh; }

    void SetVisibleMesh(bool visible);
    virtual void SetHide(bool hide, bool includeInactive);
    void VisibleShadow(bool visible);

    void ResetShadow() {}

    // Takes the actor out of the fight and hides it, or brings it back. Meanwhile it neither moves nor obeys, and can't
    // be targeted. SetVisibleMesh changes only its looks. With `isCollider` it switches the colliders too.
    // `aiController` is not used.
    void SetActorVisible(bool visible, bool isCollider, bool aiController);

    void SetActiveObject(bool isActive);

    void SetEnemyLayers(int32_t mask) { m_enemyLayers = mask; }

    void SetPet(const std::vector<Ref<Pet>>& pets);
    void ApplyRootSlope(bool flag);
    void NodeEffectInitialize(int32_t index);
    ActorNodeEffect* GetActorNodeEffect();

    static void InitParticleSystemShapeMesh(SceneObject* owner, SceneObject* effect);

    // Runs the initializer's animation and pelvis steps again. The arguments are not used.
    void ResetAnimationDriver(AnimatorController* controller, std::string_view setName);

    // Model presets and meshes.

    virtual ModelPreset* GetModelPreset() { return nullptr; }

    virtual SceneObject* GetOriginModelPreset() const { return nullptr; }

    // Is -1 without a preset.
    int32_t GetModelPresetIndex() const;

    void ChangeModelPreset(int32_t presetIndex);
    void SetMesh(SceneObject* mesh);
    Quat GetRootRotation() const;
    Quat GetRootRotationInvert() const;
    void InitializeTextureVariation(SceneObject* holder);

    // Is null for an index outside the preset's textures.
    Texture* GetTextureVariation(int32_t index) const;

    // Mirroring. ActorMirror says what each of these does.

    virtual void CreateInvertedMesh() { mirror.CreateInvertedMesh(); }

    virtual void ChangeToInvertedMesh() { mirror.ChangeToInvertedMesh(); }

    virtual void ChangeToOriginMesh() { mirror.ChangeToOriginMesh(); }

    void InitTextureInverter() { mirror.InitTextureInverter(); }

    void ApplyTextureInverter(Movement_Direction dir) { mirror.ApplyTextureInverter(dir); }

    void SetInverseMaterial(Movement_Direction dir) { mirror.SetInverseMaterial(dir); }

    void InitializeInverseTextureVariation(SceneObject* holder) { mirror.InitializeInverseTextureVariation(holder); }

    // Renderers and sounds. `materials` and `voices` have the rest.

    void SetRenderer(std::span<const Ref<Renderer>> renderers) override { materials.SetRenderer(renderers); }

    // Includes the pets.
    void SetRendererLayer(int32_t layer);

    virtual std::string_view GetHitSoundGroupType() const { return "human"; }

    // Nothing calls these yet.

    SceneObject* AddMesh(SceneObject* mesh, AnimatorController* controller, AnimationState animationState,
                         AnimationClip* clip, AnimationClip* idleBattle);

    // A duel sends inputs, and no damage.
    void RecvHPPacket(Actor* attacker, Fixed64 damage);

    bool CheckInCameraRange() const;

    virtual std::string TemplateName() const { return {}; }

    virtual int32_t PassiveBuffGroup() const { return 0; }

    virtual void SetReactionProjectileEnable(bool enable) { m_reactionProjectileEnable = enable; }

    virtual bool IsShieldBroken() const { return false; }

    virtual void SetShieldBroken(bool) {}

    void SetCancelRigid(bool value) { m_state.isCancelRigid = value; }

    virtual void TurnAround() {}

    virtual void TouchInteraction() {}

    virtual void Kill() { SetCurrentHP(0); }

    virtual bool CheckAnotherTargetInSight() const { return false; }

    void SetBornLayer(int32_t layer) { m_inbornLayer = layer; }

    SceneObject* GetActorOriginNodeEffect() const { return m_actorNodeEffect; }

    ActorMaterials materials{*this};
    ActorVoices voices{*this};
    ActorMirror mirror{*this};

    // The set-up makes these parts.
    Part<Battle> battle;
    Part<ActorAnimationDriver> animationDriver;
    Part<AnimationEffectController> animEffectController;
    Part<InputController> inputController;
    Part<Transform> pelvis;
    Part<Transform> biped;
    Part<Transform> HeadNode;
    Part<Transform> NameNode;
    float HeadHeight = 0;
    std::unique_ptr<CatchActor> m_catchActor;
    std::unique_ptr<::DamagedComboManager> DamagedComboManager;
    std::unique_ptr<::AbilityManager> AbilityManager;
    std::vector<Part<Pet>> m_petList;

    // A hit delivers its damage through this. It is empty for an actor that can't be hurt.
    DamageCallback onDamage;

    // These are set before a round and don't change in it.
    Fixed64 limitMinimumHp;
    bool Immotal = false;
    bool isTargetting = true;
    bool m_isRemoted = false; // never true, not even for the opponent: each client simulates both sides
    ids::ComboToActionType ComboToActionType{};
    Fixed64 RollCooltime;            // seconds
    float EmergencyRollCooltime = 0; // seconds
    RollActionData RollData;
    RollActionData EscapeRollData;
    Part<AnimationEffect> RollAnimationEffect;
    Part<SkillMove> RollSkillMove;
    int32_t m_inbornLayer = -1;
    int32_t m_enemyLayers = 0; // nothing reads this yet
    float m_sight = 0;         // nor this

    // The tutorial counts received hits with these. A rollback doesn't take them back.
    int32_t GuardCount = 0;
    int32_t NoGuardDamageCount = 0;

    // The body, as the model preset has built it.
    Part<SceneObject> m_meshMain;
    Part<Transform> m_trBip001;
    Part<Collider> m_actorCollider;
    Part<Transform> m_trActorCollider;
    Part<ModelPreset> m_instanceModelPreset;
    Part<ActorNodeEffect> m_nodeEffectInstance;
    Ref<TextureVariation> m_textureVariation;

    // The template sets these.
    Part<Transform> m_meshRoot;
    Ref<SceneObject> m_actorNodeEffect;
    Ref<SceneObject> m_defaultPet; // the template of the pet that comes with the actor

    // The name of the node that the pet follows.
    std::string m_defaultPetPos;

    // The hit delay of an actor that doesn't react to hits.
    float m_superArmorHitDelaySpeed = 0;        // animation speed
    float m_superArmorHitDelayDuration = 0.05f; // seconds

    float gravityWeightValue = 0;     // the mass that is taken off around the top of a flight
    float reduceDragFromAirborne = 0; // the share of the drag that is taken off in the air
    float m_agentSizeRadius = 0.25f;  // metres; how near the opponent can come

    // Colliders and movement stay off.
    bool isMapMonster = false;

    // The actor's own hit sounds play even when an impact asks for a special one.
    bool m_useCriSound = false;

    FIELDS_OF(Actor, MovingEntity, m_meshRoot, m_actorNodeEffect, m_defaultPet, m_defaultPetPos,
              m_superArmorHitDelaySpeed, m_superArmorHitDelayDuration, gravityWeightValue, reduceDragFromAirborne,
              m_agentSizeRadius, isMapMonster, m_useCriSound)

protected:
    CharacterMemento m_state;

    // Returns the actor's preset, or else a new one from GetOriginModelPreset, or an empty one without that.
    ModelPreset* GetOrMakeModelPreset();

    virtual void OnTimerEnd(TimerType type);

    TimerList m_timerList{[this](TimerType type) { OnTimerEnd(type); }};
    Fixed64 m_ownBattlePower;
    bool m_reactionProjectileEnable = false;
    bool m_isReleased = false;

private:
    template <class T, class Slot>
    T* AddPart(Part<Slot>& slot)
    {
        T* part = object->GetOrAdd<T>();
        slot = part;
        return part;
    }

    void ReleaseBody();
    void ReleaseCombat();
    void DestroyPets();
    void AttachCapsule();

    std::unique_ptr<SmootherVector3> m_smoother;
    RoutineHandle m_processMoveForSkillCasting;

    bool m_visibleMesh = false;
    std::vector<Ref<SceneObject>> m_addPresetList;
};
