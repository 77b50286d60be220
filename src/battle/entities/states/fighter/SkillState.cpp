#include "battle/entities/states/fighter/SkillState.h"

#include "battle/combat/ToolsBattle.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/movement/Movement.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/animation/CharacterAnimationController.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/states/ButtonGroup.h"
#include "battle/entities/states/StateSteps.h"
#include "battle/entities/states/fighter/CharacterFSMSelector.h"
#include "battle/ui/input/UIActionButton.h"
#include "core/ids/battle.h"

static Skill* SkillBeingCast(Character& fighter)
{
    Skill* skill = fighter.currentSkill();
    return skill && skill->isCasting() ? skill : nullptr;
}

// Cancels the skill that is being cast. Returns false when the skill withstands the interruption.
static bool InterruptSkill(Character& fighter)
{
    Skill* skill = SkillBeingCast(fighter);
    if (!skill)
        return true;
    if (!fighter.CheckDamagedSkillCancel())
        return false;
    skill->CancelSkill(false, false);
    return true;
}

static void AttackObstacle(Character& fighter, const Telegram& msg)
{
    const auto* obstacle = dynamic_cast<const Actor*>(msg.data.Get());
    auto& animation = fighter.AnimationController;
    const bool isFree = animation->IsCurrentAnimation(AnimationState::Idle_Battle) ||
                        animation->IsCurrentAnimation(AnimationState::Run);
    if (!obstacle || fighter.IsAllied(obstacle) || !isFree)
        return;
    if (Skill* skill = fighter.currentSkill())
        fighter.battle->CastingSkill(skill, false);
    else
        fighter.Attack(AnimationState::Combo, false);
}

bool CommonCharacterSkill::OnMessage(Character& fighter, const Telegram& msg)
{
    if (StateSteps::IsEndOf(msg, {AnimationState::Attack})) {
        fighter.SetInvincible(false);
        fighter.materials.ChangeDefaultRimLightData();
        return false;
    }
    switch (msg.message.As<ActorMessage>()) {
    case ActorMessage::Catch: return InterruptSkill(fighter) && StateSteps::TakeCatch(fighter, msg);
    case ActorMessage::Damaged:
        if (InterruptSkill(fighter))
            StateSteps::TakeDamage(fighter, msg);
        return false;
    case ActorMessage::AttackObstacle: AttackObstacle(fighter, msg); return true;
    case ActorMessage::Hold: CharacterFSMSelector::Hold(fighter); return true;
    default: return false;
    }
}

static void ReserveComboStep(Character& fighter, Skill& lastSkill, AnimationState pressed)
{
    if (!lastSkill.isAvailablePreInputFromTemplate())
        return;
    const AnimationState last = lastSkill.state();
    const bool continuesChain = pressed == last || last == AnimationState::Counter || last == AnimationState::Combo;
    const bool isNew = fighter.battle->ReservedSkill() != pressed;
    fighter.battle->SetReservedSkill(pressed);
    if (!isNew)
        return;
    fighter.battle->TakeComboTap();
    if (continuesChain)
        lastSkill.SetSpeedAtTime();
}

void CommonCharacterSkill::ProcessPreInputAttack(Character& fighter, Skill* lastSkill, const UIActionButton& button,
                                                 ProcessAttackCallback attack)
{
    if (!lastSkill || lastSkill->IsChargingLoop())
        return;
    const ButtonGroup group = ButtonGroupOf(button.state);
    if (group == ButtonGroup::Attack)
        return ReserveComboStep(fighter, *lastSkill, button.state);
    if (group == ButtonGroup::Other || group == ButtonGroup::Evasion || button.state == lastSkill->state())
        return;
    if (lastSkill->state() == AnimationState::Combo || lastSkill->IsAvailableMoving())
        attack(fighter, button.state, true);
    else
        fighter.battle->SetReservedSkill(button.state);
}

static bool IsUnusedPress(const UIActionButton* button)
{
    return button && button->isAvailable();
}

