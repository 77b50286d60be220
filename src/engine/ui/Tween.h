#pragma once
#include "engine/base/Event.h"
#include "engine/math/Curve.h"
#include "engine/scene/Component.h"

namespace engine {
// Moves one property of its object from one value to another.
struct Tween : Component {
    enum class What { Position, Rotation, Scale, Alpha, Color } what = What::Scale;
    enum class Style { Once, Loop, PingPong } style = Style::Once;
    std::string id;
    int32_t group = 0;
    Vec4 from, to;
    float duration = 1, delay = 0;
    AnimationCurve curve; // without keys: straight
    bool unscaled = true, playOnEnable = false;
    void Play(bool forward = true);
    void Stop();
    void ToStart();
    void ToEnd(); // at once, without an event
    bool IsPlaying() const;
    Event<> finished; // only for Style::Once

    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

    FIELDS_OF(Tween, Component, what, style, id, group, from, to, duration, delay, curve, unscaled, playOnEnable)

private:
    void Apply(float part);
    bool m_isPlaying = false, m_isForward = true;
    float m_part = 0, m_waited = 0; // how far it has come, 0 to 1; of the delay
};
NAMES(Tween::What, Position, Rotation, Scale, Alpha, Color)
NAMES(Tween::Style, Once, Loop, PingPong)
} // namespace engine
