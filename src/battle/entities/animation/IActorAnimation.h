#pragma once
#include "battle/entities/animation/CharacterAnimationControllerMemento.h"
#include "engine/scene/Component.h"

#include <map>

// What skills and effects need of an actor's animation: starting a state with a clip, and asking what plays.
class IActorAnimation : public Component {
public:
    // A clip with the name of its state.
    struct Info {
        std::string state;
        Ref<AnimationClip> clip;
    };

    // A running skill sets this to hide the hit delay, but nothing reads it.
    static inline bool HideHitDelay = false;

    virtual void Initialize() = 0;
    virtual void Release();

    // These start the state and record it as the current one. Without a clip they return false and change nothing.
    virtual bool ChangeState(AnimationState state);
    bool ChangeState(AnimationState state, AnimationClip* clip);
    bool ChangeState(AnimationState state, AnimationClip* clip, int32_t layer, float normalizedTime,
                     float animationSpeed);

    // These play the clip in the state that ChangeState recorded.
    bool PlayAnimation(AnimationClip* clip) { return PlayAnimation(clip, 0, 0, 1); }

    virtual bool PlayAnimation(AnimationClip* clip, int32_t layer, float normalizedTime, float animationSpeed) = 0;

    virtual AnimationClip* GetAnimationClip(AnimationState state) const;

    // These look at all layers.
    virtual bool IsPlaying(AnimationState state) const = 0;
    virtual bool IsPlaying(std::span<const AnimationState> states) const = 0;

    // The time counts on past 1, and is -1 for a state that doesn't play.
    virtual float GetAnimationNormalizedTime(std::string_view name) const = 0;
    virtual float GetAnimationNormalizedTime(AnimationState state) const = 0;

    // The state that ChangeState started last, which need not play any more.
    AnimationState currentState() const { return m_state.currentState; }

    // The animator's transform.
    Transform* animationRoot() const { return m_animationRoot; }

    // A held button charges a skill, so the attack doesn't end with its clip.
    bool IsInputSkillCasting() const { return m_state.IsInputSkillCasting; }

    void SetInputSkillCasting(bool isCharging) { m_state.IsInputSkillCasting = isCharging; }

    // The animation follows the scaled time, or else the unscaled time.
    bool IsNormalUpdate() const { return m_state.normalUpdate; }

protected:
    CharacterAnimationControllerMemento m_state;
    std::map<AnimationState, Ref<AnimationClip>> m_animations; // stays empty: the driver has its own lists
    Ref<Transform> m_animationRoot;
};
