#include "battle/entities/states/fighter/DamagedStates.h"

#include "battle/combat/controllers/CharacterBattleController.h"
#include "battle/combat/hits/CatchActor.h"
#include "battle/combat/hits/SkillImpactCatch.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/movement/Movement.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/animation/CharacterAnimationController.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/states/StateSteps.h"
#include "battle/entities/states/fighter/CharacterFSMSelector.h"
#include "battle/entities/traits/Traits.h"
#include "battle/ui/input/UIActionButton.h"
#include "core/ids/battle.h"
#include "core/ids/tables.h"
#include "core/math/FloatCompare.h"
#include "data/tables/battle/GameInfoModeTable.h"

bool CommonCharacterDamaged::OnMessage(Character& fighter, const Telegram& msg)
{
    if (msg.message == TelegramMessage::Animation::StartAnimation) {
        OnAnimationStarted(fighter, StateSteps::AnimationOf(msg));
        return false;
    }
    if (msg.message == TelegramMessage::Animation::EndAnimation) {
        OnAnimationEnded(fighter, StateSteps::AnimationOf(msg));
        return true;
    }
    switch (msg.message.As<ActorMessage>()) {
    case ActorMessage::Catch: return StateSteps::TakeCatch(fighter, msg);
    case ActorMessage::Roll: CheckRollDodge(fighter, Escape::Roll); return false;
    case ActorMessage::Dodge: CheckRollDodge(fighter, Escape::Dodge); return false;
    case ActorMessage::Damaged: OnHitAgain(fighter, StateSteps::AnimationOf(msg)); return true;
    case ActorMessage::Grounded: OnGrounded(fighter, msg.dataVector); return true;
    case ActorMessage::Hold: CharacterFSMSelector::Hold(fighter); return true;
    default: return false;
    }
}

void CommonCharacterDamaged::OnHitAgain(Character& fighter, AnimationState reaction)
{
    fighter.SetInvincible(false);
    fighter.battle->CheckCancelSkillInFloatBounce();
    fighter.DamagedTimer()->Reset();
    fighter.AnimationController->OnDamage(reaction);
    if (Actor* attacker = fighter.Attacker(); attacker && attacker->battle)
        fighter.SetLastDamagedSkill(attacker->currentSkill());
}

void CommonCharacterDamaged::OnGrounded(Character& fighter, Vec3 velocity)
{
    constexpr float ShortestFall = 0.15f; // seconds
    if (!fighter.AnimationController->IsFloatBounce() &&
        FloatCompare::LessThan(fighter.movement->ElapsedFalling(), ShortestFall))
        return;
    if (StateSteps::BounceIfFast(fighter, velocity) && StateSteps::HasHitPoints(fighter))
        fighter.SetInvincible(false);
    fighter.CastingFloatBounce();
}

// A fighter can be hit in the air, but not while it lies or gets up.
void CommonCharacterDamaged::OnAnimationStarted(Character& fighter, AnimationState state)
{
    if (state == AnimationState::Float_Start) {
        fighter.SetInvincible(false);
        fighter.movement->SetMass(fighter.m_mass);
        fighter.movement->SetForceDrag(fighter.m_drag);
        return;
    }
    if (state != AnimationState::Float_End && state != AnimationState::KnockBack &&
        state != AnimationState::Down_Recover)
        return;
    fighter.SetInvincible(true);
    fighter.DamagedTimer()->Stop();
    if (state == AnimationState::Float_End)
        ActionRollAtTouchGround(fighter);
    else if (state == AnimationState::Down_Recover)
        StateSteps::EnableMovementCollider(fighter, false);
}

void CommonCharacterDamaged::OnAnimationEnded(Character& fighter, AnimationState state)
{
    if (state != AnimationState::Down_Recover && state != AnimationState::KnockDown_Recover)
        return;
    StateSteps::EnableMovementCollider(fighter, true);
    if (fighter.AnimationController->IsPlaying(AnimationState::Idle_Battle) ||
        fighter.AnimationController->IsDownRecovery())
        CharacterFSMSelector::Idle(fighter);
}

bool CommonCharacterDamaged::CheckDead(Character& fighter)
{
    if (Battle::IsAttackerSkillSpecialSkill(&fighter) || StateSteps::HasHitPoints(fighter))
        return false;
    StateSteps::DropSpeedOverrides(fighter);
    if (!fighter.movement->isGrounded() || !StateSteps::IsInDyingPose(fighter))
        return false;

    fighter.AnimationController->OnDead();
    if (!StateSteps::HasPlayedOut(fighter))
        return false;
    CharacterFSMSelector::Dead(fighter);
    return true;
}

