#pragma once
#include "battle/entities/animation/AnimatorFlag.h"
#include "battle/entities/animation/IActorAnimation.h"

// Drives an actor's animator inside the battle's step. All actors share a controller whose states and slots are named
// like the AnimationStates, and each fills the slots with its own clips.
//
// Without an animator every operation does nothing and answers false, 0, -1 or null.
class ActorAnimationDriver : public IActorAnimation {
public:
    // One of the actor's clips.
    struct Data {
        // The slot that takes the clip.
        std::string name;

        // The Hash of the controller state that plays the slot. 0 means the state of the slot's name.
        int32_t stateNameHash = 0;

        Ref<AnimationClip> clip;

        int32_t StateHash() const { return stateNameHash ? stateNameHash : Hash(name); }

        FIELDS(Data, name, stateNameHash, clip)
    };

    // A saved list of clips.
    struct AnimationSet {
        std::string name;
        std::vector<Data> animList;
        FIELDS(AnimationSet, name, animList)
    };

    // One more than the highest AnimationState.
    static constexpr size_t StateCount = 104;

    // Set-up and teardown.

    ActorAnimationDriver();

    void Initialize() override;

    // Finds the animator under the owner's mesh root and fills its slots. Without a `controller` the present one stays.
    void InitializeAnimatorController(AnimatorController* controller, std::string_view animationSetName);
    void InitializeAnimatorController(std::string_view animatorControllerName, std::string_view animatorControllerPath,
                                      std::string_view animationSetName);

    // Returns null unless the asset is loaded.
    static AnimatorController* GetAnimatorController(std::string_view animatorControllerName,
                                                     std::string_view animatorControllerPath);

    // Returns None for a text that isn't exactly a state's name.
    static AnimationState GetAnimationStateByAniName(std::string_view aniName);

    // Drops the missing clips from the lists of variations.
    virtual void SortAnimationClipArray();

    // Looks for the clip's bones now, so that the step which first plays it allocates nothing. Null is ignored.
    void BindClip(AnimationClip* clip);

    // Binds the clips that hits and grabs swap into the slots.
    virtual void BindReactionClips();

    void Release() override;
    void OnDestroyed() override;

    // Stepping.

    // Advances the animator. If time has passed, it then applies the next-state rules and tells the owner which states
    // have ended and started.
    void LocalUpdate();

    void NextAnimationPlay();
    void NextAnimationPlayUpdate();
    void UpdateAnimationState(int32_t layer);

    // A grab drives its victim's animation itself.
    bool IsIgnoreTransitionState() const;

    virtual void SendAnimMessage(TelegramMessage_Animation eAnimState, const Data& cTarget);

    // Updates the animator by no time, so that what was asked of it holds at once.
    void StepZero();

    // Starting states. Each holds at once, and a state that the controller lacks is ignored.

    using IActorAnimation::ChangeState;
    using IActorAnimation::PlayAnimation;
    bool ChangeState(AnimationState state) override;
    bool PlayAnimation(AnimationClip* clip, int32_t layer, float normalizedTime, float animationSpeed) override;
    void PlayAnimation(std::string_view aniName, int32_t layer = 0, float normalizedTime = 0);
    void PlayAnimation(AnimationState state, int32_t layer = 0, float normalizedTime = 0);

    // Puts the clip into the state's slot.
    void SetAnimation(AnimationState eState, AnimationClip* clip);

    // Plays the state "Stun" with the clip of this reaction.
    virtual void OnStun(AnimationState state);

    void RestoreStunAnimation(bool animatorUpdate);

    virtual void OnDamage(AnimationState) {}

    virtual bool ChangeDamageClip(AnimationState) { return false; }

    // What plays.

    bool IsPlaying(AnimationState state) const final;
    bool IsPlaying(std::span<const AnimationState> states) const final;

    bool IsPlaying(std::initializer_list<AnimationState> states) const { return IsPlaying(std::span(states)); }

    bool IsIdle() const { return IsPlaying({AnimationState::Idle, AnimationState::Idle_Battle}); }

    // Flying up again from the ground after a fall.
    bool IsBouncing() const { return IsPlaying(AnimationState::Float_Bounce); }

