#pragma once
#include "battle/combat/controllers/BattleMemento.h"
#include "core/ids/battle.h"
#include "core/ids/core.h"
#include "engine/scene/Component.h"

#include <deque>

// An actor's combat component. It owns the skills, casts them, keeps what was pressed meanwhile, and resolves every hit
// that they land.
class Battle : public Component {
public:
    using SkillGrade = ids::Battle_SkillGrade;
    using HitCallback = ::HitCallback;
    using DamageCallback = ::DamageCallback;

    // Set-up.

    virtual void Initialize(Actor* owner);
    virtual void InitTimer(BaseEntity* entity);

    virtual void Reset() {}

    virtual void Release();
    void ReleaseEffectObject();

    // Collects the skills of the set that SkillSetGrade names.
    void RefreshSkills();

    void SetSkillGrade(Character* character);
    void ApplyAbility();
    void InitSkillCoolTime();

    Actor* owner() { return m_owner; }

    const Actor* owner() const { return m_owner; }

    std::vector<Part<Skill>>& skillList() { return m_skills; }

    const std::vector<Part<Skill>>& skillList() const { return m_skills; }

    Skill* currentSkill() { return m_state.currentSKill; }

    const Skill* currentSkill() const { return m_state.currentSKill; }

    void SetCurrentSkill(Skill* skill);

    Fixed64 AttackSpeed() const;

    // These are null before InitTimer. Only fighters recover guard points. Nothing starts GuardTimer and
    // SuperArmorCrashTimer.
    Timer* GuardCrashTimer() { return m_timerList.Get(TimerType::GuardCrash); }

    const Timer* GuardCrashTimer() const { return m_timerList.Get(TimerType::GuardCrash); }

    Timer* SuperArmorCrashTimer() { return m_timerList.Get(TimerType::SuperArmorCrash); }

    const Timer* SuperArmorCrashTimer() const { return m_timerList.Get(TimerType::SuperArmorCrash); }

    Timer* GuardTimer() { return m_timerList.Get(TimerType::Guard); }

    const Timer* GuardTimer() const { return m_timerList.Get(TimerType::Guard); }

    Timer* GuardPointRecoveryTimer() { return m_timerList.Get(TimerType::GuardPointRecovery); }

    const Timer* GuardPointRecoveryTimer() const { return m_timerList.Get(TimerType::GuardPointRecovery); }

    // Finding skills. Each returns the first match, or null.

    Skill* GetSkill(AnimationState state) { return WithoutConst(std::as_const(*this).GetSkill(state)); }

    const Skill* GetSkill(AnimationState state) const;

    Skill* GetSkill(std::string_view skillIndexString)
    {
        return WithoutConst(std::as_const(*this).GetSkill(skillIndexString));
    }

    const Skill* GetSkill(std::string_view skillIndexString) const;

    Skill* GetSkill(int32_t skillIndex) { return WithoutConst(std::as_const(*this).GetSkill(skillIndex)); }

    const Skill* GetSkill(int32_t skillIndex) const;

    Skill* GetSkillByTableIndex(std::string_view skillIndexString)
    {
        return WithoutConst(std::as_const(*this).GetSkillByTableIndex(skillIndexString));
    }

    const Skill* GetSkillByTableIndex(std::string_view skillIndexString) const;

    Skill* GetComboSkill() { return WithoutConst(std::as_const(*this).GetComboSkill()); }

    const Skill* GetComboSkill() const;

    Skill* GetSkillBySlotType(SkillSlotType slot)
    {
        return WithoutConst(std::as_const(*this).GetSkillBySlotType(slot));
    }

    const Skill* GetSkillBySlotType(SkillSlotType slot) const;

    Skill* GetChargingSkill(const Skill* rootSkill, ChargingSkillType type)
    {
        return WithoutConst(std::as_const(*this).GetChargingSkill(rootSkill, type));
    }

    const Skill* GetChargingSkill(const Skill* rootSkill, ChargingSkillType type) const;

    Skill* GetLinkedBaseSkill(const Skill* linkedSkill)
    {
        return WithoutConst(std::as_const(*this).GetLinkedBaseSkill(linkedSkill));
    }

    const Skill* GetLinkedBaseSkill(const Skill* linkedSkill) const;

    // Casting.

    // An open combo window may cast the combo's next step instead. Null does nothing.
    virtual void CastingSkill(Skill* skill, bool isLinked);

    // Tells whether there is a current skill afterwards.
    bool CastingSkill(AnimationState state, bool isLinked);

    // Starts the skill, unless a rule of the duel forbids it now, and takes its cost.
    virtual void InnerCasting(Skill* skill, bool isLinked);

