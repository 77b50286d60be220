#include "battle/ui/input/InputController.h"

#include "app/messages/MessageDispatcher.h"
#include "app/messages/TelegramCenter.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/actor/Actor.h"
#include "battle/ui/AnimationStateEnum.h"
#include "battle/ui/hud/UIView_DuelInterface.h"
#include "battle/ui/input/IExternalInput.h"
#include "battle/ui/input/UIActionButton.h"
#include "battle/ui/input/UIJoystick.h"
#include "battle/ui/pad/UIView_Controller.h"
#include "core/ids/battle.h"
#include "core/ids/tables.h"
#include "core/math/FloatCompare.h"
#include "core/time/SyncClock.h"
#include "data/model/match/IGameRuleData.h"

#include <cmath>
#include <limits>

REGISTER(InputController);

InputController::InputController() = default;
InputController::~InputController() = default;

void InputController::Initialize(Actor* owner)
{
    m_owner = owner;
    RefreshValue();
    TelegramCenter::Instance()->AddObserver(this, TelegramMessage::UI::UITag_SetData);
}

void InputController::Terminate()
{
    if (TelegramCenter::IsInstantiated())
        TelegramCenter::Instance()->RemoveObserver(this);
}

void InputController::HandleMessage(const Telegram& telegram)
{
    if (telegram.message == TelegramMessage::UI::UITag_SetData && m_controller)
        TakePadButtons();
}

void InputController::OnFrame()
{
    if (!m_externalInput)
        return;
    m_externalInput->OnUpdate();
    m_externalInput->CheckResetActionButtons();
}

void InputController::SetControllerUI(UIJoystick* joystick, UIView_Controller* controller)
{
    m_joystick = joystick;
    m_controller = controller;
    TakePadButtons();
    RefreshValue();
}

void InputController::TakePadButtons()
{
    if (m_controller)
        SetUIButtons(m_controller->object->FindAllBelow<UIActionButton>(Which::All));
    else
        SetUIButtons({});
}

void InputController::SetUIButtons(std::span<const Ref<UIActionButton>> buttons)
{
    m_buttons = std::vector(buttons.begin(), buttons.end());
    if (const UIView_DuelInterface* hud = InGameManager::Instance()->DuelInterface())
        for (UIActionButton* button : hud->object->FindAllBelow<UIActionButton>(Which::All))
            m_buttons.push_back(button);
    if (m_externalInput)
        m_externalInput->OnUpdateActionButtons(m_buttons);
}

void InputController::SetExternalInput(std::unique_ptr<IExternalInput> externalInput)
{
    m_externalInput = std::move(externalInput);
    if (m_externalInput)
        m_externalInput->Initialize(this);
}

void InputController::RefreshValue()
{
    if (!m_controller)
        return;
    LimitMoveX = 0.3f;
    LimitMoveY = 0.3f;
}

UIView_Controller* InputController::Controller() const
{
    return m_controller;
}

// A key that goes down while its fighter can't act counts as soon as the fighter can, like a finger on the pad.
UIActionButton* InputController::GetPressedAction()
{
    if (m_externalInput)
        m_externalInput->CheckPressActionButtons();
    return IsIgnoreInputController() ? nullptr : GetPressedAction_UIButtons();
}

UIActionButton* InputController::GetPressedAction_UIButtons() const
{
    for (UIActionButton* button : m_buttons)
        if (button && !button->IsLock && button->isAvailable())
            return button;
    return nullptr;
}

bool InputController::IsActionPressed(AnimationState state)
{
    const UIActionButton* button = GetPressedAction();
    return button && button->isAvailable() && button->state == state;
}

bool InputController::IsPressedGuardButton()
{
    if (SyncClock::current->m_enableSync)
        return IsActionPressed(AnimationState::Guard);
    const UIActionButton* guard = m_controller ? m_controller->GuardActionButton() : nullptr;
    return guard && guard->isAvailable();
}

bool InputController::HasExternalStick() const
{
    return m_externalInput && m_externalInput->IsJoysticInput();
}

bool InputController::IsJoystickInput() const
{
    if (IsIgnoreInputController())
        return false;
    return HasExternalStick() || (m_joystick && m_joystick->IsInput(LimitMoveX, LimitMoveY));
}

Vec2 InputController::GetJoystickDir() const
{
    if (IsIgnoreInputController())
        return {};
    Vec2 stick = m_joystick ? m_joystick->DirJoggle : Vec2();
    if (HasExternalStick())
        stick = m_externalInput->GetJoysticValue();
    if (FloatCompare::NotEqual(stick.x, 0))
        stick.x = stick.x < 0 ? -1 : 1;
    return stick;
}

InputController::Direction InputController::GetMovementDir() const
{
    if (IsIgnoreInputController() || (m_owner->IsHoldAnyUpdate() && SyncClock::current->m_enableSync))
        return Direction::None;
    return GetMovementDir(GetJoystickDir().x);
}

