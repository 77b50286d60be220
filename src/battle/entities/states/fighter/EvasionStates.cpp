#include "battle/entities/states/fighter/EvasionStates.h"

#include "app/sound/SoundManager.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/entities/animation/CharacterAnimationController.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/states/ButtonGroup.h"
#include "battle/entities/states/StateSteps.h"
#include "battle/entities/states/fighter/CharacterFSMSelector.h"
#include "battle/entities/traits/Traits.h"
#include "battle/entities/visuals/ShownEffects.h"
#include "battle/netcode/statistics/NetCodeDebugger_BalanceQALog.h"
#include "battle/ui/input/InputController.h"
#include "battle/ui/input/UIActionButton.h"
#include "core/ids/account.h"
#include "core/ids/battle.h"
#include "core/math/FloatCompare.h"
#include "core/time/SyncClock.h"

// The normalised times from which an evasion takes the inputs in which the three differ.
struct EvasionTimings {
    float nextEvasion = 0;
    float maxModeSkill = 0;
};

// Lets a skill or another evasion follow, once the animation has come far enough.
static void CheckInputNextAction(Character& fighter, EvasionTimings timings)
{
    UIActionButton* button = StateSteps::AvailableButton(fighter);
    if (!button)
        return;
    const float time = fighter.AnimationController->GetCurrentNormalizedTime(0);
    const ButtonGroup group = ButtonGroupOf(button->state);
    if (group == ButtonGroup::Other)
        return;

    if (group == ButtonGroup::Evasion) {
        button->isDirty = true;
        if (FloatCompare::LessThan(time, timings.nextEvasion))
            return;

        // A state can't follow itself, so the next evasion starts from the idle state's next update.
        fighter.SetReservedAnimationState(button->state);
        CharacterFSMSelector::Idle(fighter);
        fighter.AnimationController->PlayAnimation(AnimationState::Idle_Battle);
        return;
    }

    float from = fighter.RollTimingSkill();
    if (button->state == AnimationState::Combo)
        from = fighter.RollTimingCombo();
    else if (button->state == AnimationState::MaxModeSkill)
        from = timings.maxModeSkill;
    if (FloatCompare::GreaterOrEqualTo(time, from))
        CharacterFSMSelector::Skill(fighter);
}

// An evasion ends with a hit or with one of its animations, and swallows all other messages.
static bool OnEvasionMessage(Character& fighter, const Telegram& msg, std::initializer_list<AnimationState> animations)
{
    if (msg.message == ActorMessage::Damaged)
        StateSteps::TakeDamage(fighter, msg);
    else if (StateSteps::IsEndOf(msg, animations))
        CharacterFSMSelector::Idle(fighter);
    return true;
}

static void ShowEvasion(Character& fighter)
{
    for (INotifyUISkillCooltime* trait : fighter.traits().WithInterface<INotifyUISkillCooltime>())
        trait->SetCooltime(fighter.entityID(), AnimationState::Roll);
    if (!ShownEffects::IsShownAgain(fighter, ShownEffects::Kind::Evasion))
        SoundManager::Instance()->PlaySound("Prefabs/SND/battle/Roll_01");
}

static void EndRollOrDodge(Character& fighter)
{
    fighter.SetInvincible(false);
    fighter.battle->SetEmergencyRoll(false);
    fighter.battle->ResetReservesAction();
    StateSteps::EnableMovementCollider(fighter, true);
    fighter.SetAutoTargeting();
}

void CommonCharacterRoll::CheckInvincible(Character& fighter)
{
    if (!fighter.AnimationController->IsRoll())
        return;
    const RollActionData& roll = fighter.IsEmergencyRoll() ? fighter.EscapeRollData : fighter.RollData;
    const float time = fighter.AnimationController->GetCurrentNormalizedTime(0);
    if (FloatCompare::LessThan(time, roll.InvincibleEndNormalizedTime)) {
        if (FloatCompare::GreaterOrEqualTo(time, roll.InvincibleStartNormalizedTime) &&
            !fighter.HasCondition(ActorConditions::Freeze))
            fighter.SetInvincible(true);
    } else if (fighter.IsInvincible()) {
        fighter.SetInvincible(false);
        StateSteps::EnableMovementCollider(fighter, true);
    }
}

