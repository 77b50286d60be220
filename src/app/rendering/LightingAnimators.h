#pragma once
#include "engine/math/Math.h"
#include "engine/scene/Component.h"

// Lets an animation drive the scene's ambient light. The fields start with the scene's values, not the template's. No
// template has this component yet.
class AmbientColorAnim : public Component {
public:
    void OnStarted() override;
    void OnFrame() override;

    engine::Color Color;
    float Intensity = 0; // a factor on the colour
    FIELDS_OF(AmbientColorAnim, Component, Color, Intensity)

private:
    // The values that were applied last.
    engine::Color curColor;
    float curIntensity = 0;
};

// Lets an animation drive the scene's fog. The fields start with the scene's values, not the template's. No template
// has this component yet.
class FogAnim : public Component {
public:
    // The values of Lighting::fogMode.
    enum FogMode { Linear = 1, Exponential, ExponentialSquared };

    void OnStarted() override;
    void OnFrame() override;

    bool OnOff = false; // there is fog
    engine::Color Color;
    int32_t Mode = Linear;
    float LinearStart = 0;            // metres from the camera, where linear fog begins
    float LinearEnd = 10;             // metres from the camera, where it hides everything
    float ExponentialDensity = 0.01f; // for the two other modes
    FIELDS_OF(FogAnim, Component, OnOff, Color, Mode, LinearStart, LinearEnd, ExponentialDensity)

private:
    bool HasChanged() const;
    void Apply() const;
    void Remember();

    // The values that were applied last.
    bool curOnOff = false;
    engine::Color curColor{0, 0, 0, 1};
    int32_t curMode = Linear;
    float curLinearStart = 0;
    float curLinearEnd = 0;
    float curExponentialDensity = 0;
};
