#pragma once
#include "app/ui/Then.h"
#include "engine/scene/Component.h"
#include "engine/ui/Pointer.h"

// Repeats an action while a button is held: on the press, again after 1.5 seconds, then faster and faster up to once a
// frame. Releasing or hiding the button ends the repeat. A press on a button that can't be used is ignored.
class HoldRepeater : public Component, public TapHandler {
public:
    // Adds a repeater to the button's object. A second call replaces the action.
    static void Attach(Component* button, Then<> step);

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnFrame() override;

    void OnDisabled() override { m_isHeld = false; }

private:
    Then<> m_step;
    bool m_isHeld = false;
    float m_held = 0; // seconds since the last step

    // Counts the repeats of this press, up to the one with the shortest pause.
    size_t m_repeats = 0;
};
