#include "battle/ui/input/ExternalInputAdapters.h"

#include "app/messages/MessageDispatcher.h"
#include "app/services/HapticUtil.h"
#include "app/settings/OptionManager.h"
#include "battle/ui/input/InputController.h"
#include "battle/ui/input/UIActionButton.h"
#include "battle/ui/keys/KeyProfiles.h"
#include "battle/ui/keys/KeySettingManager.h"
#include "battle/ui/pad/UIUnit_SkillButton.h"
#include "battle/ui/pad/UIView_Controller.h"
#include "core/ids/controls.h"
#include "core/ids/fighters.h"
#include "core/ids/messages.h"
#include "core/ids/settings.h"

namespace {
// The actions whose buttons are known by their state.
constexpr std::pair<KeySettingType, AnimationState> ActionsByState[] = {
    {KeySettingType::Combo, AnimationState::Combo},
    {KeySettingType::Roll, AnimationState::Roll},
    {KeySettingType::Guard, AnimationState::Guard},
    {KeySettingType::EscapeSkill, AnimationState::EscapeSkill},
    {KeySettingType::DerivedSkill, AnimationState::DerivedSkill},
};

// The actions whose buttons are known by their slot on the pad, in the order of m_activeSkillButtons.
constexpr std::pair<KeySettingType, SkillSlotType> ActionsBySlot[] = {
    {KeySettingType::SkillA, SkillSlotType::ActiveSkill_1},
    {KeySettingType::SkillB, SkillSlotType::ActiveSkill_2},
    {KeySettingType::SkillC, SkillSlotType::ActiveSkill_3},
    {KeySettingType::Finish, SkillSlotType::FinishSKill},
    {KeySettingType::Ultimate, SkillSlotType::UltimateSkill},
    {KeySettingType::MaxModeSkill, SkillSlotType::MaxModeSkill},
};

UIActionButton* DerivedActionButton(const UIUnit_SkillButton& slot)
{
    const UIUnit_SkillButton* derived = slot.m_derivedSkillButton;
    return derived ? derived->m_uiActionButton.Get() : nullptr;
}
} // namespace

// --- Devices with bindings ---

void BoundExternalInput::Initialize(InputController* controller)
{
    m_viewController = controller->Controller();
    OnUpdateActionButtons(controller->Buttons());
    for (size_t i = 0; i < m_activeSkillButtons.size(); ++i)
        m_activeSkillButtons[i] =
            m_viewController ? m_viewController->GetSkillButton(ActionsBySlot[i].second) : nullptr;

    // Nobody hears the keys during a round's countdown. Those that are still down at its end count from then on.
    PressButtons(&BoundExternalInput::IsHeld);
}

void BoundExternalInput::OnUpdateActionButtons(std::span<const Ref<UIActionButton>> buttons)
{
    m_actionButtons.assign(buttons.begin(), buttons.end());
}

bool BoundExternalInput::IsJoysticInput() const
{
    return !IsPadHidden() && (IsHeld(KeySettingType::Left) || IsHeld(KeySettingType::Right));
}

Vec2 BoundExternalInput::GetJoysticValue() const
{
    if (IsPadHidden())
        return {};
    return {float(IsHeld(KeySettingType::Right) - IsHeld(KeySettingType::Left)), 0};
}

void BoundExternalInput::CheckPressActionButtons()
{
    PressButtons(&BoundExternalInput::WentDown);
}

void BoundExternalInput::PressButtons(bool (BoundExternalInput::*isPressed)(KeySettingType) const)
{
    if (IsPadHidden())
        return;
    for (const auto& [action, state] : ActionsByState) {
        if (!(this->*isPressed)(action))
            continue;
        if (action == KeySettingType::Guard && OptionManager::Instance()->GetBool(SettingType::AutoGuard))
            continue;
        for (UIActionButton* button : m_actionButtons)
            if (button && button->state == state)
                Press(button, action);
    }
    for (size_t i = 0; i < m_activeSkillButtons.size(); ++i) {
        const UIUnit_SkillButton* slot = m_activeSkillButtons[i];
        if (!slot || !(this->*isPressed)(ActionsBySlot[i].first))
            continue;
        UIActionButton* derived = slot->IsSwapDerivedSkill ? DerivedActionButton(*slot) : nullptr;
        if (Press(derived ? derived : slot->m_uiActionButton.Get(), ActionsBySlot[i].first))
            OnSkillPressed();
    }
}

