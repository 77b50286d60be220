#pragma once
#include "battle/combat/skills/ISkillFrameUpdater.h"
#include "engine/base/Object.h"

// The time source of a skill with a clip. It reads the animator, and ends the skill once the animator has left the
// skill's state.
class SkillAnimation : public ISkillFrameUpdater {
public:
    using EndOfSkill = EndOfSkillCallback;

    // `state` is the controller state in which the clip plays.
    SkillAnimation(IActorAnimation* animation, AnimationState state, AnimationClip* clip);

    float totalFrame() const override;
    float Length() const override;

    // Is -1 before the state plays, and 1 after it has been left.
    float CurrentTime() const override;

    void CheckAnimationEnd() override;
    void Play(float startTime, float animationSpeed) override;
    void Release() override;

    AnimationClip* clip() const;
    ActorAnimationDriver* actorAnimationDriver() const;

    // Nothing calls this yet.
    float currentFrame() const;

private:
    float StateTime() const;
    void RestoreAttackSpeed();

    Ref<IActorAnimation> m_animation;
    AnimationState m_state;
    Ref<AnimationClip> m_animationClip;
};
