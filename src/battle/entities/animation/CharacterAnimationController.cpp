#include "battle/entities/animation/CharacterAnimationController.h"

#include "battle/entities/fighter/Character.h"
#include "core/ids/battle.h"
#include "core/ids/tables.h"
#include "core/math/FloatCompare.h"
#include "data/tables/battle/GameInfoModeTable.h"

REGISTER(CharacterAnimationController);

static bool IsLaunchState(AnimationState state)
{
    return state == AnimationState::Float_Start ||
           (state >= AnimationState::Float_Start1 && state <= AnimationState::Float_Start3);
}

void CharacterAnimationController::Initialize()
{
    ActorAnimationDriver::Initialize();
    InitializeAnimatorController(StringDefine::VYRCharacterController, StringDefine::VYRControllerPath, {});
    m_guard = GetAnimationClip(AnimationState::Guard);
    m_knockBack = GetAnimationClip(AnimationState::KnockBack);
    m_knockDown = GetAnimationClip(AnimationState::KnockDown);

    const AnimationClip* roll = GetAnimationClip(AnimationState::Roll);
    if (Character* fighter = character(); fighter && roll)
        fighter->InitializeRollData(roll->length * roll->frameRate);
}

bool CharacterAnimationController::InitializeManually()
{
    InitializeAnimatorController(StringDefine::VYRCharacterControllerManually, StringDefine::VYRControllerPath, {});
    return true;
}

void CharacterAnimationController::SortAnimationClipArray()
{
    ActorAnimationDriver::SortAnimationClipArray();
    std::erase_if(m_floatVariationSet, [](const FloatSet& set) { return !set.start || !set.end; });
}

void CharacterAnimationController::BindReactionClips()
{
    ActorAnimationDriver::BindReactionClips();
    BindClip(m_guardDamage);
    BindClip(m_guardCrush);
    for (const FloatSet& set : m_floatVariationSet) {
        BindClip(set.start);
        BindClip(set.end);
    }
}

void CharacterAnimationController::Release()
{
    ActorAnimationDriver::Release();
    m_guardDamage = nullptr;
    m_guardCrush = nullptr;
    m_guard = nullptr;
    m_floatVariationSet.clear();
}

Character* CharacterAnimationController::character() const
{
    return dynamic_cast<Character*>(m_owner.Get());
}

void CharacterAnimationController::OnGuard()
{
    if (SlotClip(AnimationState::Guard) != m_guard)
        SetAnimation(AnimationState::Guard, m_guard);
    SetTrigger(AnimatorFlag::Guard);
    ChangeState(AnimationState::Guard);
}

void CharacterAnimationController::CheckGuardDamage()
{
    const bool showsHit = m_guardDamage && SlotClip(AnimationState::Guard) == m_guardDamage;
    if (!showsHit || FloatCompare::LessThan(GetCurrentNormalizedTime(0), 1))
        return;
    SetAnimation(AnimationState::Guard, m_guard);
    ChangeState(AnimationState::Guard);
}

AnimationState CharacterAnimationController::LowestPlayingState() const
{
    for (size_t state = 0; state + 1 < StateCount; ++state)
        if (IsPlaying(static_cast<AnimationState>(state)))
            return static_cast<AnimationState>(state);
    return AnimationState::None;
}

void CharacterAnimationController::OnDamage(AnimationState state)
{
    if (!m_owner || m_owner->HasCondition(ActorConditions::Catched))
        return;
    const AnimationState current = LowestPlayingState();
    ChangeDamageClip(state);

    const AnimationState reaction = ChangeFloatClip(state);
    switch (reaction) {
    case AnimationState::None: break;
    case AnimationState::Float_Start:
    case AnimationState::Dead:
    case AnimationState::KnockBack:
    case AnimationState::KnockDown: PlayFall(reaction, current); break;
    case AnimationState::Guard_Damage: PlayAnimation(AnimationState::Guard); break;
    default: PlayAnimation(AnimationState::Damage); break;
    }
}

