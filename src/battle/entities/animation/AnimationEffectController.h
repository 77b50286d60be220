#pragma once
#include "battle/Fwd.h"
#include "engine/scene/Component.h"

// Starts, steps and stops the animation effects below an actor. What takes a state acts on all effects of that state.
class AnimationEffectController : public Component {
public:
    void OnCreated() override;
    void Initialize(IActorAnimation* anim);

    void Release() {}

    void StartEffect(AnimationState state);
    void Stop(AnimationState state);
    void LocalUpdate();
    void LocalLateUpdate();

    // Skips all skill effects but those of the listed types. An empty list changes nothing.
    void NoSkipAnimationEffect(AnimationState state, std::span<const SkillEffectBase_SkillBehaviour> noneSkipList);

    // Returns the state's first effect, or null.
    AnimationEffect* GetAnimationEffect(AnimationState state) const;

    const std::vector<Ref<AnimationEffect>>& AnimationEffects() const { return m_animationEffects; }

    // Includes the rings of the skill effects.
    void ReturnRingBuffer();

    // Lets all of the state's skill effects take part again. Nothing calls this yet.
    void SetEnable(AnimationState state);

    FIELDS_OF(AnimationEffectController, Component)

private:
    std::vector<Ref<AnimationEffect>> m_animationEffects;
};