void BoundExternalInput::CheckResetActionButtons()
{
    for (size_t action = 0; action < m_heldActions.size(); ++action)
        if (m_heldActions[action] && WentUp(KeySettingType(action)))
            Release(KeySettingType(action));
}

bool BoundExternalInput::Press(UIActionButton* button, KeySettingType action)
{
    if (!button || button->IsLock || button->isDirty || button->Pressed())
        return false;
    button->OnPress(true);
    m_heldActions.set(size_t(action));
    return true;
}

void BoundExternalInput::Release(KeySettingType action)
{
    m_heldActions.reset(size_t(action));
    for (const auto& [each, state] : ActionsByState)
        for (UIActionButton* button : m_actionButtons)
            if (each == action && button && button->state == state)
                button->OnPress(false);

    // A slot may have swapped to its derived skill, or back, since the press.
    for (size_t i = 0; i < m_activeSkillButtons.size(); ++i) {
        const UIUnit_SkillButton* slot = m_activeSkillButtons[i];
        if (!slot || ActionsBySlot[i].first != action)
            continue;
        for (UIActionButton* button : {slot->m_uiActionButton.Get(), DerivedActionButton(*slot)})
            if (button)
                button->OnPress(false);
    }
}

bool BoundExternalInput::IsHeld(KeySettingType action) const
{
    return Binding(action, 0).GetKey() || Binding(action, 1).GetKey();
}

bool BoundExternalInput::WentDown(KeySettingType action) const
{
    return Binding(action, 0).GetKeyDown() || Binding(action, 1).GetKeyDown();
}

bool BoundExternalInput::WentUp(KeySettingType action) const
{
    return Binding(action, 0).GetKeyUp(/*ignoreTriggerKey=*/true) ||
           Binding(action, 1).GetKeyUp(/*ignoreTriggerKey=*/true);
}

bool BoundExternalInput::IsPadHidden() const
{
    return m_viewController && !m_viewController->IsRunning();
}

void ExternalInputKeyboard::OnUpdate()
{
    if (WentDown(KeySettingType::HelpKeySetting))
        MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage_UI::UIClick_HelpKeySetting);
}

GameData::KeyData ExternalInputKeyboard::Binding(KeySettingType action, int32_t slot) const
{
    return KeySettingManager::Instance()->GetKeyData(action, slot);
}

void ExternalInputBluetoothJoystick::Initialize(InputController* controller)
{
    m_mappingData.emplace(std::make_shared<KeyProfile_BluetoothAOS>());
    m_mappingData->Refresh();
    BoundExternalInput::Initialize(controller);
}

GameData::KeyData ExternalInputBluetoothJoystick::Binding(KeySettingType action, int32_t slot) const
{
    return m_mappingData ? m_mappingData->Get(action, slot) : GameData::KeyData::EMPTY;
}

void ExternalInputBluetoothJoystick::OnSkillPressed() const
{
    HapticUtil::VibratePeek();
}

// --- Both devices together ---

void ExternalInputKeyboardAndJoystick::Initialize(InputController* controller)
{
    m_keyboard.Initialize(controller);
    m_gamePad.Initialize(controller);
}

void ExternalInputKeyboardAndJoystick::OnUpdateActionButtons(std::span<const Ref<UIActionButton>> buttons)
{
    m_keyboard.OnUpdateActionButtons(buttons);
    m_gamePad.OnUpdateActionButtons(buttons);
}

bool ExternalInputKeyboardAndJoystick::IsJoysticInput() const
{
    return m_keyboard.IsJoysticInput() || m_gamePad.IsJoysticInput();
}

Vec2 ExternalInputKeyboardAndJoystick::GetJoysticValue() const
{
    return m_keyboard.IsJoysticInput() ? m_keyboard.GetJoysticValue() : m_gamePad.GetJoysticValue();
}

void ExternalInputKeyboardAndJoystick::CheckPressActionButtons()
{
    m_keyboard.CheckPressActionButtons();
    m_gamePad.CheckPressActionButtons();
}

void ExternalInputKeyboardAndJoystick::CheckResetActionButtons()
{
    m_keyboard.CheckResetActionButtons();
    m_gamePad.CheckResetActionButtons();
}

void ExternalInputKeyboardAndJoystick::OnUpdate()
{
    m_keyboard.OnUpdate();
    m_gamePad.OnUpdate();
}
