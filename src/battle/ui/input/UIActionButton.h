#pragma once
#include "battle/Fwd.h"
#include "engine/scene/Component.h"
#include "engine/ui/Pointer.h"

// A button of the battle pad. It only records its press: the input controller reads it in each step, and the fighter
// marks the press as consumed.
class UIActionButton : public Component, public TapHandler {
public:
    // The button is held, and nobody has acted on this press yet.
    bool isAvailable() const { return m_pressed && !isDirty; }

    bool Pressed() const { return m_pressed; }

    // Locking also releases the button.
    void SetLock(bool isLock);

    // A locked button ignores this. A release makes the button available for the next press.
    void OnPress(bool pressed);

    void OnPointerDown(const PointerEvent&) override { OnPress(true); }

    void OnPointerUp(const PointerEvent&) override { OnPress(false); }

    void OnDisabled() override { OnPress(false); }

    // The action that the button asks for, or None.
    AnimationState state = AnimationState::None;

    // What `state` goes back to after a counter has borrowed the button. Nothing sets it yet.
    AnimationState prevState = AnimationState::None;

    // The fighter has acted on the current press.
    bool isDirty = false;

    bool m_pressed = false;
    bool IsLock = false;

    FIELDS_OF(UIActionButton, Component, state)
};

// An action button that lets go by itself after a tenth of a second of game time, in which shorter taps before count.
class UIComboButton : public UIActionButton {
public:
    void OnFrame() override;

    FIELDS_OF(UIComboButton, UIActionButton)

private:
    // The seconds for which the button has been held since it last released itself.
    float m_appendTime = 0;
};
