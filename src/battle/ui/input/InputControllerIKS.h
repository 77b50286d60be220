#pragma once
#include "battle/ui/input/InputController.h"

// The input controller of a duel's fighters. It captures the live controls into the netcode's current input, but
// answers the fighter only from the input that the netcode applied, which both clients share. IKS stands for
// "input key sync", the exchange of these inputs.
class InputControllerIKS : public InputController {
public:
    using InputController::GetMovementDir;
    using InputController::GetRollDirection;
    using InputController::Rotate;

    // The fighter is played elsewhere, so nothing is captured.
    void InitializeRemote() { IsIgnoreUpdate = true; }

    // Captures the pressed action. The netcode also calls this when it samples the local input.
    void OnFrame() override;

    // Sends the applied action in every frame that carries it, consumed or not.
    void UpdateAction() override;

    // Returns the receive button whatever its flags, or null while input is ignored.
    UIActionButton* GetPressedAction() override;

    // Returns the live button.
    UIActionButton* GetPressedActionIKS() { return InputController::GetPressedAction(); }

    // The applied stick, also while input is ignored.
    bool IsJoystickInput() const override;
    Direction GetMovementDir() const override;

    Direction GetRollDirection() const override { return GetMovementDir(); }

    void Move() override;

    // Writes a random input of the practice opponent into the netcode's current input. The practice takes only the
    // action from there, so the opponent never walks.
    void UpdateORUInput();

    bool IsIgnoreUpdate = false;

    FIELDS_OF(InputControllerIKS, InputController)

private:
    AnimationState ChooseRandomAction();
    Vec2 ChooseRandomWalk();

    // The practice opponent's time since its last choice, and what is left of its walk, in seconds.
    float elapsedTime = 0;
    float elapsedMoveTime = 0;

    // The practice opponent's guard lasts until this time has run out, but at least one step. The end of a guard starts
    // the time anew, so the time also runs while there is no guard.
    float elapsedGuardTime = 0; // seconds

    // The practice opponent stands (0), walks left (1) or walks right (2).
    int32_t direction = 0;

    AnimationState lastRandomState{};
};
