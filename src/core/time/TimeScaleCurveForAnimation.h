#pragma once
#include "engine/Component.h"
#include "engine/Curve.h"

// Lets an animation's events bend time along a curve.
class TimeScaleCurveForAnimation : public Component {
public:
    void StartTimeScale() { m_elapsedTime = 0; }

    void StopTimeScale();
    void OnFrame() override;
    void OnDisabled() override;

    AnimationCurve curve; // the engine's time scale over seconds
    FIELDS_OF(TimeScaleCurveForAnimation, Component, curve)
    METHODS(TimeScaleCurveForAnimation, StartTimeScale, StopTimeScale)

private:
    bool IsBending() const;

    float m_elapsedTime = -1; // -1: not running
};
