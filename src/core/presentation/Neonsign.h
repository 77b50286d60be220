#pragma once
#include "engine/Component.h"
#include "engine/Curve.h"

// Lets materials flicker along a curve.
class Neonsign : public Component {
public:
    void OnFrame() override;

    AnimationCurve intensity{{{0, 0}, {1, 0}}}; // a share of maxIntensity, over seconds
    float maxIntensity = 10;
    bool isLoop = true;
    FIELDS_OF(Neonsign, Component, intensity, maxIntensity, isLoop)

private:
    float m_elapsedTime = 0;
};
