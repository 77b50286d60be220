#pragma once
#include "battle/Fwd.h"
#include "engine/scene/Component.h"
#include "engine/ui/Pointer.h"

// A button of the battle pad. It only records its press, which the input controller reads in each step. So a press
// counts anew in every step, until the button is let go or the press is used up.
class UIActionButton : public Component, public TapHandler {
public:
    // The button is held, and its press isn't used up.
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

    // The current press is used up. Evasions do that, and skills that can be charged or followed up. Other skills
    // don't: a button that is held casts them again.
    bool isDirty = false;

    bool m_pressed = false;
    bool IsLock = false;

    FIELDS_OF(UIActionButton, Component, state)
};

// An action button that lets go by itself once it has been held for a tenth of a second of game time. Shorter taps add
// up to that.
class UIComboButton : public UIActionButton {
public:
    void OnFrame() override;

    FIELDS_OF(UIComboButton, UIActionButton)

private:
    // The seconds for which the button has been held since it last released itself.
    float m_appendTime = 0;
};
