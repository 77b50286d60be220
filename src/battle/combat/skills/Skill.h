#pragma once
#include "battle/combat/skills/SkillBaseInfoMemento.h"
#include "data/tables/fighters/SkillSetInfo.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <memory>

class SkillPath;

// One move of a fighter: a template whose children are its hits, steps and effects. Normalised times run from 0 to 1
// over one pass of its timeline.
class Skill : public Component {
public:
    // One step of a combo. The next step is the skill's next action or, after the last one, its linked skill. So far
    // each skill has only one action.
    struct Action {
        float m_startFrame = 0;         // where the clip starts
        float m_endFrame = 0;           // from here on the next step follows if it has been asked for
        float m_linkedStartFrame = 0;   // where the clip starts when the skill is cast as a linked one
        float m_preInputStartFrame = 0; // from here on a press counts for the next step
        float m_preInputEndFrame = 0;   // until here
        float m_animationSpeed = 1;     // a factor

        // Plays when the step ends.
        AnimationState m_endAnimation = AnimationState::Idle_Battle;

        // Initialize computes these normalised times from the frames.
        float m_startTime = 0;
        float m_endTime = 0;
        float m_linkedStartTime = 0;
        float m_preInputStartTime = 0;
        float m_preInputEndTime = 0;

        void Initialize(float totalFrame);

        FIELDS(Action, m_startFrame, m_endFrame, m_linkedStartFrame, m_preInputStartFrame, m_preInputEndFrame,
               m_animationSpeed, m_endAnimation, m_startTime, m_endTime, m_linkedStartTime, m_preInputStartTime,
               m_preInputEndTime)
    };

    // The skill that is cast once the button has been held for so long.
    struct ChargingSkillInfo {
        float m_chargeTime = 0; // seconds
        Ref<Skill> m_skill;
        FIELDS(ChargingSkillInfo, m_chargeTime, m_skill)
    };

    Skill();
    ~Skill() override;

    // Set-up.

    // `data` is null for a skill without a table row. `rootState` is the state of the chain's first skill.
    virtual void Initialize(IActorAnimation* animation, EndOfSkillCallback endOfSkill, HitCallback onHit,
                            const ISkillData* data, AnimationState rootState);

    void OnCreated() override;
    void Release();
    void EffectPreload();
    void SetLoopInfo(SkillLoopType type, float value);
    void CreateAbility();
    void ApplyAbility();
    void AddEffect(SkillEffectBase* effect);
    void RemoveEffect(SkillEffectBase* effect);

    // The effect itself calls these when it joins the skill.
    void InitializeImpact(SkillImpactInfo* impact);
    void InitializeSkillEffectProjectile(SkillEffectProjectile* effect);

    // Returns the position in m_allEffects, or -1.
    int32_t FindEffectIndex(const SkillEffectBase* effect) const;

    // Is null when no actor lies above the skill.
    Actor* Owner() { return WithoutConst(std::as_const(*this).Owner()); }

    const Actor* Owner() const;

    // Follows the parents up to the chain's first skill.
    Skill* RootSkill() { return WithoutConst(std::as_const(*this).RootSkill()); }

    const Skill* RootSkill() const;

    // The state of the button that casts this skill: the root's for a linked follow-up.
    AnimationState state() const;

    const ISkillData* skillData() const { return m_data; }

    ISkillFrameUpdater* skillAnimation() const { return m_skillAnimation.get(); }

    const std::vector<Ref<SkillEffectBase>>& CastingEffects() const { return m_castingEffects; }

    bool IsInitialized() const { return m_isInitialized; }

    float SkillAnimationTime() const;
    float SkillAnimationTotalFrame() const;
    float SkillAnimationFrameRate() const;
    float ImpactTotalRatio() const;

    // Is negative for a skill without hit volumes and projectiles, or if the first one sets no start frame.
    float FirstImpactFrame() const;

    bool ExistImpactOrProjectile() const;
    bool IsRootChargingSkill() const;
    bool IsLeafChargingSkill() const;
    bool IsChargingLoop() const;

    // Casting.

    // Does nothing while casting, or when CheckCastingCondition fails.
    void Casting(bool isLinked);

    void LocalUpdate();
    void LocalLateUpdate();

    // Ends the cast now. `isLinked` keeps what the chain's next skill needs held. `isEnd` changes nothing.
    // Does nothing unless casting.
    void CancelSkill(bool isEnd, bool isLinked);

