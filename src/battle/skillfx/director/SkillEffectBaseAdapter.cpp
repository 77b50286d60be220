#include "battle/skillfx/director/SkillEffectBaseAdapter.h"

#include "battle/combat/skills/Skill.h"
#include "battle/entities/actor/Actor.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/entities/animation/AnimationEffect.h"
#include "battle/skillfx/SkillEffectBase.h"

REGISTER(SkillEffectBaseAdapter);
REGISTER(SkillEffectBaseAdapter_Action);

static const AnimationClip* ClipOfAnimationEffect(const AnimationEffect& effect)
{
    if (effect.m_checkType == AnimationEffect::Type::AnimationClip)
        return effect.clip;
    const Actor* actor = effect.object->FindAbove<Actor>();
    const ActorAnimationDriver* driver = actor ? actor->object->Get<ActorAnimationDriver>() : nullptr;
    return driver ? driver->GetAnimationClip(effect.m_state) : nullptr;
}

bool SkillEffectBaseAdapter_Action::MeasureHost()
{
    if (const Skill* skill = object->FindAbove<Skill>()) {
        skillLength = skill->SkillAnimationTime();
        skillTotalFrame = skill->SkillAnimationTotalFrame();
        return true;
    }
    const AnimationEffect* animation = object->FindAbove<AnimationEffect>();
    if (const AnimationClip* clip = animation ? ClipOfAnimationEffect(*animation) : nullptr) {
        skillLength = clip->length;
        skillTotalFrame = clip->length * clip->frameRate;
    }
    return animation != nullptr;
}

SkillEffectBase* SkillEffectBaseAdapter_Action::adaptee()
{
    return object->GetOrAdd<SkillEffectBase>();
}

float SkillEffectBaseAdapter_Action::GetFrame(float time) const
{
    return skillLength == 0 ? 0 : time / skillLength * skillTotalFrame;
}

float SkillEffectBaseAdapter_Action::GetTime(float frame) const
{
    return skillTotalFrame == 0 ? 0 : (frame == -1 ? skillTotalFrame : frame) / skillTotalFrame * skillLength;
}

void SkillEffectBaseAdapter_Action::SetFiretime(float time)
{
    fireTime = time;
    RefreshAdaptee();
}

void SkillEffectBaseAdapter_Action::RefreshAdaptee()
{
    if (!MeasureHost())
        return;
    SkillEffectBase* effect = adaptee();
    effect->m_fStartFrame = GetFrame(fireTime);
    effect->m_fEndFrame = GetFrame(fireTime + duration);

    // Some effects switch their object off when they are set up.
    const bool wasActive = object->IsActive();
    effect->Initialize(skillTotalFrame);
    object->SetActive(wasActive);
}

void SkillEffectBaseAdapter_Action::RefreshAdapter()
{
    if (!MeasureHost())
        return;
    SkillEffectBase* effect = adaptee();
    if (effect->m_fStartFrame != -1)
        SetFiretime(GetTime(effect->m_fStartFrame));
    else
        effect->m_fStartFrame = GetFrame(fireTime);
    duration = GetTime(effect->m_fEndFrame) - GetTime(effect->m_fStartFrame);
}

void SkillEffectBaseAdapter_Action::OnCreated()
{
    RefreshAdapter();
    SetEnabled(false);
}

void SkillEffectBaseAdapter_Action::Initialize()
{
    MeasureHost();
    adaptee()->OnCreated();
    adaptee()->Initialize(skillTotalFrame);
    ReverseTrigger();
}

void SkillEffectBaseAdapter_Action::Trigger()
{
    adaptee()->Reset();
}

void SkillEffectBaseAdapter_Action::ReverseTrigger()
{
    adaptee()->EndEffect();
    object->SetActive(true);
}

// --- Nothing calls these yet ---

void SkillEffectBaseAdapter_Action::SetDuration(float seconds)
{
    duration = seconds;
    RefreshAdaptee();
}

void SkillEffectBaseAdapter_Action::Run()
{
    adaptee()->Run();
}

void SkillEffectBaseAdapter_Action::UpdateEffect(float normalizedTime)
{
    adaptee()->UpdateEffect(normalizedTime);
}
