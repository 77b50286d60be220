#include "battle/entities/states/fighter/StandingStates.h"

#include "battle/combat/controllers/CharacterBattleController.h"
#include "battle/combat/movement/Movement.h"
#include "battle/entities/animation/CharacterAnimationController.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/states/StateSteps.h"
#include "battle/entities/states/fighter/CharacterFSMSelector.h"
#include "battle/entities/states/fighter/RoundStates.h"
#include "battle/netcode/loop/NetCodeInput.h"
#include "battle/ui/input/InputController.h"
#include "core/ids/account.h"
#include "core/ids/battle.h"
#include "core/math/FloatCompare.h"

void PlayableCharacterGlobal::Update(Character& fighter)
{
    auto& movement = fighter.movement;
    fighter.AnimationController->OnLanding(FloatCompare::LessOrEqualTo(movement->velocity().y, 0) &&
                                           movement->isGrounded());
}

bool PlayableCharacterGlobal::OnMessage(Character& fighter, const Telegram& msg)
{
    switch (msg.message.As<ActorMessage>()) {
    case ActorMessage::Dead:
        // A fighter who is falling or held dies later, from that state.
        if (FSMChecker::IsDamaged(&fighter) || fighter.HasCondition(ActorConditions::Catched))
            return false;
        fighter.AnimationController->PlayAnimation(AnimationState::Dead);
        CharacterFSMSelector::Dead(fighter);
        return true;
    case ActorMessage::Tag_Out: CharacterFSMSelector::TagOut(fighter); return true;
    case ActorMessage::GameWait:
        if (StateSteps::HasHitPoints(fighter))
            CharacterFSMSelector::GameWait(fighter);
        return true;
    case ActorMessage::AutoCharacter: return true;
    case ActorMessage::Stun:
        if (fighter.FSM->CurrentState == PlayableCharacterTagOut::Instance())
            return false;
        if (StateSteps::HasHitPoints(fighter))
            CharacterFSMSelector::Stun(fighter);
        return true;
    default: return false;
    }
}

// Handles the messages that a fighter on its feet always answers in the same way.
static bool OnStandingMessage(Character& fighter, const Telegram& msg)
{
    switch (msg.message.As<ActorMessage>()) {
    case ActorMessage::Catch: return StateSteps::TakeCatch(fighter, msg);
    case ActorMessage::Guard: CharacterFSMSelector::Guard(fighter); return true;
    case ActorMessage::Roll: CharacterFSMSelector::Roll(fighter); return true;
    case ActorMessage::Dodge: CharacterFSMSelector::Dodge(fighter); return true;
    case ActorMessage::Hold: CharacterFSMSelector::Hold(fighter); return true;
    case ActorMessage::Damaged: StateSteps::TakeDamage(fighter, msg); return true;
    default: return false;
    }
}

static bool IsGuardedHit(const Telegram& msg)
{
    return msg.message == ActorMessage::Damaged && StateSteps::AnimationOf(msg) == AnimationState::Guard_Damage;
}

static bool DieIfBeaten(Character& fighter)
{
    if (StateSteps::HasHitPoints(fighter) && !fighter.IsBeaten())
        return false;
    CharacterFSMSelector::Dead(fighter);
    return true;
}

void PlayableCharacterIdle::Enter(Character& fighter)
{
    fighter.AnimationController->RestoreStunAnimation(true);
    fighter.StopRun();
    fighter.ResetDamagedCombo();
    if (fighter.HasTarget())
        fighter.LookAt(fighter.Target());
}

// Starts the evasion that the last one has queued, and tells whether there was one.
static bool RunReservedEvasion(Character& fighter)
{
    bool wasReserved = true;
    switch (fighter.ReservedAnimationState()) {
    case AnimationState::Roll: CharacterFSMSelector::Roll(fighter); break;
    case AnimationState::Back_Step: CharacterFSMSelector::BackStep(fighter); break;
    case AnimationState::Dodge_Up:
    case AnimationState::Dodge_Down: CharacterFSMSelector::Dodge(fighter); break;
    default: wasReserved = false;
    }
    fighter.SetReservedAnimationState(AnimationState::None);
    return wasReserved;
}

void PlayableCharacterIdle::Update(Character& fighter)
{
    InputController* input = fighter.inputController;
    if (!input)
        return;
    if (fighter.IsGrounded()) {
        if (RunReservedEvasion(fighter))
            return;
        if (input->IsJoystickInput())
            return CharacterFSMSelector::Move(fighter);
        if (DieIfBeaten(fighter))
            return;
        if (fighter.IsDown())
            fighter.AnimationController->OnDownRecover();
        else if (fighter.AnimationController->IsGuard() && !input->IsActionPressed(AnimationState::Guard))
            fighter.AnimationController->OnIdle();
    }
    input->UpdateAction();
}