InputController::Direction InputController::GetMovementDir(float horizontalValue)
{
    if (FloatCompare::GreaterThan(horizontalValue, 0))
        return Direction::Right;
    return FloatCompare::LessThan(horizontalValue, 0) ? Direction::Left : Direction::None;
}

InputController::Direction InputController::GetRollDirection() const
{
    if (IsIgnoreInputController() || !HasExternalStick())
        return Direction::None;
    return GetRollDirection(m_externalInput->GetJoysticValue());
}

InputController::Direction InputController::GetRollDirection(Vec2 stick)
{
    constexpr float nearZero = 8 * std::numeric_limits<float>::denorm_min();
    if (std::abs(stick.x) < nearZero && std::abs(stick.y) < nearZero)
        return Direction::None;
    const Direction horizontal = GetMovementDir(stick.x);
    if (horizontal != Direction::None && !FloatCompare::GreaterThan(std::abs(stick.y), std::abs(stick.x)))
        return horizontal;
    return FloatCompare::GreaterThan(stick.y, 0) ? Direction::Up : Direction::Down;
}

bool InputController::IsIgnoreInputController() const
{
    return !IsEnabled() || !m_owner || !m_owner->IsActivated() || m_owner->HasCondition(ActorConditions::Freeze) ||
           m_owner->HasCondition(ActorConditions::InputHold) || !IsInGamePlaying();
}

bool InputController::IsInGamePlaying()
{
    return InGameManager::ModeType == ModeType::None || SyncClock::current->m_enableSync ||
           InGameManager::Instance()->playStarted;
}

// Unlike a duel's controller, this one tags out by a skill, and asks the rules about the max mode.
void InputController::UpdateAction()
{
    UIActionButton* button = GetPressedAction();
    if (!button || !button->isAvailable())
        return;
    if (button->state == AnimationState::MaxModeSkill && !InGameManager::Instance()->RuleData()->UseSkillMaxMode())
        return;
    if (button->state == AnimationState::Tag_Out)
        SendToOwner(TelegramMessage::Actor::Skill, button);
    else if (const auto message = Ombrine::AnimationStateEnum::ToActorTelegram(button->state);
             message != TelegramMessage::Actor::None)
        SendToOwner(message, button);
}

void InputController::SendToOwner(ids::TelegramMessage_Actor message, UIActionButton* button) const
{
    MessageDispatcher::DispatchMessage(0, m_owner->entityID(), message, button);
}

void InputController::Rotate()
{
    Rotate(GetMovementDir());
}

void InputController::Rotate(Direction direction)
{
    if (m_owner)
        m_owner->SetDirection(direction);
}

void InputController::RotateRollDirection()
{
    const bool asksBattle = !SyncClock::current->m_enableSync && m_owner && m_owner->battle;
    Rotate(asksBattle ? m_owner->battle->RollDirection() : RollDirection());
}

void InputController::Move()
{
    const Vec2 stick = GetJoystickDir();
    ProcessMove({stick.x, stick.y, 0});
}

void InputController::ProcessMove(Vec3 input)
{
    if (m_owner)
        m_owner->Move({0, 0, FloatCompare::GreaterThan(std::abs(input.x), 0) ? 1.0f : 0.0f});
}

void InputController::ProcessMovement()
{
    if (IsIgnoreInputController())
        return;
    Rotate();
    Move();
}

// The pad's combo and guard buttons are in the list, unless a caller has replaced it.
void InputController::ResetButtons()
{
    const auto release = [](UIActionButton* button) {
        if (button)
            button->OnPress(false);
    };
    m_IKSInputData.Init();
    release(ReceiveButton());
    ResetJoystick();
    if (m_controller) {
        release(m_controller->ComboActionButton());
        release(m_controller->GuardActionButton());
    }
    for (UIActionButton* button : m_buttons)
        release(button);
}

void InputController::ResetJoystick()
{
    if (m_joystick)
        m_joystick->OnPress(false);
}

// A consumed action stays consumed for as long as the frames repeat it. Another action counts as a new press.
void InputController::SetIKSData(const SyncSimulation::InputData& data)
{
    m_IKSInputData = data;
    UIActionButton* button = ReceiveButton();
    const bool hasAction = data.animationState != AnimationState::None;
    if (!hasAction || data.animationState != button->state)
        button->isDirty = false;
    button->state = data.animationState;
    button->OnPress(hasAction);
}

UIActionButton* InputController::ReceiveButton()
{
    if (!m_receiveButton)
        m_receiveButton = object->Add<UIActionButton>();
    return m_receiveButton;
}

// --- Nothing calls these yet ---

void InputController::CastDirectly(const Skill& skill)
{
    WithoutConst(&skill)->Casting(false);
}
