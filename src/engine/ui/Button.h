#pragma once
#include "engine/ui/Widget.h"

namespace engine {
// A widget that does something when it is tapped.
struct Button : Widget {
    Event<> clicked;

    // Does what a tap does: calls the methods bound to the button, then raises `clicked`.
    // Does nothing unless CanBeUsed.
    virtual void Press();

    void OnPointerClick(const PointerEvent& event) override;

    FIELDS_OF(Button, Widget)
};
} // namespace engine
