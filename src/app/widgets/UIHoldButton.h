#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "engine/ui/Pointer.h"

// Stands beside a Button. While the finger stays down it repeats the click, or else raises one long press.
class UIHoldButton : public Component, public TapHandler {
public:
    void OnPointerDown(const PointerEvent&) override;

    void OnPointerUp(const PointerEvent&) override { m_isPressed = false; }

    void OnEnabled() override { m_isPressed = false; }

    void OnFrame() override;

    Event<> m_onLongPress;

    // Without one, the button on this object is used.
    Ref<Button> m_button;

    // The seconds before the first repeat or the long press.
    float DelayTime = 0.6f;

    // With this set, each repeat shortens the delay by DecreaseTime, down to MinDelayTime.
    bool IsDelayDecrease = false;
    float DecreaseTime = 0;         // seconds
    float MinDelayTime = 0;         // seconds
    bool IsLongPressAction = false; // raises one long press instead of repeating the click
    FIELDS_OF(UIHoldButton, Component, m_button, DelayTime, IsDelayDecrease, DecreaseTime, MinDelayTime,
              IsLongPressAction)

private:
    bool m_isPressed = false;
    Vec3 m_pressPlace;
    float m_checkDelayTime = 0; // seconds
    double m_lastPressTime = 0; // unscaled seconds
};
