#include "battle/entities/animation/IActorAnimation.h"

#include "engine/base/Reset.h"

static const bool s_resetsHideHitDelay = OnReset([] { IActorAnimation::HideHitDelay = false; });

void IActorAnimation::Release()
{
    m_animations.clear();
    m_animationRoot = nullptr;
}

bool IActorAnimation::ChangeState(AnimationState state)
{
    return ChangeState(state, IActorAnimation::GetAnimationClip(state));
}

bool IActorAnimation::ChangeState(AnimationState state, AnimationClip* clip)
{
    return ChangeState(state, clip, 0, 0, 1);
}

bool IActorAnimation::ChangeState(AnimationState state, AnimationClip* clip, int32_t layer, float normalizedTime,
                                  float animationSpeed)
{
    if (!clip)
        return false;
    m_state.currentState = state;
    m_state.currentAnimation = clip;
    return PlayAnimation(clip, layer, normalizedTime, animationSpeed);
}

AnimationClip* IActorAnimation::GetAnimationClip(AnimationState state) const
{
    const auto found = m_animations.find(state);
    return found == m_animations.end() ? nullptr : found->second.Get();
}