// A body that is off its feet already joins the clip late.
void CharacterAnimationController::PlayFall(AnimationState state, AnimationState current)
{
    float start = 0;
    if (current == AnimationState::Float_Bounce)
        start = 0.7f;
    else if (current == AnimationState::Float_End)
        start = 0.9f;
    else if (current == state)
        start = TableData::GameInfoModeTable::GetFloat(GameInfoModeType::Floating_Damaged_PlayAnimation_Ratio, 0.4f);
    else
        ChangeFloatClip(state);
    PlayAnimation(state, 0, start);

    if (state == AnimationState::KnockDown)
        m_owner->StartKnockDownTimer();
    else if (state == AnimationState::KnockBack)
        m_owner->StartDownRecoverTimer();
}

const CharacterAnimationController::FloatSet* CharacterAnimationController::PickFloatSet(AnimationState state) const
{
    if (!IsLaunchState(state) || m_floatVariationSet.empty())
        return nullptr;
    return &m_floatVariationSet[PickVariation(state, AnimationState::Float_Start, AnimationState::Float_Start1,
                                              m_floatVariationSet.size())];
}

AnimationState CharacterAnimationController::ChangeFloatClip(AnimationState state)
{
    if (const FloatSet* set = PickFloatSet(state)) {
        SwapSlotClip(AnimationState::Float_Start, set->start);
        SwapSlotClip(AnimationState::Float_End, set->end);
        StepZero();
    }
    return IsLaunchState(state) ? AnimationState::Float_Start : state;
}

bool CharacterAnimationController::ChangeDamageClip(AnimationState state)
{
    switch (state) {
    case AnimationState::Damage:
    case AnimationState::DamageType1:
    case AnimationState::DamageType2:
    case AnimationState::DamageType3: SwapSlotClip(AnimationState::Damage, PickDamageVariation(state)); break;
    case AnimationState::Guard_Damage: SwapSlotClip(AnimationState::Guard, m_guardDamage); break;
    case AnimationState::GrabStand: SwapSlotClip(AnimationState::Damage, m_grabStand); break;
    case AnimationState::GrabDamaged: SwapSlotClip(AnimationState::Damage, m_grabDamaged); break;
    case AnimationState::Guard_Crash: SwapSlotClip(AnimationState::Damage, m_guardCrush); break;
    default: return false;
    }
    StepZero();
    return true;
}

void CharacterAnimationController::OnStun(AnimationState state)
{
    if (const FloatSet* set = PickFloatSet(state))
        SwapSlotClip(AnimationState::Stun, set->start);
    else if (state == AnimationState::Guard_Damage)
        SwapSlotClip(AnimationState::Stun, m_guardDamage);
    ActorAnimationDriver::OnStun(state);
}

void CharacterAnimationController::CreateMemento(CharacterAnimationControllerMemento& memento) const
{
    memento = m_state;
    if (m_animator)
        memento.animator = m_animator->now;
}

void CharacterAnimationController::SetMemento(const CharacterAnimationControllerMemento& memento)
{
    m_state = memento;
    if (m_animator)
        m_animator->Restore(memento.animator);
}

// --- Nothing calls these yet ---

void CharacterAnimationController::OnJump(int32_t count)
{
    if (count == 1)
        SetTrigger(StringDefine::Jump);
    else if (count == 2)
        SetTrigger(StringDefine::Jump_Double);
    OnLanding(false);
    OnRun(false);
}

void CharacterAnimationController::OnJumpAttack(bool bIsSkill)
{
    if (m_animator)
        m_animator->Play(bIsSkill ? StringDefine::Jump_Attack2 : StringDefine::Jump_Attack1);
}

bool CharacterAnimationController::IsComboAttack() const
{
    return GetBool(StringDefine::X_Combo01) || GetBool(StringDefine::X_Combo02) || GetBool(StringDefine::X_Combo03);
}
