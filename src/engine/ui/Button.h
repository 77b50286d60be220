#pragma once
#include "engine/ui/Widget.h"

namespace engine {
// A widget that does something when it is tapped.
struct Button : Widget {
    Event<> clicked;

    // Set this where a press pays, or can't be undone, and no question follows. Where the player has just clicked, such
    // a button counts clicks only a second after it has come up, so that a slow double click can't press it.
    bool isFinal = false;

    // Does what a tap does: calls the methods bound to the button, then raises `clicked`.
    // Does nothing unless CanBeUsed.
    virtual void Press();

    // Ignores taps for half a second, also the one that is under way. Call this when the player must first see what a
    // tap does now. The time is enough to read a number, and longer than a double click.
    void IgnoreTaps();

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerClick(const PointerEvent& event) override;

    FIELDS_OF(Button, Widget, isFinal)

private:
    // Both are times of Clock::RealTime.
    double m_pressedAt = 0;
    double m_tapsCountFrom = 0;
};
} // namespace engine