void PlayableCharacterRoll::Enter(Character& fighter)
{
    NetCodeDebugger_BalanceQALog::AddRollCount(fighter.entityID());
    fighter.StopRun();
    fighter.ResetDamagedCombo();
    fighter.StartRollCoolTime();
    fighter.SetRollActionData();
    if (fighter.inputController)
        fighter.inputController->RotateRollDirection();
    if (!fighter.AnimationController->IsRoll()) {
        fighter.ResetHitDelayAnimation();
        fighter.AnimationController->OnRoll();
        fighter.AnimationController->StepZero();
    }

    StateSteps::EnableMovementCollider(fighter, false);
    if (!fighter.HasCondition(ActorConditions::Freeze)) {
        fighter.SetInvincible(true);
        CheckInvincible(fighter);
    }
    ShowEvasion(fighter);
    StateSteps::CountAction(fighter, AchievementInGameAction::Roll);
}

void PlayableCharacterRoll::Update(Character& fighter)
{
    CheckInvincible(fighter);
    if (fighter.IsRoll())
        CheckInputNextAction(fighter, {.nextEvasion = fighter.RollTiming()});
}

void PlayableCharacterRoll::Exit(Character& fighter)
{
    fighter.AnimationController->SetBool(AnimatorFlag::Roll, false);
    EndRollOrDodge(fighter);
}

bool PlayableCharacterRoll::OnMessage(Character& fighter, const Telegram& msg)
{
    return OnEvasionMessage(fighter, msg, {AnimationState::Roll});
}

void PlayableCharacterBackStep::Enter(Character& fighter)
{
    auto& animation = fighter.AnimationController;
    NetCodeDebugger_BalanceQALog::AddRollCount(fighter.entityID());
    fighter.StartRollCoolTime();
    fighter.StopRun();
    fighter.ResetDamagedCombo();
    fighter.LookAtAlwaysTarget();
    if (!animation->IsBackStep()) {
        animation->OnBackStep();
        animation->StepZero();
    }

    fighter.SetInvincible(false);
    StateSteps::EnableMovementCollider(fighter, false);
    CheckInvincible(fighter);

    // The stance is the one animation that leads into the back step without waiting for its own end.
    if (SyncClock::current->m_enableSync && !animation->IsBackStep())
        animation->PlayAnimation(AnimationState::Idle_Battle);
    ShowEvasion(fighter);
}

void PlayableCharacterBackStep::Update(Character& fighter)
{
    CheckInvincible(fighter);
    if (fighter.IsBackStep())
        CheckInputNextAction(fighter, {.nextEvasion = fighter.BackStepTiming()});
}

void PlayableCharacterBackStep::Exit(Character& fighter)
{
    fighter.SetInvincible(false);
    StateSteps::EnableMovementCollider(fighter, true);
}

bool PlayableCharacterBackStep::OnMessage(Character& fighter, const Telegram& msg)
{
    return OnEvasionMessage(fighter, msg, {AnimationState::Back_Step});
}

void PlayableCharacterDodge::Enter(Character& fighter)
{
    if (!fighter.AnimationController->IsDodge())
        fighter.EnterDodge(fighter.battle->RollDirection());
    fighter.ResetDamagedCombo();
    ShowEvasion(fighter);
}

void PlayableCharacterDodge::Update(Character& fighter)
{
    const UIActionButton* button = StateSteps::AvailableButton(fighter);
    if (button && button->state == AnimationState::Tag_Out)
        CharacterFSMSelector::Skill(fighter);
    if (fighter.IsDodge())
        CheckInputNextAction(fighter, {.nextEvasion = fighter.RollTiming(), .maxModeSkill = fighter.RollTimingSkill()});
}

void PlayableCharacterDodge::Exit(Character& fighter)
{
    EndRollOrDodge(fighter);
}

bool PlayableCharacterDodge::OnMessage(Character& fighter, const Telegram& msg)
{
    return OnEvasionMessage(fighter, msg, {AnimationState::Dodge_Up, AnimationState::Dodge_Down});
}