void CommonCharacterDamaged::CheckAnimation(Character& fighter)
{
    auto& animation = fighter.AnimationController;
    if (animation->IsKnockDown() && fighter.IsGrounded() && !animation->IsBouncing())
        fighter.SetInvincible(true);
    if (StateSteps::HasPlayedOut(fighter, AnimationState::Float_Start) &&
        FloatCompare::LessOrEqualTo(fighter.movement->velocity().y, 0) && fighter.IsGrounded())
        animation->ChangeState(AnimationState::Float_End);
}

static bool LiesAfterFall(const Character& fighter)
{
    return fighter.AnimationController->IsPlaying({AnimationState::KnockBack, AnimationState::Float_End});
}

static bool WantsToGetUpEarly(const Character& fighter)
{
    return fighter.KnockDownTimer()->IsEndOfTime() && fighter.DownRecoverTimer()->IsStarted() &&
           !fighter.HasCondition(ActorConditions::Freeze) && !fighter.HasCondition(ActorConditions::InputHold) &&
           StateSteps::IsStickHeld(fighter);
}

// Whoever was frozen in a fall would otherwise get up before landing.
static void PauseDownTimersWhileFrozen(Character& fighter)
{
    for (Timer* timer : {fighter.KnockDownTimer(), fighter.DownRecoverTimer()}) {
        if (!timer->IsStarted())
            continue;
        if (fighter.HasCondition(ActorConditions::Freeze))
            timer->Pause();
        else
            timer->Resume();
    }
}

void CommonCharacterDamaged::CheckDownRecoverTimer(Character& fighter)
{
    PauseDownTimersWhileFrozen(fighter);
    auto& animation = fighter.AnimationController;
    if (animation->IsDownRecovery() && fighter.IsInvincible()) {
        const float end = TableData::GameInfoModeTable::GetFloat(GameInfoModeType::Down_Recover_Timing, 1);
        if (FloatCompare::GreaterOrEqualTo(animation->GetAnimationNormalizedTime(AnimationState::Down_Recover), end))
            fighter.SetInvincible(false);
    }

    if (fighter.IsStartDownTimer()) {
        if (WantsToGetUpEarly(fighter))
            fighter.DownRecoverTimer()->Stop();
    } else if (LiesAfterFall(fighter)) {
        fighter.StartDownRecoverTimer();
    } else if (animation->IsPlaying(AnimationState::KnockDown)) {
        fighter.StartKnockDownTimer();
    }
}

void CommonCharacterDamaged::CheckLanding(Character& fighter)
{
    auto& animation = fighter.AnimationController;
    const bool hasLainEnough = fighter.IsStartDownTimer() && fighter.KnockDownTimer()->IsEndOfTime() &&
                               fighter.DownRecoverTimer()->IsEndOfTime();
    if (!hasLainEnough || !StateSteps::HasHitPoints(fighter) || !animation->GetBool(AnimatorFlag::Ground))
        return;
    fighter.ResetStartDownTimer();
    fighter.KnockDownTimer()->Stop();
    fighter.DownRecoverTimer()->Stop();
    if (fighter.HasCondition(ActorConditions::Freeze))
        return;

    fighter.ResetHitDelayAnimation();
    if (LiesAfterFall(fighter))
        animation->PlayAnimation(AnimationState::Down_Recover);
    else if (animation->IsPlaying(AnimationState::KnockDown))
        animation->PlayAnimation(AnimationState::KnockDown_Recover);
}

bool CommonCharacterDamaged::CheckIdle(Character& fighter)
{
    if (Battle::IsAttackerSkillSpecialSkill(&fighter))
        return false;
    auto& animation = fighter.AnimationController;
    if ((animation->IsIdle() || animation->IsGuard()) && fighter.IsGrounded()) {
        if (StateSteps::HasHitPoints(fighter))
            CharacterFSMSelector::Idle(fighter);
        else
            CharacterFSMSelector::Dead(fighter);
        return true;
    }
    if (fighter.IsGuard() && (StateSteps::HasPlayedOut(fighter, AnimationState::Guard_Damage) ||
                              StateSteps::HasPlayedOut(fighter, AnimationState::Guard)))
        CharacterFSMSelector::Idle(fighter);
    return false;
}