    bool IsRoll() const { return IsPlaying(AnimationState::Roll); }

    bool IsBackStep() const { return IsPlaying(AnimationState::Back_Step); }

    bool IsDead() const { return IsPlaying(AnimationState::Dead); }

    bool IsDisappear() const { return IsPlaying(AnimationState::Disappear); }

    bool IsStun() const { return IsPlaying(AnimationState::Stun); }

    // Launched or knocked back by a hit. A bounce doesn't count.
    bool IsAirborne() const { return IsPlaying({AnimationState::Float_Start, AnimationState::KnockBack}); }

    bool IsGuard() const { return IsPlaying({AnimationState::Guard, AnimationState::Guard_Damage}); }

    // Lying or getting up.
    bool IsDown() const { return IsKnockDown() || IsDownRecovery(); }

    bool IsMoving() const;
    bool IsKnockDown() const;
    bool IsDownRecovery() const;
    bool IsDamaged() const;

    // In any part of a launch: the flight, the bounce, or lying afterwards.
    bool IsFloatBounce() const;

    // These look at the first layer only.
    bool IsCurrentAnimation(std::string_view name) const;
    bool IsCurrentAnimation(AnimationState state) const;

    float GetAnimationNormalizedTime(std::string_view name) const final;
    float GetAnimationNormalizedTime(AnimationState state) const final;
    float GetCurrentNormalizedTime(int32_t layer) const;

    // Answers for the first layer that plays a clip.
    AnimationClip* GetCurrentClipInfo() const;

    // Returns MAX when no state has this hash.
    AnimationState GetStateFromNameHash(int32_t hash) const;

    // Tells whether the actor has a clip for the state.
    bool ContainsKey(AnimationState eState) const { return StateHash(eState) != 0; }

    // Returns the clip that is in the state's slot now.
    AnimationClip* GetAnimationClip(AnimationState state) const final;

    // Returns the actor's own clip for the slot.
    AnimationClip* GetAnimationClip(std::string_view name) const;

    // Parameters. One that the controller lacks reads as 0, and setting it changes nothing.

    bool GetBool(AnimatorFlag flag) const;
    void SetBool(AnimatorFlag flag, bool val);

    void SetTrigger(AnimatorFlag flag) { SetBool(flag, true); }

    bool GetBool(std::string_view param) const { return GetFloat(param) != 0; }

    void SetBool(std::string_view param, bool val) { SetFloat(param, val ? 1 : 0); }

    void SetTrigger(std::string_view param) { SetBool(param, true); }

    float GetFloat(std::string_view param) const;
    void SetFloat(std::string_view param, float val);

    // Speed. While the owner holds its animation speed, only SetSpeed and ClearSpeedList change it.

    float GetAnimationSpeed() const;
    void SetSpeed(float value);

    // Multiplies `speed` by the base speed.
    void SetSpeedDirectly(float speed);

    // Adds an override, which lasts until RestoreSpeed gets it back. The latest of the highest priority counts.
    AnimationSpeedAuth SetSpeedProcedural(float speed, AnimationSpeedAuth::Priority priority, int64_t entityID);

    void RestoreSpeed(AnimationSpeedAuth auth);

    // Applies the override that counts, to a flying owner's movement too, and returns the animator's speed.
    float RefreshSpeed();

    void ClearSpeedList();

    // Is all zeros when there is no override.
    AnimationSpeedAuth GetCurrentAnimationSpeedAuth() const;

    CharacterAnimationControllerMemento::SpeedList& SpeedListRaw() { return m_state.speedList; }

    void SetBaseAnimationSpeed(float speed) { m_state.baseAnimationSpeed = speed; }

    // The engine's animator.

    Animator* animator() const { return m_animator; }

    AnimatorController* controller() const { return m_controller; }

    // A disabled animator moves only by LocalUpdate. The owner's pets follow.
    void EnableAniamtor(bool enable);

    // The mode for other animators that must keep pace with the fighters.
    static Animator::Mode GetAnimatorUpdateMode(bool normal);

    // Saved lists of clips. An unknown index or name gives false or null.

    static void CloneAnimationSet(std::vector<Data>& dest, const std::vector<Data>& src) { dest = src; }

