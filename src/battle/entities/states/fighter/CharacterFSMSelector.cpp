#include "battle/entities/states/fighter/CharacterFSMSelector.h"

#include "battle/combat/ToolsBattle.h"
#include "battle/combat/controllers/CharacterBattleController.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/states/StateSteps.h"
#include "battle/entities/states/fighter/FighterStates.h"
#include "battle/ui/input/InputController.h"
#include "battle/ui/input/UIActionButton.h"
#include "core/ids/battle.h"
#include "core/math/FloatCompare.h"

template <class State>
static void ChangeFighterState(Character& fighter)
{
    if (fighter.FSM)
        fighter.FSM->ChangeState(State::Instance());
}

void CharacterFSMSelector::Idle(Character& fighter)
{
    ChangeFighterState<PlayableCharacterIdle>(fighter);
}

void CharacterFSMSelector::Move(Character& fighter)
{
    ChangeFighterState<PlayableCharacterMove>(fighter);
}

void CharacterFSMSelector::Damaged(Character& fighter)
{
    ChangeFighterState<PlayableCharacterDamaged>(fighter);
}

void CharacterFSMSelector::Stun(Character& fighter)
{
    ChangeFighterState<PlayableCharacterStun>(fighter);
}

void CharacterFSMSelector::Hold(Character& fighter)
{
    ChangeFighterState<PlayableCharacterHold>(fighter);
}

void CharacterFSMSelector::Dead(Character& fighter)
{
    ChangeFighterState<PlayableCharacterDead>(fighter);
}

void CharacterFSMSelector::GameWait(Character& fighter)
{
    ChangeFighterState<PlayableCharacterGameWait>(fighter);
}

void CharacterFSMSelector::TagOut(Character& fighter)
{
    ChangeFighterState<PlayableCharacterTagOut>(fighter);
}

void CharacterFSMSelector::Dodge(Character& fighter)
{
    ChangeFighterState<PlayableCharacterDodge>(fighter);
}

void CharacterFSMSelector::Guard(Character& fighter)
{
    if (fighter.IsGuardCrash() || !fighter.IsGrounded())
        return;
    const CharacterBattleController* battle = fighter.BattleController();
    if (battle && FloatCompare::LessOrEqualTo(float(battle->CurrentGuardPoint()), 0))
        return;
    ChangeFighterState<PlayableCharacterGuard>(fighter);
}

static bool IsRollingBackwards(const Character& fighter)
{
    if (!fighter.inputController)
        return false;
    const Movement_Direction direction = fighter.inputController->RollDirection();
    const bool isTurned = direction != Movement_Direction::None && direction != fighter.GetDirection();
    return isTurned || fighter.IsBackMoving();
}

void CharacterFSMSelector::Roll(Character& fighter)
{
    if (!fighter.IsRollCoolTimeEnd())
        return;
    StateSteps::CancelSkill(fighter);
    if (IsRollingBackwards(fighter) && !fighter.IsDamaged() && !fighter.IsDown())
        BackStep(fighter);
    else
        ChangeFighterState<PlayableCharacterRoll>(fighter);
}

void CharacterFSMSelector::BackStep(Character& fighter)
{
    StateSteps::CancelSkill(fighter);
    ChangeFighterState<PlayableCharacterBackStep>(fighter);
}

void CharacterFSMSelector::Skill(Character& fighter)
{
    const UIActionButton* button = StateSteps::PressedButton(fighter);
    if (button && button->state != AnimationState::Tag_Out &&
        !Ombrine::Tools::CheckAvailableSkill(&fighter, button->state))
        return;
    ChangeFighterState<PlayableCharacterSkill>(fighter);
}

// A rollback into a state that is missing here would leave the fighter without any.
static std::span<StateBase<Character>* const> NumberedFighterStates()
{
    static StateBase<Character>* const states[] = {
        PlayableCharacterIdle::Instance(),     PlayableCharacterMove::Instance(),
        PlayableCharacterGuard::Instance(),    PlayableCharacterHold::Instance(),
        PlayableCharacterDamaged::Instance(),  PlayableCharacterStun::Instance(),
        PlayableCharacterDead::Instance(),     PlayableCharacterRoll::Instance(),
        PlayableCharacterBackStep::Instance(), PlayableCharacterDodge::Instance(),
        PlayableCharacterSkill::Instance(),    PlayableCharacterGameWait::Instance(),
        PlayableCharacterGallery::Instance(),  PlayableCharacterTagIn::Instance(),
        PlayableCharacterTagOut::Instance(),   PlayableCharacterRevival::Instance(),
    };
    return states;
}

int32_t CharacterFSMSelector::NumberOf(const StateBase<Character>* state)
{
    const auto states = NumberedFighterStates();
    const auto found = std::ranges::find(states, state);
    return found == states.end() ? -1 : static_cast<int32_t>(found - states.begin());
}

StateBase<Character>* CharacterFSMSelector::StateOf(int32_t number)
{
    const auto states = NumberedFighterStates();
    return number >= 0 && number < std::ssize(states) ? states[number] : nullptr;
}

template <class State>
static bool IsInFighterState(const Actor* actor)
{
    const auto* fighter = dynamic_cast<const Character*>(actor);
    return fighter && fighter->FSM && fighter->FSM->CurrentState == State::Instance();
}

bool FSMChecker::IsDamaged(const Actor* actor)
{
    return IsInFighterState<PlayableCharacterDamaged>(actor);
}

bool FSMChecker::IsStun(const Actor* actor)
{
    return IsInFighterState<PlayableCharacterStun>(actor);
}

// --- Nothing calls these yet ---

void CharacterFSMSelector::TagIn(Character& fighter)
{
    ChangeFighterState<PlayableCharacterTagIn>(fighter);
}

bool FSMChecker::IsIdle(const Actor* actor)
{
    return IsInFighterState<PlayableCharacterIdle>(actor);
}

bool FSMChecker::IsGuard(const Actor* actor)
{
    return IsInFighterState<PlayableCharacterGuard>(actor);
}

bool FSMChecker::IsHold(const Actor* actor)
{
    return IsInFighterState<PlayableCharacterHold>(actor);
}

bool FSMChecker::IsDead(const Actor* actor)
{
    return IsInFighterState<PlayableCharacterDead>(actor);
}

bool FSMChecker::IsGameWait(const Actor* actor)
{
    return IsInFighterState<PlayableCharacterGameWait>(actor);
}

bool FSMChecker::IsRoll(const Actor* actor)
{
    return IsInFighterState<PlayableCharacterRoll>(actor);
}