void CommonCharacterDamaged::CheckRollDodge(Character& fighter, Escape escape)
{
    if (fighter.IsAirborne())
        return;
    const SkillImpactInfo* impact = fighter.DamagedSkillImpactInfo();
    const bool isBlocked = impact && impact->m_isBlockDodge;
    if (isBlocked && TableData::GameInfoModeTable::GetInt(GameInfoModeType::FloatBounceRoll_IgnoreBlockDodge) != 1)
        return;

    auto& animation = fighter.AnimationController;
    if (!isBlocked && animation->IsPlaying(AnimationState::Damage))
        return CheckEmergencyRoll(fighter, escape);
    if (!animation->IsPlaying({AnimationState::Float_End, AnimationState::Float_Bounce}) &&
        !animation->IsDownRecovery())
        return;
    fighter.movement->ResetForce();
    fighter.SetPositionY(0);
    RollDodge(fighter, Urgency::Plain, escape);
}

void CommonCharacterDamaged::CheckEmergencyRoll(Character& fighter, Escape escape)
{
    const CharacterBattleController* battle = fighter.BattleController();
    if (!battle || !battle->isEndOfCooltimeRoll() || !fighter.IsRollCoolTimeEnd() ||
        battle->CurrentRagePoint() < Fixed64(fighter.RollPG()))
        return;
    if (!fighter.IsGrounded()) {
        fighter.movement->ResetForce();
        fighter.AnimationController->PlayAnimation(AnimationState::Idle_Battle);
    }
    RollDodge(fighter, Urgency::Emergency, escape);
}

void CommonCharacterDamaged::RollDodge(Character& fighter, Urgency urgency, Escape escape)
{
    if (fighter.IsGuardCrash() || fighter.IsBeaten())
        return;
    PrevRollDodge(fighter, urgency);
    if (escape == Escape::Roll)
        CharacterFSMSelector::Roll(fighter);
    else
        CharacterFSMSelector::Dodge(fighter);
}

void CommonCharacterDamaged::PrevRollDodge(Character& fighter, Urgency urgency)
{
    StateSteps::CancelSkill(fighter);
    if (urgency != Urgency::Emergency)
        return;
    fighter.battle->SetEmergencyRoll(true);
    fighter.battle->ShowEmergencyRollCoolTime();
    fighter.battle->CreateEmergencyRollEffect();
    fighter.battle->PlayEmergencyRoolSound();
}

// Carries out the escape that was pressed in the air.
void CommonCharacterDamaged::ActionRollAtTouchGround(Character& fighter)
{
    const bool rolls = fighter.battle->TakeAirborneRoll();
    const bool dodges = fighter.battle->TakeAirborneDodge();
    if (rolls || dodges)
        RollDodge(fighter, Urgency::Plain, rolls ? Escape::Roll : Escape::Dodge);
}

// A hit ends a freeze. After an ultimate's hit the body moves again, but the input stays held.
static void ThawOnHit(Character& fighter)
{
    const SkillImpactInfo* impact = fighter.DamagedSkillImpactInfo();
    if (!impact || !fighter.HasCondition(ActorConditions::Freeze))
        return;
    const Skill* skill = impact->GetSkill();
    for (IOnFreezeState* trait : fighter.traits().WithInterface<IOnFreezeState>()) {
        if (skill && skill->IsUltimateSkill())
            trait->TransitionFreeze(&fighter);
        else
            trait->ReleaseFreeze(&fighter);
    }
}

void PlayableCharacterDamaged::Enter(Character& fighter)
{
    fighter.movement->SetFlexibleRestrictValue(0);
    fighter.StopRun();
    fighter.StartTimer(TimerType::Damaged, fighter.DamagedDelay());
    fighter.ResetStartDownTimer();
    fighter.ResetCombo();
    fighter.AnimationController->SetBool(AnimatorFlag::DownRecover, false);
    ThawOnHit(fighter);
}

void PlayableCharacterDamaged::Update(Character& fighter)
{
    CheckDownRecoverTimer(fighter);
    CheckAnimation(fighter);
    CheckLanding(fighter);
    if (!CheckDead(fighter) && !CheckIdle(fighter))
        fighter.CheckInputControllerAtDamaged();
}

void PlayableCharacterDamaged::Exit(Character& fighter)
{
    fighter.movement->SetFlexibleRestrictValue(0.1f);
    fighter.SetInvincible(false);
    fighter.AnimationController->OnLanding(false);
    fighter.SetAttacker(nullptr);
    fighter.SetDamagedSkillImpactInfo(nullptr);
    StateSteps::EnableMovementCollider(fighter, true);
    fighter.DownRecoverTimer()->Stop();
    fighter.KnockDownTimer()->Stop();
}

void PlayableCharacterStun::Enter(Character& fighter)
{
    fighter.EnterStunOrHold();
}

