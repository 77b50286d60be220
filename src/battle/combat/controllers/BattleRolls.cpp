// The rolls and dodges that wait for a skill to allow them, and the emergency roll.
#include "app/sound/SoundManager.h"
#include "app/ui/UIManager.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/states/fighter/CharacterFSMSelector.h"
#include "battle/entities/visuals/ShownEffects.h"
#include "battle/ui/hud/UIView_IngameInfoDisplay.h"
#include "battle/ui/input/InputController.h"
#include "core/ids/battle.h"
#include "core/ids/tables.h"
#include "core/ids/views.h"
#include "core/text/StringDefine.h"
#include "core/time/Time.h"
#include "data/tables/battle/GameInfoModeTable.h"

namespace {
bool IsEvasion(AnimationState state)
{
    using enum AnimationState;
    return state == Roll || state == Back_Step || state == Dodge_Up || state == Dodge_Down;
}

bool AllowsEvasion(const Skill& skill, ComboToActionType comboRule)
{
    using enum AnimationState;
    const AnimationState state = skill.state();
    if (state != Combo) {
        const bool isCancellable = (state >= Skill01 && state <= Skill04) || (state >= Skill05 && state <= Skill10) ||
                                   state == EscapeSkill || state == MaxModeSkill;
        return isCancellable && skill.IsAvailableMoving();
    }
    switch (comboRule) {
    case ComboToActionType::PreInputStartFrame: return skill.IsOverPreInputStartFrame();
    case ComboToActionType::MovingFrame: return skill.IsAvailableMoving();
    case ComboToActionType::EndFrame: return skill.IsOverEndFrame();
    default: return false;
    }
}

UIView_IngameInfoDisplay* LoadedInfoDisplay()
{
    if (!UIManager::IsInstantiated())
        return nullptr;
    return UIManager::Instance->FindComponent<UIView_IngameInfoDisplay>(eUIType::V_IngameInfoDisplay_canvas);
}
} // namespace

// Only the direction decides between roll and dodge. The roll state turns a backward roll into a back step.
void Battle::SetReservedAction(AnimationState state)
{
    if (!IsEvasion(state))
        return;
    if (m_owner && m_owner->inputController)
        m_state.reservedActionDir = m_owner->inputController->RollDirection();

    const Movement_Direction dir = m_state.reservedActionDir;
    if (dir == Movement_Direction::Up)
        m_state.reservedActionState = AnimationState::Dodge_Up;
    else if (dir == Movement_Direction::Down)
        m_state.reservedActionState = AnimationState::Dodge_Down;
    else if (dir <= Movement_Direction::None)
        m_state.reservedActionState = AnimationState::Roll;
}

void Battle::ResetReservesAction()
{
    m_state.reservedActionState = AnimationState::None;
    m_state.reservedActionDir = Movement_Direction::None;
}

void Battle::ClearReservedData()
{
    ResetReservesAction();
    m_state.reservedSkill = AnimationState::MAX;
    ForgetComboTaps();
}

bool Battle::CheckReservedAction()
{
    Skill* skill = currentSkill();
    const AnimationState action = m_state.reservedActionState;
    if (!skill || !skill->isCasting() || !m_character || !IsEvasion(action) ||
        !AllowsEvasion(*skill, m_character->ComboToActionType))
        return false;

    // A roll that is still cooling down must not end the attack.
    if (action == AnimationState::Roll && !m_character->IsRollCoolTimeEnd()) {
        ResetReservesAction();
        return false;
    }
    skill->CancelSkill(false, false);
    if (action == AnimationState::Roll)
        CharacterFSMSelector::Roll(*m_character);
    else if (action == AnimationState::Back_Step)
        CharacterFSMSelector::BackStep(*m_character);
    else
        CharacterFSMSelector::Dodge(*m_character);
    return true;
}

Movement_Direction Battle::RollDirection() const
{
    if (m_state.reservedActionDir != Movement_Direction::None)
        return m_state.reservedActionDir;
    return m_owner->inputController ? m_owner->inputController->RollDirection() : m_owner->currentDir();
}

void Battle::SetEmergencyRoll(bool value)
{
    if (value)
        m_state.lastRollTime = float(Time::realtimeSinceStartup());
    m_state.IsEmergencyRoll = value;
}

float Battle::GetEmergencyRollTime() const
{
    return float(Time::realtimeSinceStartup()) - m_state.lastRollTime;
}

// The clock starts at 0 in every round, so the stamp has to lie a whole cool time before that.
void Battle::ResetEscapeRollCoolTime()
{
    m_state.lastRollTime = m_owner ? -m_owner->EmergencyRollCooltime : 0;
    HideEscapeRollCoolTime();
}

void Battle::ShowEmergencyRollCoolTime()
{
    if (UIView_IngameInfoDisplay* display = LoadedInfoDisplay())
        display->ShowEmergencyRollTimer(m_owner, m_owner->EmergencyRollCooltime);
}

void Battle::HideEscapeRollCoolTime()
{
    if (UIView_IngameInfoDisplay* display = LoadedInfoDisplay())
        display->HideEmergencyRollTimer(m_owner);
}

void Battle::CreateEmergencyRollEffect()
{
    m_emergencyRollEffectGo = ShowEffectOnBody(StringDefine::FX_EmergencyRoll_FullPath, *m_owner, {});
}

void Battle::PlayEmergencyRoolSound()
{
    const std::string_view path = TableData::GameInfoModeTable::GetString(GameInfoModeType::Escape_Roll_Sound);
    if (!path.empty() && !ShownEffects::IsShownAgain(*m_owner, ShownEffects::Kind::EscapeRoll))
        SoundManager::Instance()->PlaySound(path);
}

// --- Nothing calls these yet ---

void Battle::IncreaseTimerSetValue(float seconds)
{
    if (UIView_IngameInfoDisplay* display = LoadedInfoDisplay())
        display->IncreaseTimerSetValue(m_owner, seconds);
}
