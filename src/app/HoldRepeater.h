#pragma once
#include "app/Then.h"
#include "engine/Component.h"
#include "engine/ui/Pointer.h"

// Repeats the step of a held button: at once, after a while again, then quicker and quicker, in the end once a frame.
class HoldRepeater : public Component, public TapHandler {
public:
    static void Attach(Component* button, Then<> step);

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnFrame() override;

    void OnDisabled() override { m_isHeld = false; }

private:
    Then<> m_step;
    bool m_isHeld = false;
    float m_held = 0; // seconds since the last step
    size_t m_repeats = 0;
};
