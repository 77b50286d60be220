#pragma once
#include "battle/ui/input/IExternalInput.h"

// Lets a game pad steer a fighter.
class ExternalInputBluetoothJoystick : public IExternalInput {
public:
    void Initialize(InputController*) override;
    void OnUpdateActionButtons(std::span<const Ref<UIActionButton>>) override;
    bool IsJoysticInput() const override;
    Vec2 GetJoysticValue() const override;
    void CheckPressActionButtons() override;
    void CheckResetActionButtons() override;
    void OnUpdate() override;
};

// Lets fixed keys steer the fighter of the authoring scene.
class ExternalInputContentTool : public IExternalInput {
public:
    void Initialize(InputController*) override;
    void OnUpdateActionButtons(std::span<const Ref<UIActionButton>>) override;
    bool IsJoysticInput() const override;
    Vec2 GetJoysticValue() const override;
    void CheckPressActionButtons() override;
    void CheckResetActionButtons() override;
    void OnUpdate() override;
};
