#pragma once
#include "battle/ui/input/IExternalInput.h"
#include "battle/ui/keys/KeyMappingData.h"
#include "engine/base/Object.h"

#include <bitset>
#include <optional>
#include <vector>

class UIUnit_SkillButton;

// Presses the pad's buttons from a device's bindings. It releases only what it has pressed itself, so that it doesn't
// disturb a finger or another device. While the pad is hidden it presses nothing and reports no stick. Up and down are
// ignored: a fight knows only left and right.
class BoundExternalInput : public IExternalInput {
public:
    void Initialize(InputController* controller) override;
    void OnUpdateActionButtons(std::span<const Ref<UIActionButton>> buttons) override;
    bool IsJoysticInput() const override;
    Vec2 GetJoysticValue() const override;
    void CheckPressActionButtons() override;
    void CheckResetActionButtons() override;

    void OnUpdate() override {}

protected:
    virtual GameData::KeyData Binding(KeySettingType action, int32_t slot) const = 0;

    // The device has pressed the button of a skill.
    virtual void OnSkillPressed() const {}

    bool WentDown(KeySettingType action) const;

private:
    bool IsHeld(KeySettingType action) const;
    bool WentUp(KeySettingType action) const;
    bool IsPadHidden() const;

    // Presses the buttons of all actions for which `isPressed` holds.
    void PressButtons(bool (BoundExternalInput::*isPressed)(KeySettingType) const);

    // Returns false for a button that can't be pressed now.
    bool Press(UIActionButton* button, KeySettingType action);

    void Release(KeySettingType action);

    Ref<UIView_Controller> m_viewController;
    std::vector<Ref<UIActionButton>> m_actionButtons;

    // The three skills, finish, ultimate and max mode. Any of them may be null.
    std::array<Ref<UIUnit_SkillButton>, 6> m_activeSkillButtons;

    // The actions, by KeySettingType, whose buttons this device holds down.
    std::bitset<32> m_heldActions;
};

// Lets the keyboard steer a fighter, with the bindings that the player has saved last.
class ExternalInputKeyboard : public BoundExternalInput {
public:
    // Announces a press of the help key. Nothing listens yet.
    void OnUpdate() override;

private:
    GameData::KeyData Binding(KeySettingType action, int32_t slot) const override;
};

// Lets a game pad steer a fighter. It reads its bindings once, in Initialize. It vibrates for the skills, as a phone
// does when their buttons are touched.
class ExternalInputBluetoothJoystick : public BoundExternalInput {
public:
    void Initialize(InputController* controller) override;

private:
    GameData::KeyData Binding(KeySettingType action, int32_t slot) const override;
    void OnSkillPressed() const override;

    std::optional<KeyMappingData> m_mappingData;
};

// The keyboard and the game pad together, as the local player's fighter gets them.
class ExternalInputKeyboardAndJoystick : public IExternalInput {
public:
    void Initialize(InputController* controller) override;
    void OnUpdateActionButtons(std::span<const Ref<UIActionButton>> buttons) override;
    bool IsJoysticInput() const override;

    // The keyboard wins when both devices give a direction.
    Vec2 GetJoysticValue() const override;

    void CheckPressActionButtons() override;
    void CheckResetActionButtons() override;
    void OnUpdate() override;

private:
    ExternalInputKeyboard m_keyboard;
    ExternalInputBluetoothJoystick m_gamePad;
};
