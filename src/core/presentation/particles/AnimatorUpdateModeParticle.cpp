#include "core/presentation/particles/AnimatorUpdateModeParticle.h"

#include "core/pool/UnscaledTimeParticle.h"
#include "core/time/Time.h"
#include "engine/animation/Animator.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/SceneObject.h"

REGISTER(AnimatorUpdateModeParticle);

void AnimatorUpdateModeParticle::OnStarted()
{
    // A new effect follows the fighter's speed, whatever its maker has set. Only a later change switches that off.
    ApplyOwnerAnimationSpeed = true;
    m_animator = object->FindBelow<Animator>();
    m_particles = object->FindAllBelow<ParticleSystem>();
    std::erase_if(m_particles, [](const Ref<ParticleSystem>& each) {
        return each->object->FindAbove<UnscaledTimeParticle>() != nullptr;
    });
}

void AnimatorUpdateModeParticle::OnFrame()
{
    if (!TargetAnimator)
        return;
    using enum Animator::Mode;
    // A duel steps its fighters by hand, at the pace of frames; nobody steps the effect.
    const Animator::Mode mode = TargetAnimator->mode == ByHand ? Frame : TargetAnimator->mode;
    const float speed = ApplyOwnerAnimationSpeed ? TargetAnimator->now.speed : 1;
    const float delta = mode == Frame ? Time::deltaTime() : Time::unscaledDeltaTime();
    for (const Ref<ParticleSystem>& each : m_particles)
        if (each)
            each->Simulate(delta * speed);
    if (!m_animator || !ApplyOwnerAnimatorInfo)
        return;
    m_animator->mode = mode;
    m_animator->now.speed = TargetAnimator->now.speed;
}
