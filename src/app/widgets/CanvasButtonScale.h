#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Pointer.h"

// Shrinks a button while it is held. No template has this component yet.
class CanvasButtonScale : public Component, public TapHandler {
public:
    void OnStarted() override;
    void OnDisabled() override;
    void OnPointerDown(const PointerEvent&) override;
    void OnPointerUp(const PointerEvent&) override;

    // Null stands for the component's own transform.
    Ref<Transform> tweenTarget;

    // The scale while the button is held. It is not a factor.
    Vec3 pressed{0.95f, 0.95f, 0.95f};
    float duration = 0.2f; // seconds
    FIELDS_OF(CanvasButtonScale, Component, tweenTarget, pressed, duration)

private:
    void Play(bool isDown);

    // Goes from the scale at rest to `pressed`. Null until the component has started.
    Ref<Tween> m_tween;
};