    // The last handler in the time source's chain.
    void EndOfSkill(AnimationState state, bool isLinkedCasting);
    void Reset();
    void PlayAnimation(bool isLinked);
    void PlayEffect();
    void PlayEndAnimation();
    void CheckPreInput();
    void CheckForceCancel();
    void ReleaseInputHold();
    void OnHit(BaseEntity* target, Skill* skill, SkillImpactInfo* impact);

    // These tell how this skill ranks against the other's. Up means that this one prevails, as it does over null.
    DominantSkillType CheckDominantSkill(Actor* target) const;
    DominantSkillType CheckDominantSkill(const Skill* targetSkill) const;

    void AddSkillSoundHash(int32_t hash);
    void StopSkillSoundAll();
    void AddProjectile(int32_t id);
    void RemoveProjectile(int32_t id);

    void SetActionAnimationSpeed(int32_t actionIndex);
    void SetSpeedAtTime();
    void SetHitDelay();
    void RevertHitDelay();

    // Times and windows.

    bool isCasting() const { return m_state.isCasting; }

    bool isHited() const { return m_state.isHited; }

    // Returns true for the first hit of a cast.
    bool MarkHitForLog() { return !std::exchange(m_state.isHitedForLog, true); }

    // The skill's latest hit volume has started.
    void SetLastSkillImpactInfo(bool hasStarted) { m_state.lastSkillImpactInfo = hasStarted; }

    // Stops all effects but the one that stops the game.
    void SetStopCastingEffect(bool isStopped) { m_state.stopCastingEffect = isStopped; }

    // False makes the next cast skip its animation and end in its first update.
    void SetEnablePlayAnimationState(bool isEnabled) { m_state.EnablePlayAnimationState = isEnabled; }

    // Tells whether a finish or ultimate pauses the round's clock.
    void SetUseIngameTime(bool pauses) { m_state.useIngameTime = pauses; }

    // The effect that has fixed the skill's target position, or null, and the place that the skill's own effect has
    // fixed. Linked skills read the place after this skill has ended.
    ::SetTargetPosition* SkillTargetPosition() const { return m_state.SkillTargetPosition; }

    void SetSkillTargetPosition(::SetTargetPosition* effect);

    Vec3 MarkedPosition() const { return m_state.targetPosition; }

    void SetMarkedPosition(Vec3 position) { m_state.targetPosition = position; }

    // Is null for a skill without hit volumes.
    SkillImpactInfo* FirstSkillImpact() const { return m_state.firstSkillImpact; }

    // The time within the current pass.
    float NormalizedTime() const;

    int32_t TotalLoopCount() const { return m_state.totalLoopCount; }

    int32_t CurrentLoopCount() const;
    bool IsEndLoop() const;
    bool IsLastLoopSkill() const;
    bool IsIncreasedLoopCount() const;

    // Is null when the index lies outside the list.
    const Action* currentAction() const;

    // The frame in which the last cast ended.
    int32_t CancelFrame() const { return m_state.cancelFrame; }

    // The game clock at the last end.
    void SetLastEndedTime(float time) { m_state.lastEndedTime = time; }

    void ForgetCancelFrame() { m_state.cancelFrame = 0; }

    float ExtraAnimationTime() const;
    float GuardCancelTime() const;
    float PreInputStartTime() const;
    float PreInputEndTime() const;
    bool IsAvailableMoving() const;
    bool IsGuardCancelTime() const;
    bool IsOverEndFrame() const;
    bool IsOverPreInputStartFrame() const;
    virtual bool isAvailablePreInputFromTemplate() const;

    // The skill is a blow of the combo that another blow may follow.
    bool HasNextBlow() const { return state() == AnimationState::Combo && m_linkedSkill; }

    bool isDamageCancel() const;
    bool isIgnoreDominantSkillCancel() const;

    // Values. A skill without a table row gives zeros and empty texts.

    Fixed64 DamageRatio() const;

    // Also raises the follow-ups. A skill that has one halves both values first, except in a combo or a charge.
    void AddDamageValue(Fixed64 value, Fixed64 ratio);

    Fixed64 RagePointUseValueTableData() const;
    Fixed64 RasePointUseValue() const;
    void SetUseRagePointValue(Fixed64 value, Fixed64 ratio);

    void SetMaxModeRasePointUseValue(Fixed64 value) { MaxModeRasePointUseValue = value; }

    Fixed64 RagePointIncValue() const;
    Fixed64 RagePointGuardIncValue() const;
    Fixed64 RagePointAttackerIncValue() const;
    Fixed64 RagePointGuardAttackerIncValue() const;
    Fixed64 GuardPointDecValue() const;

    // Tells whether the owner has the rage points for a cast.
    bool CheckUseGauge() const;

