#pragma once
#include "battle/Fwd.h"
#include "battle/entities/animation/AnimationSpeedAuth.h"
#include "battle/netcode/snapshots/Saved.h"
#include "core/ids/battle.h"
#include "engine/math/Math.h"
#include "engine/scene/Component.h"

// What a round changes in an animation effect.
struct AnimationEffectMemento {
    static constexpr auto PoolType = SyncSimulation::GameStateType::AnimationEffect;

    bool isActivated = false;

    // The state whose time drives the effect.
    AnimationState state = AnimationState::None;

    // Where the bone with the root motion was last seen.
    Vec3 lastLocalPosXZ;

    AnimationSpeedAuth auth;
    int32_t loopCount = 0;

    // Starts as the template's `animationSpeedRatio`. Each kind of roll sets its own.
    float speedRatio = 1;

    FIELDS(AnimationEffectMemento, isActivated, state, lastLocalPosXZ, auth, loopCount, speedRatio)
};

// Runs the skill effects below it along one animation of an actor, such as the roll. It may also change the animation's
// speed and move the actor by the clip's root motion.
class AnimationEffect : public Component, public StateOwner {
public:
    using Type = ids::AnimationEffect_Type;

    void Initialize(IActorAnimation* anim);

    void OnDestroyed() override { ReturnRings(); }

    // Tells whether the effect belongs to the state.
    bool Check(AnimationState state) const;

    void Run(AnimationState state);
    void Cancel();
    void LocalUpdate();
    void LocalLateUpdate();

    // These two choose which of the skill effects take part.
    void AllSkip();
    void SetSkip(SkillEffectBase_SkillBehaviour type, bool state);

    // The skill effects save and restore themselves.
    void Serialize() { SaveStates(); }

    void DeSerialize() { RestoreStates(); }

    void ReturnRingBuffer() { ReturnRings(); }

    float Speed() const { return animationSpeed * m_playback.speedRatio; }

    // Is null when no actor lies above the effect.
    Actor* Owner() const;

    // Is sorted by start frame.
    const std::vector<Ref<SkillEffectBase>>& Effects() const { return m_effects; }

    // Nothing calls these yet.

    // Resets all skill effects, and lets them take part again.
    void ResetSkip();

    // Skips all skill effects but the sounds.
    void SetEnableSoundOnly();

    Saved<AnimationEffectMemento> m_playback{this};

    // The template sets these. The effect belongs to `m_state`, or to whichever state holds a clip named like `clip`.
    Type m_checkType = Type::AnimationState;
    AnimationState m_state{};
    Ref<AnimationClip> clip;
    bool m_isApplyAnimationTransform = false; // the way of the clip's root bone moves the actor
    float animationSpeed = 1;                 // a factor
    float animationSpeedRatio = 1;            // a second factor, which each kind of roll replaces

    // The skill effects start over in each round of the clip.
    bool m_loop = false;

    // Templates that are instantiated under the effect. An empty entry is loaded from the path of the same index.
    std::vector<Ref<SceneObject>> m_addons;
    std::vector<std::string> m_addonPaths;

    FIELDS_OF(AnimationEffect, Component, m_checkType, m_state, clip, m_isApplyAnimationTransform, animationSpeed,
              animationSpeedRatio, m_loop, m_addons, m_addonPaths)

private:
    template <class Visit>
    void ForEachEffect(Visit visit)
    {
        for (SkillEffectBase* effect : m_effects)
            if (effect)
                visit(*effect);
    }

    float WrapLoop(float time);

    mutable Ref<Actor> m_owner;
    Ref<IActorAnimation> m_animation;
    Ref<ActorAnimationDriver> m_driver;
    std::vector<Ref<SkillEffectBase>> m_effects;
    bool m_isInitialized = false;
};
