#include "battle/entities/animation/AnimationEffect.h"

#include "battle/combat/movement/Movement.h"
#include "battle/combat/skills/Addons.h"
#include "battle/entities/actor/Actor.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/skillfx/SkillEffectBase.h"
#include "core/ids/battle.h"
#include "core/math/FloatCompare.h"

REGISTER(AnimationEffect);

void AnimationEffect::Initialize(IActorAnimation* anim)
{
    const bool isFirstTime = !std::exchange(m_isInitialized, true);
    if (isFirstTime)
        InstantiateAddons(m_addons, m_addonPaths, *transform);
    m_playback.speedRatio = animationSpeedRatio;

    m_effects = object->FindAllBelow<SkillEffectBase>(Which::All);
    std::ranges::stable_sort(m_effects, {}, [](const Ref<SkillEffectBase>& effect) { return effect->m_fStartFrame; });
    m_animation = anim;
    m_driver = dynamic_cast<ActorAnimationDriver*>(anim);
    if (m_checkType == Type::AnimationState)
        clip = anim ? anim->GetAnimationClip(m_state) : nullptr;
    if (!clip)
        return;
    for (SkillEffectBase* effect : m_effects) {
        effect->Initialize(clip->frameRate * clip->length);
        if (isFirstTime && effect->IsPreLoad)
            effect->PreLoad();
    }
}

Actor* AnimationEffect::Owner() const
{
    if (!m_owner)
        m_owner = object->FindAbove<Actor>();
    return m_owner;
}

bool AnimationEffect::Check(AnimationState state) const
{
    if (m_checkType == Type::AnimationState)
        return state == m_state;
    const AnimationClip* inSlot = m_animation ? m_animation->GetAnimationClip(state) : nullptr;
    return inSlot && clip && inSlot->name == clip->name;
}

void AnimationEffect::Run(AnimationState state)
{
    const Actor* owner = Owner();
    m_playback.state = m_checkType == Type::AnimationClip ? state : m_state;
    m_playback.isActivated = true;
    if (owner && m_animation && m_animation->animationRoot())
        m_playback.lastLocalPosXZ = m_animation->animationRoot()->LocalPosition();

    ForEachEffect([](SkillEffectBase& effect) {
        effect.Cancel();
        effect.Run();
    });
    if (m_driver)
        m_playback.auth =
            m_driver->SetSpeedProcedural(Speed(), AnimationSpeedAuth::Priority::low, owner ? owner->entityID() : -1);
}

void AnimationEffect::Cancel()
{
    m_playback.isActivated = false;
    m_playback.loopCount = 0;
    ForEachEffect([](SkillEffectBase& effect) { effect.Cancel(); });
    if (m_driver)
        m_driver->RestoreSpeed(m_playback.auth);

    if (Actor* owner = Owner())
        owner->RestoreDirection();
}

void AnimationEffect::LocalUpdate()
{
    if (!m_playback.isActivated || !m_animation)
        return;
    float time = m_animation->GetAnimationNormalizedTime(m_playback.state);
    if (FloatCompare::LessThan(time, 0))
        return;
    if (m_loop)
        time = WrapLoop(time);
    ForEachEffect([time](SkillEffectBase& effect) { effect.UpdateEffect(time); });
}

// Starts the skill effects over when the clip has begun another round, and returns the time within the round.
float AnimationEffect::WrapLoop(float time)
{
    if (FloatCompare::GreaterOrEqualTo(time - m_playback.loopCount, 1)) {
        ++m_playback.loopCount;
        ForEachEffect([](SkillEffectBase& effect) {
            effect.Cancel();
            effect.Reset();
        });
    }

    // The tolerance may count a round just before it is full. That moment belongs to the new round, or all effects
    // would start and end in it at once.
    return time < m_playback.loopCount && FloatCompare::Equal(time, m_playback.loopCount) ? 0 : time - std::floor(time);
}

// The clip's root motion moves the body through its movement, and never the model alone.
void AnimationEffect::LocalLateUpdate()
{
    if (!m_playback.isActivated || !m_isApplyAnimationTransform || !m_animation)
        return;
    Actor* owner = Owner();

    // A model without a root bone has the actor's own transform in its place, which must not be put to zero.
    if (!owner || !owner->biped || owner->biped == owner->transform)
        return;

    const float time = m_animation->GetAnimationNormalizedTime(m_playback.state);
    const Vec3 offset = owner->biped->LocalPosition();
    const bool isUnderWay = FloatCompare::LessThan(0, time) && FloatCompare::LessThan(time, 1);
    if (isUnderWay && SquaredLength(offset) >= 1e-10f && owner->movement) {
        owner->movement->AddTranslate(owner->TransformVector(offset - m_playback.lastLocalPosXZ));
        m_playback.lastLocalPosXZ = offset;
    }
    owner->biped->SetLocalPosition({});
}

void AnimationEffect::AllSkip()
{
    ForEachEffect([](SkillEffectBase& effect) { effect.IsSkip = true; });
}

void AnimationEffect::SetSkip(SkillEffectBase_SkillBehaviour type, bool state)
{
    ForEachEffect([=](SkillEffectBase& effect) {
        if (effect.type() == type)
            effect.IsSkip = state;
    });
}

// --- Nothing calls these yet ---

void AnimationEffect::ResetSkip()
{
    ForEachEffect([](SkillEffectBase& effect) {
        effect.Reset();
        effect.IsSkip = false;
    });
}

void AnimationEffect::SetEnableSoundOnly()
{
    ForEachEffect([](SkillEffectBase& effect) {
        if (effect.type() != SkillEffectBase::SkillBehaviour::Sound)
            effect.IsSkip = true;
    });
}