    // Tells whether the owner's hit points are low enough for a cast.
    bool CheckCastingCondition() const;

    int32_t ActiveSkillPriority() const;
    float maxRange() const;
    int32_t tableIndex() const;

    int32_t level() const { return m_level; }

    std::string SkillName() const;

    // Kinds.

    ActiveSkillType activeSkillType() const;
    ids::SkillKindType SkillKindType() const;
    AchievementInGameAction AchievementActionType() const;
    bool IsNormalSkill() const;

    bool IsCombo() const { return m_isCombo; }

    bool IsFinishSkill() const;
    bool IsUltimateSkill() const;
    bool IsFinishOrUlitimateStart() const;
    bool IsEscapeSkill() const;
    bool IsIgnoreCCSkill() const;

    // Cool time, in seconds.

    Fixed64 SkillCoolTime() const;

    // The cool time before bonuses.
    void SetBaseCoolTime(Fixed64 seconds) { m_state.coolTime = seconds; }

    Fixed64 remainCoolTime() const { return m_state.remainCoolTime; }

    bool IsEndOfCoolTime() const;

    // Also tells the HUD.
    void SetRemainCooltime(Fixed64 value);

    void InitCooltime();
    void ResetCooltime();
    void LinkSkillCooltime();
    void SkillCooltimeReset();

    // Rollback. Restore all of a fighter's skills with DeSerializeBaseInfoPre before the first DeSerializeBaseInfo.

    void SetBaseMementoInfo(SkillBaseInfoMemento& memento);

    void DeSerializeBaseInfoPre(bool isCasting) { m_state.isCasting = isCasting; }

    void DeSerializeBaseInfo(const SkillBaseInfoMemento& memento);
    void ReturnRingBuffer();

    // Tells whether a snapshot of this frame holds the effects: while the skill or its root is cast, and in the frame
    // in which it ends. At other times their state means nothing.
    bool HasLiveEffects() const;

    // Nothing calls these yet.

    void RefreshAddons();
    void StageBalanceTableValue(int32_t monsterType, int32_t skillOrder);
    bool HasAnimationCamera() const;
    ids::SkillDirectorType SkillDirectorType() const;
    bool IsChargingSkill() const;
    bool IsDerivedSkill() const;
    bool IsIgnoreStuck() const;
    bool IsShowSkillNameText() const;
    float minRange() const;
    float rightRange() const;
    std::string SkillIndexString() const;

    // Returns the hit volumes with a share of the damage that start later in this pass.
    std::vector<Ref<SkillImpactInfo>> GetRemainSkillImpactInfo() const;

    // Is negative when FirstImpactFrame is.
    float FirstImpactTime() const;

    // Lets the owner attack once and leave the stage.
    Routine StrikerAttack();

    // What is left of the cast, in seconds.
    float remainTime() const;

    // Returns the add-on templates' effects of one type by start frame, for exports.
    template <class T>
    std::vector<Ref<T>> SkillInfoWriterInit() const
    {
        std::vector<Ref<T>> effects;
        for (SceneObject* addon : m_addons)
            if (addon)
                std::ranges::copy(addon->FindAllBelow<T>(Which::All), std::back_inserter(effects));
        std::ranges::stable_sort(effects, {}, [](const Ref<T>& effect) { return effect->m_fStartFrame; });
        return effects;
    }

    void ResetLastLocalPosition(Vec3 position) { m_state.lastLocalPosXZ = position; }

    int32_t CurrentSkillAction() const { return m_state.currentSkillAction; }

    // The damage of the current cast. Nothing reads it.
    Fixed64 TotalDamage;

    // The set-up fills these, and a round doesn't change them.
    AnimationState m_rootAnimationState{};
    Part<Skill> m_parentSkill;
    ids::ChargingSkillType ChargingSkillType{};
    Ref<SkillEffectInputKeyLinkedSkill> InputKeyLinkedSkill;
    Ref<SkillEffectInputKeyHoldLinkedSkill> InputKeyLinkedHoldSkill;
    Ref<SkillEffectProjectile> FirstSkillProjectile;
    bool HasAnimCamera = false;
    bool m_hasThrowProjectile = false;

    // The skill is a step of the plain combo: its object's name contains "Combo".
    bool m_isCombo = false;

    // The skill's effects by their index, with those of the follow-up impacts that its hits leave on a target. Of a
    // projectile's effects it holds the first, and those that launch the next projectile. Linked and derived skills
    // have lists of their own.
    std::vector<Ref<SkillEffectBase>> m_allEffects;

    // The effects that a snapshot keeps, and those that only show something.
    std::vector<Ref<SkillEffectBase>> m_serializeEffects;
    std::vector<Ref<SkillEffectBase>> m_shownEffects;