    // Also puts the clips into the animator's slots, which loading by name doesn't.
    bool LoadAnimationSet(int32_t index);

    bool LoadAnimationSet(std::string_view name);
    std::vector<Data>* FindAnimationSet(std::string_view name);

    // Nothing calls these yet.

    // Starts the state, and clears the parameter of the same name.
    void PlayAnimationTrigger(std::string_view aniName);

    // Answers for the first layer that plays a clip.
    std::string GetCurrentAnimationName() const;

    bool ContainsParameter(std::string_view name) const;
    void SetUpdateMode(Animator::Mode mode);

    // An unknown index or name gives false.
    bool SaveAnimationSet(int32_t index);
    bool SaveAnimationSet(std::string_view name);

    bool IsIntro() const { return IsPlaying(AnimationState::Intro); }

    bool IsSpawn() const { return IsPlaying(AnimationState::Spawn); }

    bool IsTag() const { return IsPlaying({AnimationState::Tag_In, AnimationState::Tag_Out}); }

    AnimationState GetPreviousAnimationState() const { return m_state.previousState; }

    float BaseAnimationSpeed() const { return m_state.baseAnimationSpeed; }

    void AddCurrentAnimationSet() { m_animationSets.push_back({.animList = m_animationsMechanim}); }

    // The actor was built with the controller for duels. Nothing reads this.
    bool IsManuallyController = false;

    // The template sets these.
    std::vector<Data> m_animationsMechanim;
    std::vector<AnimationSet> m_animationSets;
    std::vector<Ref<AnimationClip>> m_damageVariation; // the flinches, of which each hit picks one
    Ref<AnimationClip> m_grabStand;
    Ref<AnimationClip> m_grabStand_front;
    Ref<AnimationClip> m_grabStand_back;
    Ref<AnimationClip> m_grabStand_root;
    Ref<AnimationClip> m_grabDamaged;
    Ref<AnimationClip> m_stunDamaged;
    FIELDS_OF(ActorAnimationDriver, IActorAnimation, m_animationsMechanim, m_animationSets, m_damageVariation,
              m_grabStand, m_grabStand_front, m_grabStand_back, m_grabStand_root, m_grabDamaged, m_stunDamaged)

protected:
    // Picks one of `count` variations, which must be 1 or more: for `random` a drawn one, and for the states from
    // `first` on the one of their number, or else the last.
    static size_t PickVariation(AnimationState state, AnimationState random, AnimationState first, size_t count);

    // Returns the variation for Damage and DamageType1 to 3, or null when the actor has none.
    AnimationClip* PickDamageVariation(AnimationState state) const;

    AnimationClip* SlotClip(AnimationState slot) const;

    // A missing clip leaves the slot as it is.
    void SwapSlotClip(AnimationState slot, AnimationClip* clip);

    Ref<Actor> m_owner;
    Ref<Animator> m_animator;
    Ref<AnimationClip> m_knockBack;
    Ref<AnimationClip> m_knockDown;

private:
    int32_t StateHash(AnimationState state) const
    {
        const auto index = static_cast<size_t>(state);
        return index < StateCount ? m_animationHash[index] : 0;
    }

    void BindAnimator();
    void FillSlots();
    int32_t SlotOf(AnimationState state) const;
    void SetSlotClip(AnimationState slot, AnimationClip* clip);
    void PlayState(int32_t hash, int32_t layer, float normalizedTime);
    const Animator::Layer* FindLayer(int32_t hash) const;
    const Data* FindData(int32_t hash) const;
    AnimationClip* StunClipFor(AnimationState state) const;
    bool IsSpeedHeld() const;

    Ref<AnimatorController> m_controller;

    // The actor's own clip of the slot "Stun".
    Ref<AnimationClip> m_stunClip;

    // By AnimationState: the hash of the controller state that plays it, or 0 when the actor has no clip for it.
    std::array<int32_t, StateCount> m_animationHash{};

    // The animator's numbers of the slots and parameters, or -1.
    std::array<int32_t, StateCount> m_slotNumbers;
    std::array<int32_t, AnimatorFlagCount> m_flagNumbers;
};