void PlayableCharacterStun::Update(Character& fighter)
{
    if (!StateSteps::HasHitPoints(fighter) && !fighter.HasCondition(ActorConditions::Catched)) {
        if (!Battle::IsAttackerSkillSpecialSkill(&fighter))
            CharacterFSMSelector::Dead(fighter);
        return;
    }

    const bool isGrounded = fighter.movement->isGrounded();
    fighter.AnimationController->OnLanding(isGrounded);
    if (isGrounded)
        fighter.AnimationController->OnDownRecover();
    if (fighter.IsLoopStun()) {
        StateSteps::CancelSkill(fighter);
        fighter.AnimationController->OnStun(AnimationState::Stun);
    }
    fighter.CheckInputControllerAtStun();
}

void PlayableCharacterStun::Exit(Character& fighter)
{
    fighter.AnimationController->SetBool(AnimatorFlag::Stun, false);
    fighter.SetAutoTargeting();

    const auto game = InGameManager::Instance();
    Character* controlled = game->currentControlCharacter();
    fighter.SetTargetToLookAlways(controlled == &fighter ? game->currentOtherCharacter() : controlled);
}

static void AttachToGrab(Character& fighter, const Telegram& msg)
{
    auto* impact = dynamic_cast<SkillImpactCatch*>(msg.data.Get());
    const Actor* grabber = impact ? impact->Owner() : nullptr;
    if (grabber && grabber->m_catchActor)
        grabber->m_catchActor->Attach(&fighter, impact);
}

static void TakeHitWhileStunned(Character& fighter, AnimationState reaction)
{
    if (StateSteps::HasHitPoints(fighter))
        return fighter.AnimationController->OnDamage(reaction);
    if (fighter.HasCondition(ActorConditions::Stun))
        fighter.AnimationController->OnDamage(reaction);
    fighter.RemoveCondition(ActorConditions::Stun);
    CharacterFSMSelector::Damaged(fighter);
}

static void LandWhileStunned(Character& fighter, Vec3 velocity)
{
    if (StateSteps::BounceIfFast(fighter, velocity))
        fighter.SetInvincible(false);
    if (StateSteps::HasPlayedOut(fighter, AnimationState::Float_Start))
        fighter.AnimationController->ChangeState(AnimationState::Float_End);
    fighter.CastingFloatBounce();
}

static void EndStun(Character& fighter)
{
    if (fighter.AnimationController->IsDamaged())
        CharacterFSMSelector::Damaged(fighter);
    else
        CharacterFSMSelector::Idle(fighter);
}

bool PlayableCharacterStun::OnMessage(Character& fighter, const Telegram& msg)
{
    const bool isFree = !fighter.HasCondition(ActorConditions::Catched);
    switch (msg.message.As<ActorMessage>()) {
    case ActorMessage::Catch: AttachToGrab(fighter, msg); break;
    case ActorMessage::Grounded: LandWhileStunned(fighter, msg.dataVector); break;
    case ActorMessage::Skill:
        if (const UIActionButton* button = StateSteps::AvailableButton(fighter);
            isFree && button && button->state == AnimationState::Tag_Out)
            CharacterFSMSelector::Skill(fighter);
        break;
    case ActorMessage::Damaged:
        if (isFree)
            TakeHitWhileStunned(fighter, StateSteps::AnimationOf(msg));
        break;
    case ActorMessage::GoDamaged:
        if (fighter.HasCondition(ActorConditions::Stun))
            fighter.AnimationController->RestoreStunAnimation(true);
        else
            CharacterFSMSelector::Damaged(fighter);
        break;
    case ActorMessage::StunEnd:
        if (isFree)
            EndStun(fighter);
        break;
    default: break;
    }
    return true;
}

void PlayableCharacterDead::Enter(Character& fighter)
{
    StateSteps::CancelSkill(fighter);
    fighter.SetTarget(nullptr);
    fighter.AnimationController->OnDead();
    fighter.SetInvincible(true);
}

void PlayableCharacterDead::Update(Character& fighter)
{
    auto& animation = fighter.AnimationController;
    const bool isAtRest = fighter.IsDown() || animation->IsDead() || fighter.IsIdle();
    if (fighter.IsActivated() && isAtRest && FloatCompare::GreaterThan(animation->GetCurrentNormalizedTime(0), 1))
        OnDead(fighter);
}

void PlayableCharacterDead::OnDead(Actor& actor)
{
    StateSteps::ReportDeath(actor);
}

bool PlayableCharacterDead::OnMessage(Character& fighter, const Telegram& msg)
{
    if (msg.message == ActorMessage::Grounded)
        fighter.CastingFloatBounce();
    return false;
}
