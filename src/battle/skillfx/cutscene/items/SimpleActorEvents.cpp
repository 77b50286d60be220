#include "battle/skillfx/cutscene/items/SimpleActorEvents.h"

#include "battle/skillfx/cutscene/SimpleObjectTrack.h"
#include "engine/animation/Animator.h"

REGISTER(SimpleActorEvent);
REGISTER(SimpleAnimationPlayer);
REGISTER(SimpleAnimationStopper);
REGISTER(SimpleAnimatorDisabler);
REGISTER(SimpleAnimatorEnabler);
REGISTER(SimpleAnimatorSpeed);
REGISTER(SimpleLegacyAnimPlayer);
REGISTER(EffectEnabler);
REGISTER(EffectDisabler);

static Animator* AnimatorOfActor(const SceneObject& actor)
{
    return actor.FindBelow<Animator>(Which::All);
}

void SimpleAnimationPlayer::Trigger(SceneObject& actor)
{
    Animator* animator = AnimatorOfActor(actor);
    if (!animator || !IsValidLayer())
        return;
    animator->object->SetActive(true);
    animator->SetEnabled(true);
    animator->Play(m_clipName);
}

void SimpleAnimationPlayer::Reverse(SceneObject& actor)
{
    if (Animator* animator = AnimatorOfActor(actor))
        animator->Rebind();
}

void SimpleAnimationStopper::Trigger(SceneObject& actor)
{
    Animator* animator = AnimatorOfActor(actor);
    if (animator && IsValidLayer())
        animator->SetEnabled(false);
}

void SimpleAnimatorDisabler::StopActor(SceneObject& actor)
{
    if (Animator* animator = AnimatorOfActor(actor))
        animator->SetEnabled(false);
}

void SimpleAnimatorEnabler::Trigger(SceneObject& actor)
{
    Animator* animator = AnimatorOfActor(actor);
    if (animator && IsValidLayer())
        animator->SetEnabled(true);
}

void SimpleAnimatorSpeed::Trigger(SceneObject& actor)
{
    Animator* animator = AnimatorOfActor(actor);
    if (!animator || !IsValidLayer())
        return;
    m_preSpeed = std::exchange(animator->now.speed, m_speed);
    m_onTrigger = true;
}

void SimpleAnimatorSpeed::StopActor(SceneObject& actor)
{
    Animator* animator = AnimatorOfActor(actor);
    if (animator && std::exchange(m_onTrigger, false))
        animator->now.speed = m_preSpeed;
}

void SimpleLegacyAnimPlayer::Trigger(SceneObject& actor)
{
    Animator* animator = actor.Get<Animator>();
    if (!animator)
        return;
    animator->SetEnabled(true);
    if (m_clipName.empty())
        animator->Rebind();
    else
        animator->Play(m_clipName);
}

void SimpleLegacyAnimPlayer::StopActor(SceneObject& actor)
{
    if (Animator* animator = actor.Get<Animator>())
        animator->SetEnabled(false);
}

void EffectEnabler::Trigger(SceneObject& actor)
{
    if (!IsValidLayer())
        return;
    const SimpleObjectTrack* track = object->FindAbove<SimpleObjectTrack>();
    if (m_useCustomTransform || !track || !track->UsePreloadTarget()) {
        actor.transform->SetLocalPosition(localPosition);
        actor.transform->SetLocalScale(localScale);
        actor.transform->SetLocalRotation(Quat::Euler(localRotation.x, localRotation.y, localRotation.z));
    }
    actor.SetActive(true);
}

void EffectEnabler::Reverse(SceneObject& actor)
{
    if (Owner())
        actor.SetActive(false);
}

void EffectEnabler::StopActor(SceneObject& actor)
{
    const Cutscene* cutscene = Owner();
    if (cutscene && cutscene->state != Cutscene::State::Inactive)
        actor.SetActive(false);
}

void EffectDisabler::Trigger(SceneObject& actor)
{
    if (IsValidLayer())
        actor.SetActive(false);
}