    // Runs when the current skill has ended, been cancelled or gone on to a linked one.
    virtual void EndOfSkill(AnimationState state, bool isLinkedCasting);
    bool CheckPVPIgnoreCastingState(Skill* skill) const;
    void CancelCurrentSkill();
    void CheckCancelSkillInFloatBounce();
    void CheckCastingInputKeyLinkedSkill(AnimationState state);

    // Counts the skill in the fighter's record.
    void SetInGameData(Skill* skill);

    void CheckKeepComboAttack(Skill*& skill);
    bool IsKeepingComboAttack() const;
    void SetKeepComboAttack(Skill* skill);
    void ResetKeepComboAttack();
    void SetAttackStartSkill(Skill* skill);

    // The skill that was pressed during another one. MAX means none.
    AnimationState ReservedSkill() const { return m_state.reservedSkill; }

    void SetReservedSkill(AnimationState state) { m_state.reservedSkill = state; }

    // Counts the taps on the attack button during a combo that has a blow left for them. Call this in each frame of a
    // skill.
    void WatchAttackButton(bool isHeld);

    // The taps that still wait for their blow.
    int32_t ComboTaps() const { return m_state.comboTaps; }

    void TakeComboTap() { m_state.comboTaps = std::max(m_state.comboTaps - 1, 0); }

    void ForgetComboTaps() { m_state.comboTaps = 0; }

    // Rolls and dodges that are pressed during a skill.

    void SetReservedAction(AnimationState state);

    void ResetReservesAction();

    // Also forgets the reserved skill, and the taps that wait for their blow.
    void ClearReservedData();

    // These tell whether the escape was asked for in the air, and forget it.
    bool TakeAirborneRoll() { return std::exchange(m_state.airborneRolling, false); }

    bool TakeAirborneDodge() { return std::exchange(m_state.airborneDodge, false); }

    // Performs the reserved action if the skill allows it by now, and tells whether it did.
    bool CheckReservedAction();

    Movement_Direction RollDirection() const;

    // The emergency roll, out of a hit. Times are in seconds of the game clock.

    virtual bool isEndOfCooltimeRoll() const { return true; }

    bool IsEmergencyRoll() const { return m_state.IsEmergencyRoll; }

    void SetEmergencyRoll(bool value);

    void SetEmergencyRollTime(float time) { m_state.lastRollTime = time; }

    // Moves the last emergency roll into the past. Call it when the game clock starts over.
    void ShiftEmergencyRollTime(float seconds) { m_state.lastRollTime -= seconds; }

    // The time since the last emergency roll.
    float GetEmergencyRollTime() const;

    void ResetEscapeRollCoolTime();
    void ShowEmergencyRollCoolTime();
    void HideEscapeRollCoolTime();
    void CreateEmergencyRollEffect();
    void PlayEmergencyRoolSound();

    // Projectiles are told apart by their ids. Null is ignored.
    void AddProjectile(Projectile* projectile);
    void RemoveProjectile(Projectile* projectile);

    // Resolving a hit, on the attacker's component.

    // Runs once for each target that a hit volume of the skill reaches. Works out guard and damage, and hands the hit
    // to the target.
    virtual void OnHit(Actor* hitedTarget, Skill* skill, SkillImpactInfo* impactInfo);

    // Tells whether the target guards this hit. A volume that breaks guards never asks.
    virtual bool CalculateGuard(Actor* target, SkillImpactInfo* impact) const;
    bool CalculateCritical() const;
    Fixed64 CalculateDamage(Actor* target, Skill* skill, SkillImpactInfo* impact, Fixed64 attack,
                            bool isCritical) const;
    static Fixed64 CalculateDefense(Actor* attacker, Actor* target);
    DominantSkillType CalculateDominantTarget(Actor* target, SkillImpactInfo* impact) const;
    Vec3 CalculateForce(Actor* target, SkillImpactInfo* impact, bool guard);
    void CalculateForce(Actor* target, SkillImpactInfo* impact, Vec3& position, Vec3& force);
    void HitProcess(Actor* target, SkillImpactInfo* impact, Vec3 position, Vec3 force, Fixed64 damage, bool isCritical);
    void OnHitProcessGuard(Actor* target, SkillImpactInfo* impact, Vec3 force, Fixed64 damage, bool isCritical);
    void ApplyCameraEffectOnHit(SkillImpactInfo* impact);
    void PlayHitSound(Actor* target, SkillImpactInfo* impact);
    void ShowHitEffect(Actor* target, SkillImpactInfo* impact);
    void ApplyHitDelay(Actor* target, SkillImpactInfo* impact);
    void ApplyForce(Actor* target, SkillImpactInfo* impact, Vec3 position, Vec3 force);
    static bool TrySetFixedPosition(Actor* target, Vec3 position);
    static bool IsForceAble(Actor* target, SkillImpactInfo* impact);
    static void GuardDamageSound(float volume);