void PlayableCharacterIdle::Exit(Character& fighter)
{
    fighter.AnimationController->SetBool(AnimatorFlag::GoToIdle, false);
}

bool PlayableCharacterIdle::OnMessage(Character& fighter, const Telegram& msg)
{
    if (IsGuardedHit(msg)) {
        fighter.AnimationController->OnDamage(AnimationState::Guard_Damage);
        return true;
    }
    if (msg.message != ActorMessage::Skill)
        return OnStandingMessage(fighter, msg);
    if (fighter.IsGrounded())
        CharacterFSMSelector::Skill(fighter);
    return true;
}

void PlayableCharacterMove::Enter(Character& fighter)
{
    if (!fighter.AnimationController->IsPlaying(AnimationState::Run)) {
        fighter.Run();
        fighter.ResetHitDelayAnimation();
    }
    Update(fighter);
}

// Changes between walking forward and back when the stick is turned round at once, or the opponent changes sides.
static void ChangeStride(Character& fighter)
{
    const Movement_Direction way = fighter.inputController->GetMovementDir();
    const AnimationState wrong = way == fighter.GetDirection() ? AnimationState::Back_Walk : AnimationState::Run;
    if (way != Movement_Direction::None && fighter.AnimationController->IsPlaying(wrong))
        fighter.Run();
}

void PlayableCharacterMove::Update(Character& fighter)
{
    if (fighter.inputController)
        fighter.inputController->ProcessMovement();
    fighter.SetAutoTargeting();
    if (!StateSteps::IsStickHeld(fighter))
        return CharacterFSMSelector::Idle(fighter);
    ChangeStride(fighter);
    if (DieIfBeaten(fighter))
        return;
    if (NetCodeInput::IsAutoGuard(&fighter))
        return CharacterFSMSelector::Guard(fighter);
    fighter.inputController->UpdateAction();
}

void PlayableCharacterMove::Exit(Character& fighter)
{
    if (fighter.HasTarget())
        fighter.LookAt(fighter.Target());
    fighter.StopRun();
}

bool PlayableCharacterMove::OnMessage(Character& fighter, const Telegram& msg)
{
    if (msg.message == ActorMessage::ComboAttack || msg.message == ActorMessage::Skill)
        return fighter.DoSkillOrCombo(msg);
    return OnStandingMessage(fighter, msg);
}

void PlayableCharacterGuard::Enter(Character& fighter)
{
    if (!fighter.AnimationController->IsPlaying(AnimationState::Guard)) {
        fighter.AnimationController->OnGuard();
        fighter.LookAtAlwaysTarget();
    }
    fighter.ResetDamagedCombo();
    fighter.movement->Stop();
    fighter.StopGuardPointRecoveryTimer();
}

static bool KeepsGuarding(Character& fighter)
{
    if (!fighter.inputController)
        return false;
    if (fighter.inputController->IsPressedGuardButton() || NetCodeInput::IsAutoGuard(&fighter))
        return true;
    return !fighter.AnimationController->IsIdle() && (fighter.IsDown() || fighter.IsAirborne());
}

void PlayableCharacterGuard::Update(Character& fighter)
{
    fighter.AnimationController->CheckGuardDamage();
    if (KeepsGuarding(fighter))
        return fighter.inputController->UpdateAction();
    fighter.AnimationController->OnIdle();
    CharacterFSMSelector::Idle(fighter);
}

void PlayableCharacterGuard::Exit(Character& fighter)
{
    fighter.AnimationController->SetBool(AnimatorFlag::Guard, false);
    if (CharacterBattleController* battle = fighter.BattleController())
        battle->StartGuardPointRecovery(battle->GuardPointRecoveryStartDelay());
}

bool PlayableCharacterGuard::OnMessage(Character& fighter, const Telegram& msg)
{
    if (IsGuardedHit(msg)) {
        fighter.AnimationController->OnDamage(AnimationState::Guard_Damage);
        StateSteps::CountAction(fighter, AchievementInGameAction::Guard);
        return true;
    }
    if (StateSteps::IsEndOf(msg, {AnimationState::Damage})) {
        fighter.AnimationController->ChangeState(AnimationState::Guard);
        return false;
    }
    switch (msg.message.As<ActorMessage>()) {
    case ActorMessage::Skill: CharacterFSMSelector::Skill(fighter); return true;
    case ActorMessage::Guard:
    case ActorMessage::BreakDefense:
    case ActorMessage::Guard_Crash: return true;
    default: return OnStandingMessage(fighter, msg);
    }
}
