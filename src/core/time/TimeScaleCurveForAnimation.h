#pragma once
#include "engine/math/Curve.h"
#include "engine/scene/Component.h"

// Drives the engine's time scale along a curve. Animation events start and stop it. It does nothing while a round
// lasts, or the two clients of a duel would disagree. No template has this component yet.
class TimeScaleCurveForAnimation : public Component {
public:
    // Plays the curve from its beginning. Playback stops at the last key, or when the component is disabled.
    void StartTimeScale() { m_elapsedTime = 0; }

    // Stops playback and sets the time scale to 1, whatever it was before.
    void StopTimeScale();

    void OnFrame() override;
    void OnDisabled() override;

    // Maps the seconds since the start to a time scale. These are scaled seconds, except while the scale is 0.
    AnimationCurve curve;
    FIELDS_OF(TimeScaleCurveForAnimation, Component, curve)
    METHODS(TimeScaleCurveForAnimation, StartTimeScale, StopTimeScale)

private:
    // Tells whether the curve is playing.
    bool IsBending() const;

    // The seconds since the start, or -1 while the curve is not playing.
    float m_elapsedTime = -1;
};