    // Tells whether the options let this skill move the camera.
    static bool UseCameraEffect(Skill* skill);

    // Taking a hit, on the victim's component.

    int32_t LastGuardFrame() const { return m_state.lastGuardFrame; }

    void SetLastGuardFrame(int32_t frame) { m_state.lastGuardFrame = frame; }

    virtual void StartGuardCrashDamaged(Vec3 /*offset*/) {}

    virtual void StartGuardPointRecovery(Fixed64 /*delay*/) {}

    void StartGuardCrashAction(Vec3 offset);
    void CreateGuardCrashEffect(Vec3 offset, Actor* actor);
    void EndGuardCrash();
    void CatchProcess(SkillImpactInfo* impact);

    // Tells whether the actor's last attacker is in a finish or an ultimate.
    static bool IsAttackerSkillSpecialSkill(Actor* actor);

    // Nothing calls these yet.

    // Returns the first match, or null.
    Skill* GetSkillByTableIndexHash(int32_t hash)
    {
        return WithoutConst(std::as_const(*this).GetSkillByTableIndexHash(hash));
    }

    const Skill* GetSkillByTableIndexHash(int32_t hash) const;

    void UpdateAttachEffectPosition();
    void SkillUseIngameTime(bool enable);
    void ResetGuardTime(float additiveTime);
    void IncreaseTimerSetValue(float seconds);
    static Fixed64 CalculateAttack(Actor* attacker, Actor* target, Skill* skill, Fixed64 attack, Fixed64 ratio,
                                   bool isCritical);
    Fixed64 ApplyDamageRatio(Fixed64 damage, Actor* target, Skill* skill, SkillImpactInfo* impact) const;
    void EnqueuePatternSkill(Skill* skill);

    // Returns null when the queue is empty.
    Skill* DequeuePatternSkill();

    bool IsEmptyPatternSkills() const { return m_patternSkills.empty(); }

    void ClearPatternSkills() { m_patternSkills.clear(); }

    void SetReservedActionDir(Movement_Direction dir) { m_state.reservedActionDir = dir; }

    virtual float remainCooltimeRoll() const { return 0; }

    virtual void StartSuperArmorCrashDamaged(SkillImpactInfo*) {}

    SkillGrade SkillSetGrade{};

    // The duel sets these between rounds.
    bool LoseDuelMode = false;
    bool WinDuelMode = false;

    int64_t willTagCharacter = 0; // the game doesn't read this

protected:
    BattleMemento m_state;

    using SkillDataLookup = std::function<const ISkillData*(std::string_view indexString)>;

    // Tells whether skills in this state take their row from the table of all skills instead of the fighter's own.
    static bool UsesCommonSkillTable(AnimationState state);

    // Sets up one skill, and binds its hits and its end to this component.
    void BindSkill(Skill* skill, const SkillDataLookup& lookUp, AnimationState rootState);

    // Destroys the skills that were not set up.
    void OptimizeSkills();

    Ref<Actor> m_owner;

    // Is null for a pet.
    Ref<Character> m_character;

    std::vector<Part<Skill>> m_skills;
    virtual void OnTimerEnd(TimerType type);

    TimerList m_timerList{[this](TimerType type) { OnTimerEnd(type); }};

private:
    // These do nothing when the frame runs again. The spark is shown by ShowHitEffect.
    void ShowBlow(Actor& target, SkillImpactInfo& impact);
    void ShowBlockedBlow(const Actor& target, const SkillImpactInfo& impact);

    // Counts the hit in the target's chain of received moves, and returns its damage before any guard.
    Fixed64 RollDamage(Actor* target, Skill* skill, SkillImpactInfo* impact, bool isCritical);

    // Shows a pooled effect just in front of the body, as the camera sees it. Returns null when it isn't loaded.
    static SceneObject* ShowEffectOnBody(std::string_view path, const Actor& actor, Vec3 offset);

    std::vector<Ref<Projectile>> m_projectileList; // the game doesn't read this
    std::deque<Ref<Skill>> m_patternSkills;
    Ref<SceneObject> m_guardCrashEffectGo;
    Ref<SceneObject> m_emergencyRollEffectGo;
    Ref<SceneObject> m_disableGuardEffectGo;      // nothing sets this yet
    Ref<SceneObject> m_disableSuperArmorEffectGo; // nothing sets this yet
};
