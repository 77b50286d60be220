// Rolling, lying down, bouncing and being grabbed.
#include "app/messages/MessageDispatcher.h"
#include "app/ui/UIManager.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/hits/CatchActor.h"
#include "battle/combat/hits/SkillImpactCatch.h"
#include "battle/combat/movement/Movement.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/animation/AnimationEffect.h"
#include "battle/entities/animation/AnimationEffectController.h"
#include "battle/entities/animation/CharacterAnimationController.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/states/fighter/CharacterFSMSelector.h"
#include "battle/ui/pad/UIView_Controller.h"
#include "core/ids/battle.h"
#include "core/ids/core.h"
#include "core/ids/tables.h"
#include "core/ids/views.h"
#include "core/math/FloatCompare.h"
#include "core/time/SyncClock.h"
#include "data/tables/battle/GameInfoModeTable.h"
#include "engine/math/Random.h"

// Greys the roll button for the time left, if the pad drives this actor.
static void ReportRollCoolTime(const Actor& actor, Timer* timer, float secondsLeft)
{
    if (!UIManager::Instance)
        return;
    const UIView_Controller* pad = UIManager::Instance->FindComponent<UIView_Controller>(eUIType::V_Controller_canvas);
    if (pad && pad->Owner() == &actor)
        MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage::UI::UISkllButtonDisable,
                                                   TelegramArgs(timer, int32_t(AnimationState::Roll), secondsLeft));
}

void Actor::ProcessTimer()
{
    Timer* timer = GetTimer(TimerType::Roll);
    if (timer && !timer->IsEndOfTime())
        ReportRollCoolTime(*this, timer, timer->GetRemainTime());
}

void Actor::InitializeRoll()
{
    if (!animEffectController)
        return;
    if (AnimationEffect* effect = animEffectController->GetAnimationEffect(AnimationState::Roll))
        RollAnimationEffect = effect;
}

void Actor::OnTimerEnd(TimerType type)
{
    switch (type) {
    case TimerType::Roll: return EndRollCoolTime();
    case TimerType::KnockDown: return StartDownRecoverTimer();
    case TimerType::DownRecover: return EndOfDownRecoverTimer();
    case TimerType::ComboLinkedKeep:
        if (battle)
            battle->ResetKeepComboAttack();
        return;
    default: return;
    }
}

void Actor::StartRollCoolTime()
{
    if (RollCooltime > 0)
        StartTimer(TimerType::Roll, float(RollCooltime));
}

void Actor::EndRollCoolTime()
{
    Timer* timer = GetTimer(TimerType::Roll);
    if (!timer)
        return;
    timer->Reset();
    timer->Stop();
    ReportRollCoolTime(*this, timer, 0);
}

bool Actor::IsRollCoolTimeEnd() const
{
    const Timer* timer = GetTimer(TimerType::Roll);
    return !timer || !timer->IsStarted() || timer->IsEndOfTime();
}

// Both clients draw the same numbers after a fall.
static void SeedAfterFall()
{
    if (SyncClock::current->m_enableSync)
        Random::Battle.Seed(SyncClock::current->m_currentFrame);
}

void Actor::StartKnockDownTimer()
{
    m_state.isStartDownTimer = true;
    Timer* timer = KnockDownTimer();
    if (timer)
        timer->Stop();
    if (!FloatCompare::GreaterThan(m_state.KnockDownKeepTime, 0))
        return StartDownRecoverTimer();
    if (!timer)
        return;
    SeedAfterFall();
    StartTimer(TimerType::KnockDown, m_state.KnockDownKeepTime);
}

void Actor::StartDownRecoverTimer()
{
    m_state.isStartDownTimer = true;
    if (!DownRecoverTimer())
        return;
    SeedAfterFall();
    StartTimer(TimerType::DownRecover, DownKeepTime());
}

void Actor::EndOfDownRecoverTimer()
{
    SetAutoTargeting();
}