static bool IsAttackHeld(const UIActionButton* button)
{
    return IsUnusedPress(button) && ButtonGroupOf(button->state) == ButtonGroup::Attack;
}

// Each tap on "Attack" brings a blow of the combo. One that comes early waits until the running blow takes it. Whoever
// presses another button meanwhile, such as the guard, wants no more blows.
static void AnswerComboTaps(Character& fighter, const UIActionButton* button)
{
    fighter.battle->WatchAttackButton(IsAttackHeld(button));
    if (IsUnusedPress(button) && !IsAttackHeld(button))
        fighter.battle->ForgetComboTaps();
    if (Skill* blow = fighter.currentSkill(); blow && blow->HasNextBlow() && fighter.battle->ComboTaps() > 0)
        ReserveComboStep(fighter, *blow, AnimationState::Combo);
}

void CommonCharacterSkill::CheckCancelFrame(Character& fighter, const UIActionButton* button,
                                            ProcessAttackCallback attack)
{
    Skill* skill = SkillBeingCast(fighter);
    if (!skill)
        return;
    if (skill->IsAvailableMoving()) {
        const bool hasAction = button && button->state != AnimationState::None;
        const bool isCharging = fighter.AnimationController->IsInputSkillCasting();
        if (StateSteps::IsStickHeld(fighter) && (isCharging || !hasAction)) {
            skill->CancelSkill(true, false);
            CharacterFSMSelector::Move(fighter);
        } else if (IsUnusedPress(button) && !skill->IsChargingLoop() && !attack(fighter, button->state, false) &&
                   ButtonGroupOf(button->state) == ButtonGroup::Evasion) {
            CharacterFSMSelector::Roll(fighter);
        }
    }

    skill = fighter.currentSkill();
    const bool wantsGuard = IsUnusedPress(button) && button->state == AnimationState::Guard;
    if (!skill || !wantsGuard || !skill->IsGuardCancelTime() || skill->IsChargingLoop())
        return;
    skill->CancelSkill(false, false);
    CharacterFSMSelector::Guard(fighter);
}

void PlayableCharacterSkill::Enter(Character& fighter)
{
    // A projectile may have cast its linked skill already.
    if (fighter.AnimationController->IsAttack() && fighter.currentSkill())
        return;
    fighter.battle->ResetReservesAction();
    fighter.ResetDamagedCombo();
    fighter.movement->SetAirbonePushEnable(true);

    UIActionButton* button = StateSteps::PressedButton(fighter);
    fighter.battle->WatchAttackButton(IsAttackHeld(button));
    if (IsUnusedPress(button)) {
        if (!ProcessAttack(fighter, button->state, false) && !fighter.HasCondition(ActorConditions::Stun))
            CharacterFSMSelector::Idle(fighter);
        fighter.battle->SetAttackStartSkill(fighter.currentSkill());
    }

    // The counter only borrows its button.
    if (button && button->state == AnimationState::Counter)
        button->state = std::exchange(button->prevState, AnimationState::None);
}

void PlayableCharacterSkill::Update(Character& fighter)
{
    const UIActionButton* button = StateSteps::PressedButton(fighter);
    const Skill* skill = fighter.currentSkill();
    if (!skill || (!fighter.AnimationController->IsAttack() && !skill->isCasting()))
        return EndAttack(fighter, button);

    AnswerComboTaps(fighter, button);

    // Each of the following steps may start another skill.
    if (IsUnusedPress(button)) {
        fighter.battle->CheckCastingInputKeyLinkedSkill(button->state);
        ProcessPreInputAttack(fighter, fighter.currentSkill(), *button, ProcessAttack);
        Ombrine::Tools::ProcessPreInputAction(&fighter, fighter.currentSkill(), button);
    }

    // A roll doesn't wait until its button is let go. Any other button goes first.
    const bool wantsOther = IsUnusedPress(button) && ButtonGroupOf(button->state) != ButtonGroup::Evasion;
    if (!wantsOther && fighter.battle->CheckReservedAction())
        return;

    skill = fighter.currentSkill();
    const AnimationState reserved = fighter.battle->ReservedSkill();
    if (Ombrine::Tools::IsSkillButton(reserved) && reserved != AnimationState::Combo && skill &&
        skill->isAvailablePreInputFromTemplate())
        ProcessAttack(fighter, reserved, false);
    CheckCancelFrame(fighter, button, ProcessAttack);
}

