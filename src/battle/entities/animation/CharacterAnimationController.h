#pragma once
#include "battle/entities/animation/ActorAnimationController.h"
#include "core/text/StringDefine.h"

// A fighter's animation. It adds the reactions to hits, whose clips it swaps into the slots, and the snapshot.
class CharacterAnimationController : public ActorAnimationController {
public:
    // A launch and the landing that goes with it.
    struct FloatSet {
        Ref<AnimationClip> start;
        Ref<AnimationClip> end;
        FIELDS(FloatSet, start, end)
    };

    void Initialize() override;

    // Changes to the controller for duels.
    bool InitializeManually();

    void InitializeAICharacterController() {}

    void SortAnimationClipArray() override;
    void BindReactionClips() override;
    void Release() override;

    Character* character() const;

    void OnRoll() { SetTrigger(AnimatorFlag::Roll); }

    void OnDodgeUp() { SetTrigger(AnimatorFlag::Dodge_Up); }

    void OnDodgeDown() { SetTrigger(AnimatorFlag::Dodge_Down); }

    void OnSelect() { SetTrigger(AnimatorFlag::Select); }

    void OnDownRecover() { SetTrigger(AnimatorFlag::DownRecover); }

    void OnGuard();

    // Returns to the plain guard once a guarded hit has played out.
    void CheckGuardDamage();

    // Plays the reaction to a hit, unless the fighter is grabbed.
    void OnDamage(AnimationState state) override;

    void OnStun(AnimationState state) override;

    // Swaps in the clip of a flinch, a guarded hit, a broken guard or a grab. Returns false for all other states.
    bool ChangeDamageClip(AnimationState state) override;

    // Swaps in the clips of a launch and returns Float_Start. Any other state is returned as it is.
    AnimationState ChangeFloatClip(AnimationState state);

    bool IsSelect() const { return IsPlaying(AnimationState::Select); }

    bool IsDodge() const { return IsPlaying({AnimationState::Dodge_Up, AnimationState::Dodge_Down}); }

    // Restoring announces no change of state.
    void CreateMemento(CharacterAnimationControllerMemento& memento) const;
    void SetMemento(const CharacterAnimationControllerMemento& memento);

    // Nothing calls these yet.

    // `count` is 2 for a double jump.
    void OnJump(int32_t count);

    void OnJumpAttack(bool bIsSkill);
    bool IsComboAttack() const;

    void OnFalling() { SetTrigger(AnimatorFlag::Falling); }

    void OnRunJump(float skipTime) { PlayAnimation(StringDefine::Jump_Start, 0, skipTime); }

    // The template sets these.
    std::vector<FloatSet> m_floatVariationSet;
    Ref<AnimationClip> m_guardDamage; // a hit on the guard
    Ref<AnimationClip> m_guardCrush;  // the guard breaks
    FIELDS_OF(CharacterAnimationController, ActorAnimationController, m_floatVariationSet, m_guardDamage, m_guardCrush)

private:
    // Is null for a state that is no launch, and when the fighter has no sets.
    const FloatSet* PickFloatSet(AnimationState state) const;

    AnimationState LowestPlayingState() const;
    void PlayFall(AnimationState state, AnimationState current);

    // The fighter's own clip of the slot "Guard".
    Ref<AnimationClip> m_guard;
};