// Returns the normalised time from which the stun takes over from an animation, or nothing when it never does.
static std::optional<float> StunTakeoverTime(AnimationState state)
{
    using State = AnimationState;
    const auto isAmong = [state](State first, State last) { return state >= first && state <= last; };
    if (isAmong(State::Skill01, State::UltimateSkill) || isAmong(State::FinishSkill03, State::UltimateSkill09))
        return 0;
    if (isAmong(State::Damage, State::DamageType3))
        return 0.5f;
    switch (state) {
    case State::Attack:
    case State::Guard:
    case State::Guard_Damage:
    case State::EscapeSkill:
    case State::DerivedSkill:
    case State::MaxModeSkill: return 0;
    case State::Down_Recover: return 0.5f;
    case State::StunDamage: return 0.9f;
    default: return std::nullopt;
    }
}

bool Actor::IsLoopStun() const
{
    if (!animationDriver)
        return false;
    const AnimationState state = animationDriver->currentState();
    const std::optional<float> from = StunTakeoverTime(state);
    return from && FloatCompare::GreaterOrEqualTo(animationDriver->GetAnimationNormalizedTime(state), *from);
}

// The result is in the actor's own space.
static Vec3 BounceVelocity(Vec3 landing)
{
    using TableData::GameInfoModeTable;
    const float ratio = std::max(GameInfoModeTable::GetFloat(GameInfoModeType::Bounce_Force_Ratio_Y, 1), 0.0f);
    const float limit = GameInfoModeTable::GetFloat(GameInfoModeType::Bounce_Force_Threshold, 10);
    const Vec3 bounce{0, std::abs(landing.y) * ratio, landing.z};
    return SquaredLength(bounce) > limit * limit ? Normalize(bounce) * limit : bounce;
}

bool Actor::Bounce(Vec3 velocity)
{
    ActorAnimationDriver* driver = animationDriver;
    if (!driver || !movement)
        return false;
    if (!driver->IsPlaying(AnimationState::Float_Start) && !driver->IsPlaying(AnimationState::KnockDown) &&
        !driver->IsPlaying(AnimationState::KnockBack))
        return false;
    movement->AddForce(TransformVector(BounceVelocity(velocity)));
    if (driver->ContainsKey(AnimationState::Float_Bounce))
        driver->PlayAnimation(AnimationState::Float_Bounce);
    return true;
}

void Actor::ResetDrag()
{
    if (!movement)
        return;
    movement->SetMass(m_mass);
    movement->SetForceDrag(m_drag);
}

void Actor::CastingFloatBounce()
{
    Skill* skill = battle ? battle->GetSkill(AnimationState::Float_Bounce) : nullptr;
    if (!skill)
        return;
    const auto* fighter = dynamic_cast<Character*>(this);
    if (fighter && fighter->AnimationController && fighter->AnimationController->IsPlaying(AnimationState::Damage))
        return;
    if (const SkillImpactInfo* impact = m_state.lastDamagedSkillImpactInfo)
        skill->SetEnablePlayAnimationState(!impact->m_isFixedReaction);
    battle->CastingSkill(skill, false);
}

bool Actor::DoCatch(const Telegram& msg)
{
    auto* grab = dynamic_cast<SkillImpactCatch*>(msg.data.Get());
    Actor* grabber = grab ? grab->Owner() : nullptr;
    if (!grabber)
        return false;
    if (!grabber->m_catchActor || !IsCatchable()) {
        RefuseCatch(grabber);
        return false;
    }
    grabber->m_catchActor->Attach(this, grab);
    return true;
}

void Actor::RefuseCatch(Actor* grabber)
{
    auto* fighter = dynamic_cast<Character*>(grabber);
    if (!fighter)
        return;
    if (fighter->AnimationController)
        fighter->AnimationController->OnIdle();
    CharacterFSMSelector::Idle(*fighter);
}