void PlayableCharacterSkill::Exit(Character& fighter)
{
    StateSteps::CancelSkill(fighter);
    fighter.battle->willTagCharacter = 0;
    fighter.movement->SetAirbonePushEnable(false);
}

static void FaceOpponentUnlessSteered(Character& fighter)
{
    if (StateSteps::IsStickHeld(fighter))
        return;
    if (fighter.HasLookAlwaysTarget())
        fighter.LookAtAlwaysTarget();
    else if (fighter.HasTarget())
        fighter.LookAtTarget();
}

static bool TurnAndAttack(Character& fighter, AnimationState state, bool isLinked)
{
    switch (ButtonGroupOf(state)) {
    case ButtonGroup::Attack:
        FaceOpponentUnlessSteered(fighter);
        fighter.movement->ClearDestination();
        fighter.StopRun();
        return fighter.Attack(AnimationState::Combo, isLinked);
    case ButtonGroup::Skill:
        FaceOpponentUnlessSteered(fighter);
        fighter.CancelMoveForSkillCasting(true);
        return fighter.Attack(state, isLinked);
    case ButtonGroup::Ultimate: fighter.LookAtAlwaysTarget(); return fighter.Attack(state, isLinked);
    case ButtonGroup::Counter:
        if (Actor* attacker = fighter.Attacker())
            fighter.LookAt(attacker);
        return fighter.Attack(state, isLinked);
    default: return false;
    }
}

bool PlayableCharacterSkill::ProcessAttack(Character& fighter, AnimationState state, bool isLinked)
{
    // While the fighter takes no presses, an earlier one waits. Two who froze each other would never move again.
    if (fighter.HasCondition(ActorConditions::Freeze) || fighter.HasCondition(ActorConditions::InputHold))
        return true;
    if (!Ombrine::Tools::CheckAvailableSkill(&fighter, state))
        return false;
    if (Skill* running = SkillBeingCast(fighter)) {
        const bool isTooEarly =
            state == AnimationState::Combo && running->IsCombo() && !running->isAvailablePreInputFromTemplate();
        if (isTooEarly || running->IsChargingLoop())
            return true;
        running->CancelSkill(false, false);
    }

    const bool hasStarted = TurnAndAttack(fighter, state, isLinked);
    if (fighter.currentSkill() && !isLinked)
        fighter.battle->SetAttackStartSkill(fighter.currentSkill());
    return hasStarted;
}

void PlayableCharacterSkill::EndAttack(Character& fighter, const UIActionButton* button)
{
    const AnimationState reserved = fighter.battle->ReservedSkill();
    if (Ombrine::Tools::IsSkillButton(reserved)) {
        if (ProcessAttack(fighter, reserved, true) || fighter.currentSkill())
            return;
        CharacterFSMSelector::Idle(fighter);
        fighter.battle->SetReservedSkill(AnimationState::MAX);
    } else if (IsUnusedPress(button)) {
        // This tap gets its blow at once.
        fighter.battle->WatchAttackButton(IsAttackHeld(button));
        fighter.battle->ForgetComboTaps();
        if (!ProcessAttack(fighter, button->state, true))
            CharacterFSMSelector::Idle(fighter);
    } else if (StateSteps::IsStickHeld(fighter)) {
        CharacterFSMSelector::Move(fighter);
    } else {
        CharacterFSMSelector::Idle(fighter);
    }
}
