#include "battle/combat/skills/SkillAnimation.h"

#include "battle/entities/animation/ActorAnimationDriver.h"
#include "core/math/FloatCompare.h"
#include "engine/animation/AnimationClip.h"

SkillAnimation::SkillAnimation(IActorAnimation* animation, AnimationState state, AnimationClip* clip)
    : m_animation(animation), m_state(state), m_animationClip(clip)
{
    endOfSkillCallBack.Add([this](AnimationState, bool) { RestoreAttackSpeed(); });
}

float SkillAnimation::totalFrame() const
{
    return m_animationClip ? m_animationClip->frameRate * m_animationClip->length : 0;
}

float SkillAnimation::Length() const
{
    return m_animationClip ? m_animationClip->length : 0;
}

AnimationClip* SkillAnimation::clip() const
{
    return m_animationClip;
}

ActorAnimationDriver* SkillAnimation::actorAnimationDriver() const
{
    return dynamic_cast<ActorAnimationDriver*>(m_animation.Get());
}

// Is negative while the state doesn't play.
float SkillAnimation::StateTime() const
{
    return m_animation ? m_animation->GetAnimationNormalizedTime(m_state) : -1;
}

float SkillAnimation::CurrentTime() const
{
    const float time = StateTime();
    if (FloatCompare::LessThan(time, 0))
        return IsStartedAnimation ? 1 : -1;
    return time;
}

void SkillAnimation::CheckAnimationEnd()
{
    const bool wasStarted = IsStartedAnimation;
    IsStartedAnimation = !FloatCompare::LessThan(StateTime(), 0);
    if (wasStarted && !IsStartedAnimation)
        endOfSkillCallBack(m_state, false);
}

void SkillAnimation::Play(float startTime, float animationSpeed)
{
    if (m_animation && m_animationClip)
        m_animation->ChangeState(m_state, m_animationClip, 0, startTime, animationSpeed);
}

void SkillAnimation::RestoreAttackSpeed()
{
    if (ActorAnimationDriver* driver = actorAnimationDriver())
        driver->SetBaseAnimationSpeed(1);
}

void SkillAnimation::Release()
{
    m_animation = nullptr;
    m_animationClip = nullptr;
    endOfSkillCallBack.Clear();
}

// --- Nothing calls these yet ---

float SkillAnimation::currentFrame() const
{
    return StateTime() * totalFrame();
}