    HitCallback hitCallback;
    std::function<bool(Fixed64 cost)> checkRagePoint;
    std::function<void(Fixed64 cost)> usingRagePoint;

    // Returns what is left of a cool time one frame later.
    Fixed64 (*pastSkillTime)(Fixed64 remaining) = nullptr;

    Fixed64 SkillDamageIncV;
    Fixed64 SkillDamageIncR;
    Fixed64 RasePointCheckUseValue;
    Fixed64 MaxModeRasePointUseValue;
    Fixed64 UseRagePointValue;
    Fixed64 UseRagePointRatio;

    // The template sets these.
    std::string m_tableIndexString;     // the key of the skill's row in the skill table
    int32_t m_tableIndexStringHash = 0; // 0 means that the set-up computes it from the key
    bool m_showSkillName = false;       // the game doesn't read this
    AnimationState m_animationState{};  // the button that casts the skill; LinkedAttack for a follow-up

    // Without a clip of its own the skill plays the fighter's clip for its state.
    Ref<AnimationClip> m_animationClip;

    // The controller state in which the clip plays.
    AnimationState m_playSkillAnimationState = AnimationState::Attack;

    // A length in seconds, from 0 up, takes the place of the clip. Frames are still those of m_animationClip, if set.
    float m_animationTime = -1;

    bool m_isLoop = false; // the timeline starts over at its end

    // Says what m_loopValue counts. None loops until the skill is cancelled. Then only periodic hit volumes that have
    // m_isLoop, and no end frame, hit after the first pass.
    SkillLoopType m_loopType{};

    // Seconds or repetitions after the first pass, by the loop type. The set-up copies it into the state.
    float m_loopValue = 0;

    bool m_isCharging = false; // the skill charges while its button is held, and m_chargingSkills counts
    std::vector<ChargingSkillInfo> m_chargingSkills; // by rising time
    float m_keepChargeTime = 0;                      // seconds for which a full charge can be held; -1 for no limit
    int32_t ChargeSkillMaxCount = 2;                 // the game doesn't read this

    // In a combo, the next step. Otherwise this follows when the skill hits, or as its SkillEffectLinkedSkill says.
    Part<Skill> m_linkedSkill;

    Part<Skill> m_awakenLinkedSkill; // shares the cool time and the damage bonuses; nothing casts it
    Part<Skill> m_derivedSkill01;    // follows when its button is pressed in time
    std::vector<Action> m_skillActions;

    // For so many seconds after a step of the plain combo is cast, the combo button casts the next step.
    float m_marginTime = 0;

    // The frames from which the fighter may move and guard again.
    float m_extraAnimFrame = 0;   // 0 means the end
    float m_guardCancelFrame = 0; // 0 means m_extraAnimFrame

    // Damage cancels the skill between these frames. An end of 0 means the skill's end.
    bool m_isDamageCancel = true;
    float m_damageCancelStartFrame = 0;
    float m_damageCancelEndFrame = 0;

    // The skill's dominance doesn't protect it between these frames.
    bool m_ignoreDominantSkillCancel = false;
    float m_ignoreDominantSkillCancelStartFrame = 0;
    float m_ignoreDominantSkillCancelEndFrame = 0;

    bool m_bHideHitDelay = false;             // sets IActorAnimation::HideHitDelay, which nothing reads
    bool m_isApplyAnimationTransform = false; // the way of the clip's root bone moves the fighter
    bool m_isIgnoreCollision = false;         // the fighter's colliders are off, so nothing can hit them
    bool m_bInvincible = false;               // nothing can hurt the fighter
    bool m_offMovement = false;               // a pet stops following its owner; fighters go on moving
    bool m_groupVoiceSoundMute = false;       // silences the voices of a fighter with IsApplyGroupVoiceSoundMute

    // Of all projectiles that come of one launch, the third counts in the damage shares too. The launched one is the
    // first.
    bool m_ignoreCreateProjectileLimitCount = false;

    // Stands in for the column maxRange when the skill has no table row.
    float m_skillRangeMax = 0; // metres

    // Above 0 this replaces the sum of the hit volumes' damage ratios.
    float m_ImpactTotalRatioFactor = 0;

    // Templates that are instantiated under the skill. An empty entry is loaded from the path of the same index.
    std::vector<Ref<SceneObject>> m_addons;
    std::vector<std::string> m_addonPaths;

