#pragma once
#include "engine/math/Curve.h"
#include "engine/scene/Component.h"

// Makes the materials of the object's renderer flicker by driving their intensity with a curve. No template has this
// component yet.
class Neonsign : public Component {
public:
    void OnFrame() override;

    // Maps seconds to a fraction of maxIntensity. Values are clamped between 0 and 1.
    AnimationCurve intensity{{{0, 0}, {1, 0}}};

    float maxIntensity = 10; // a factor on the material's colour, where the curve is 1
    bool isLoop = true;
    FIELDS_OF(Neonsign, Component, intensity, maxIntensity, isLoop)

private:
    float m_elapsedTime = 0;
};
