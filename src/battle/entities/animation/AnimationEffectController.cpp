#include "battle/entities/animation/AnimationEffectController.h"

#include "battle/entities/animation/AnimationEffect.h"
#include "battle/skillfx/SkillEffectBase.h"
#include "engine/scene/SceneObject.h"

REGISTER(AnimationEffectController);

void AnimationEffectController::OnCreated()
{
    m_animationEffects = object->FindAllBelow<AnimationEffect>(Which::All);
}

void AnimationEffectController::Initialize(IActorAnimation* anim)
{
    for (AnimationEffect* effect : m_animationEffects)
        if (effect)
            effect->Initialize(anim);
}

void AnimationEffectController::StartEffect(AnimationState state)
{
    for (AnimationEffect* effect : m_animationEffects)
        if (effect && effect->Check(state))
            effect->Run(state);
}

void AnimationEffectController::Stop(AnimationState state)
{
    // The state may play another clip by now than the one to which a running effect belongs.
    const auto runsIn = [state](const AnimationEffect& effect) {
        return effect.m_playback.isActivated && effect.m_playback.state == state;
    };
    for (AnimationEffect* effect : m_animationEffects)
        if (effect && (effect->Check(state) || runsIn(*effect)))
            effect->Cancel();
}

void AnimationEffectController::LocalUpdate()
{
    for (AnimationEffect* effect : m_animationEffects)
        if (effect)
            effect->LocalUpdate();
}

void AnimationEffectController::LocalLateUpdate()
{
    for (AnimationEffect* effect : m_animationEffects)
        if (effect)
            effect->LocalLateUpdate();
}

void AnimationEffectController::NoSkipAnimationEffect(AnimationState state,
                                                      std::span<const SkillEffectBase_SkillBehaviour> noneSkipList)
{
    if (noneSkipList.empty())
        return;
    for (AnimationEffect* effect : m_animationEffects) {
        if (!effect || !effect->Check(state))
            continue;
        effect->AllSkip();
        for (const SkillEffectBase_SkillBehaviour type : noneSkipList)
            effect->SetSkip(type, false);
    }
}

AnimationEffect* AnimationEffectController::GetAnimationEffect(AnimationState state) const
{
    for (AnimationEffect* effect : m_animationEffects)
        if (effect && effect->Check(state))
            return effect;
    return nullptr;
}

void AnimationEffectController::ReturnRingBuffer()
{
    for (AnimationEffect* effect : m_animationEffects) {
        if (!effect)
            continue;
        effect->ReturnRingBuffer();
        for (SkillEffectBase* skillEffect : effect->Effects())
            if (skillEffect)
                skillEffect->ReturnRingBuffer();
    }
}

// --- Nothing calls these yet ---

void AnimationEffectController::SetEnable(AnimationState state)
{
    for (AnimationEffect* effect : m_animationEffects) {
        if (!effect || !effect->Check(state))
            continue;
        effect->ResetSkip();
        effect->SetEnabled(true);
    }
}