    std::string SkillInfoWriteSeparator = ","; // for exports; the game doesn't read this
    FIELDS_OF(Skill, Component, m_tableIndexString, m_tableIndexStringHash, m_showSkillName, m_animationState,
              m_animationClip, m_playSkillAnimationState, m_animationTime, m_isLoop, m_loopType, m_loopValue,
              m_isCharging, m_chargingSkills, m_keepChargeTime, ChargeSkillMaxCount, m_linkedSkill, m_awakenLinkedSkill,
              m_derivedSkill01, m_skillActions, m_marginTime, m_extraAnimFrame, m_guardCancelFrame, m_isDamageCancel,
              m_damageCancelStartFrame, m_damageCancelEndFrame, m_ignoreDominantSkillCancel,
              m_ignoreDominantSkillCancelStartFrame, m_ignoreDominantSkillCancelEndFrame, m_bHideHitDelay,
              m_isApplyAnimationTransform, m_isIgnoreCollision, m_bInvincible, m_offMovement, m_groupVoiceSoundMute,
              m_ignoreCreateProjectileLimitCount, m_skillRangeMax, m_ImpactTotalRatioFactor, m_addons, m_addonPaths,
              SkillInfoWriteSeparator)

private:
    SkillBaseInfoMemento m_state;

    class ProjectileWalk;

    void AdoptFollowUps();
    void Adopt(Skill* followUp);

    bool HasChargingSteps() const { return m_isCharging && !m_chargingSkills.empty(); }

    void InitializeAnimation(IActorAnimation* animation, EndOfSkillCallback endOfSkill);
    void CreateAddons();
    void InitializeAddons(HitCallback onHit);
    void CollectEffects();
    void ListEffect(SkillEffectBase* effect);
    void InitializeEffect(SkillEffectBase* effect);
    void InitializeAdditionImpact(SceneObject* followUp);
    void InitializeSkillEffectProjectile(SkillEffectProjectile* effect, ProjectileWalk& walk);
    void CountProjectileImpact(const SkillImpactInfo& impact);
    void IndexEffects();
    void InitializeValues();
    void InitializeActions();
    void InitializeData(const ISkillData* data);
    void CalculateLoopInfo();
    void InitializeChargingSkillType();
    void AssignChargingTypes(const Skill* parent, SkillPath& path);
    void ApplyMaxModeStateCancelFrameInFirstImpact();
    void ReportBadData() const;

    // A special skill stops the opponent and the round's clock. A pet's skills only show, so they never are.
    bool IsSpecialSkill() const;

    bool IsClipDriven() const;
    const AnimationClip* TimelineClip() const;
    void ReleaseEffects();
    bool IsOwnerInMaxMode() const;
    bool IsEndedEarly() const;
    void BeginRootCast();
    void FreezeTarget();
    void BeginSpecialSkill();
    void EndSpecialSkill(bool endsChain);
    void UpdateCast(float time);
    void UpdateEffects(float time);
    void CancelEffects();
    bool HasRunOut(float time) const;
    void RunOut();
    void End(bool isLinked);
    void RestoreOwner();
    void AnnounceEnd() const;
    void AddDamageAlong(Fixed64 value, Fixed64 ratio, SkillPath& path);

    mutable Ref<Actor> m_owner;
    const ISkillData* m_data = nullptr;
    std::unique_ptr<ISkillFrameUpdater> m_skillAnimation;
    std::unique_ptr<SkillAbility> m_skillAbility;
    Ref<ActorAnimationDriver> m_animationDriver;

    // The effects that a cast runs, in the order in which it runs them.
    std::vector<Ref<SkillEffectBase>> m_castingEffects;

    // The skill's entry in the skill set of the owner's card.
    TableData::SkillSetInfo SkillSetInfo;

    std::vector<int32_t> m_skillSoundHashList;
    float m_impactTotalRatio = 0;

    // These are normalised times. Those for max mode are 0 when not set.
    float m_guardCancelAnimationTime = 0;
    float m_damageCancelStartNormalize = 0;
    float m_damageCancelEndNormalize = 0;
    float m_ignoreDominantSkillCancelStartNormalize = 0;
    float m_ignoreDominantSkillCancelEndNormalize = 0;
    float m_maxModeExtraAnimationTime = 0;
    float m_maxModePreInputTime = 0;
    float m_maxModeGuardCancelTime = 0;

    int32_t m_level = 0; // nothing sets this
    int32_t m_monsterType = 0;
    int32_t m_skillOrder = 0;
    bool m_isPetSkill = false;

    // The skill is ending because of CancelSkill or its own time, and not because its clip no longer plays.
    bool m_isEndedByUs = false;

    bool m_isInitialized = false;
    bool m_isReleased = false;
};
