#include "battle/entities/states/StateSteps.h"

#include "app/services/GameDefine.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/movement/Movement.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/animation/CharacterAnimationController.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/states/fighter/CharacterFSMSelector.h"
#include "battle/ui/input/InputController.h"
#include "battle/ui/input/UIActionButton.h"
#include "core/math/FloatCompare.h"
#include "data/model/match/InGameFighterData.h"

namespace StateSteps {
bool IsEndOf(const Telegram& msg, std::initializer_list<AnimationState> states)
{
    return msg.message == TelegramMessage::Animation::EndAnimation && std::ranges::count(states, AnimationOf(msg)) > 0;
}

bool HasHitPoints(const Actor& actor)
{
    return FloatCompare::GreaterThan(float(actor.currentHp()), 0);
}

bool HasPlayedOut(const Actor& actor, AnimationState state)
{
    return FloatCompare::GreaterOrEqualTo(actor.animationDriver->GetAnimationNormalizedTime(state), 1);
}

bool HasPlayedOut(const Actor& actor)
{
    return FloatCompare::GreaterOrEqualTo(actor.animationDriver->GetCurrentNormalizedTime(0), 1);
}

bool IsInDyingPose(const Actor& actor)
{
    auto& driver = actor.animationDriver;
    return driver->IsKnockDown() || driver->IsPlaying({AnimationState::Guard, AnimationState::Dead});
}

void DropSpeedOverrides(Actor& actor)
{
    if (FloatCompare::NotEqual(actor.animationDriver->GetAnimationSpeed(), 1))
        actor.animationDriver->ClearSpeedList();
}

void ReportDeath(Actor& actor)
{
    EnableMovement(actor, false);
    actor.OnDead();
}

void CancelSkill(Actor& actor)
{
    if (Skill* skill = actor.currentSkill())
        skill->CancelSkill(false, false);
}

void EnableInput(Actor& actor, bool enable)
{
    if (actor.inputController)
        actor.inputController->SetEnabled(enable);
}

void EnableMovement(Actor& actor, bool enable)
{
    if (actor.movement)
        actor.movement->SetEnabled(enable);
}

void EnableMovementCollider(Actor& actor, bool enable)
{
    if (actor.movement)
        actor.movement->ActiveCollider(enable);
}

void ForgetInputs(Actor& actor)
{
    if (actor.inputController)
        actor.inputController->SetIKSData({.animationState = AnimationState::Idle});
    ClearReservedData(actor);
}

void ClearReservedData(Actor& actor)
{
    if (actor.battle)
        actor.battle->ClearReservedData();
}

void CheckTagOutEnd(Actor& actor)
{
    auto& driver = actor.animationDriver;
    if (driver->IsPlaying(AnimationState::Tag_Out) &&
        FloatCompare::GreaterThan(driver->GetCurrentNormalizedTime(0), 0.8f))
        actor.SetTagOutEnd(true);
    else if (driver->IsPlaying(AnimationState::Idle_Battle) && !actor.IsActivated())
        driver->PlayAnimation(AnimationState::Tag_Out);
}

void Park(Actor& actor)
{
    actor.transform->SetPosition(GameDefine::TagInReadyPosition);
}

bool IsStickHeld(const Actor& actor)
{
    return actor.inputController && actor.inputController->IsJoystickInput();
}

UIActionButton* PressedButton(Actor& actor)
{
    return actor.inputController ? actor.inputController->GetPressedAction() : nullptr;
}

UIActionButton* AvailableButton(Actor& actor)
{
    UIActionButton* button = PressedButton(actor);
    return button && button->isAvailable() ? button : nullptr;
}

bool TakeCatch(Character& fighter, const Telegram& msg)
{
    if (!fighter.DoCatch(msg))
        return false;
    CharacterFSMSelector::Stun(fighter);
    return true;
}

void TakeDamage(Character& fighter, const Telegram& msg)
{
    fighter.AnimationController->OnDamage(AnimationOf(msg));
    CharacterFSMSelector::Damaged(fighter);
}

bool BounceIfFast(Character& fighter, Vec3 velocity)
{
    constexpr float BounceSpeed = 5;
    if (!FloatCompare::GreaterThan(std::abs(velocity.y), BounceSpeed))
        return false;
    fighter.Bounce(velocity);
    fighter.DamagedTimer()->Reset();
    return true;
}

void CountAction(Character& fighter, AchievementInGameAction action)
{
    if (fighter.InGameData)
        fighter.InGameData->AddActionData(action);
}
} // namespace StateSteps
