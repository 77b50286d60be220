#pragma once
#include "engine/base/Event.h"
#include "engine/math/Curve.h"
#include "engine/scene/Component.h"

namespace engine {
// Animates one property of its object between two values. Disabling the tween or its object stops it.
struct Tween : Component {
    enum class What {
        Position, // the RectTransform's `position`, or the local position of an object without one
        Rotation, // local Euler angles, in degrees
        Scale,    // the local scale
        Alpha,    // x is the alpha of the object's CanvasGroup, or else of its Graphic
        Color,    // the colour of the object's Graphic
    };

    enum class Style { Once, Loop, PingPong };

    What what = What::Scale;
    Style style = Style::Once;

    // Callers tell the tweens of an object apart by `id` or `group`. The engine reads neither.
    std::string id;
    int32_t group = 0;

    Vec4 from;
    Vec4 to;
    float duration = 1; // seconds
    float delay = 0;    // seconds after each Play

    // The easing, over times from 0 to 1. A curve without keys is linear.
    AnimationCurve curve;

    // Ignores the time scale.
    bool unscaled = true;

    // Plays from the start whenever the tween starts running.
    bool playOnEnable = false;

    // Raised when a tween of Style::Once has played to its end, in either direction.
    Event<> finished;

    // Plays on from the present progress, or from the opposite end when the tween is already at its goal.
    // The first value is applied at once, before the delay.
    void Play(bool forward = true);

    // Leaves the property as it is now.
    void Stop();

    // These stop the tween and jump to one end, without raising `finished`.
    void ToStart();
    void ToEnd();

    bool IsPlaying() const;

    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

    FIELDS_OF(Tween, Component, what, style, id, group, from, to, duration, delay, curve, unscaled, playOnEnable)

private:
    void Apply(float progress);

    bool m_isPlaying = false;
    bool m_isForward = true;
    float m_progress = 0; // 0 to 1
    float m_waited = 0;   // seconds of the delay
};
NAMES(Tween::What, Position, Rotation, Scale, Alpha, Color)
NAMES(Tween::Style, Once, Loop, PingPong)
} // namespace engine
