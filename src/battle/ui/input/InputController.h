#pragma once
#include "app/messages/IHandleMessage.h"
#include "battle/netcode/loop/InputData.h"
#include "core/ids/battle.h"
#include "engine/scene/Component.h"

#include <memory>
#include <span>

class IExternalInput;
class UIJoystick;

// Tells a fighter's states what its player wants, and sends the fighter the message of the pressed action. This class
// reads the live controls; the fighters of a duel have an InputControllerIKS. Pad, stick and device may all be missing.
class InputController : public Component, public IHandleMessage {
public:
    using Direction = ids::Movement_Direction;

    InputController();
    ~InputController() override;

    virtual void Initialize(Actor* owner);
    void Terminate();
    void HandleMessage(const Telegram& telegram) override;

    // Lets go of the buttons whose keys have gone up. GetPressedAction takes the presses.
    void OnFrame() override;

    void OnDestroyed() override { Terminate(); }

    // Binding the controls.

    virtual void SetControllerUI(UIJoystick* joystick, UIView_Controller* controller);

    // The first of these buttons wins when several are pressed. Those of the duel's HUD are added behind them.
    virtual void SetUIButtons(std::span<const Ref<UIActionButton>> buttons);

    // Call this after SetControllerUI: the device copies the pad and its buttons now. Null removes the device.
    void SetExternalInput(std::unique_ptr<IExternalInput> externalInput);

    void RefreshValue();
    UIView_Controller* Controller() const;

    const std::vector<Ref<UIActionButton>>& Buttons() const { return m_buttons; }

    // What the player wants. While input is ignored, the answer is "nothing".

    // Returns null when no button is pressed. Callers test isAvailable. Keys that have just gone down press their
    // buttons first.
    virtual UIActionButton* GetPressedAction();

    UIActionButton* GetPressedAction_UIButtons() const;
    bool IsActionPressed(AnimationState state);
    bool IsPressedGuardButton();
    virtual bool IsJoystickInput() const;

    // The x of the result is -1, 0 or 1.
    virtual Vec2 GetJoystickDir() const;

    virtual Direction GetMovementDir() const;
    static Direction GetMovementDir(float horizontalValue);
    virtual Direction GetRollDirection() const;
    static Direction GetRollDirection(Vec2 stick);

    virtual Direction RollDirection() const { return GetRollDirection(); }

    bool IsIgnoreInputController() const;
    static bool IsInGamePlaying();

    // Acting on the fighter.

    // Sends the message of the pressed action. The fighter handles it inside this call.
    virtual void UpdateAction();

    virtual void Rotate();
    virtual void Rotate(Direction direction);
    virtual void RotateRollDirection();
    virtual void Move();

    // The fighter runs the way it faces unless x is zero.
    virtual void ProcessMove(Vec3 input);

    // Turns the fighter with the stick and moves it.
    void ProcessMovement();

    virtual void ResetButtons();
    void ResetJoystick();

    // The netcode's input.

    // Applies the fighter's input for the frame that is being simulated.
    void SetIKSData(const SyncSimulation::InputData& data);

    // A button that is never shown, and carries the action of the applied input. Never returns null.
    UIActionButton* ReceiveButton();

    // Casts the skill at once, past the netcode. Nothing calls this yet.
    static void CastDirectly(const Skill& skill);

    // Nothing calls this yet.
    bool IsIgnoreJoysticUpDown() const { return true; }

    // The stick compares these with its knob's place in the world. Any touch exceeds them, so they are no dead zone.
    float LimitMoveX = 0;
    float LimitMoveY = 0;

    FIELDS_OF(InputController, Component)

protected:
    void SendToOwner(ids::TelegramMessage_Actor message, UIActionButton* button) const;

    Ref<Actor> m_owner;
    SyncSimulation::InputData m_IKSInputData;

private:
    bool HasExternalStick() const;
    void TakePadButtons();

    std::unique_ptr<IExternalInput> m_externalInput;
    Ref<UIJoystick> m_joystick;
    Ref<UIView_Controller> m_controller;
    std::vector<Ref<UIActionButton>> m_buttons;
    Ref<UIActionButton> m_receiveButton;
};
