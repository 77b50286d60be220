#pragma once
#include "engine/math/Math.h"
#include "engine/scene/Component.h"

namespace engine {
// A source of light, which its object's transform places and aims. Only the first directional light is drawn.
struct Light : Component {
    enum class Kind { Directional, Point, Spot };

    Kind kind = Kind::Directional;
    Color color;
    float intensity = 1; // a factor on the colour

    FIELDS_OF(Light, Component, kind, color, intensity)
};
NAMES(Light::Kind, Directional, Point, Spot)

// The ambient light, the sky and the fog of the active scene.
struct Lighting {
    Color ambient{0.2f, 0.2f, 0.2f, 1};
    Color fogColor{0.5f, 0.5f, 0.5f, 1};
    float ambientIntensity = 1; // a factor on the ambient colour

    // What a camera with Clear::Sky shows behind everything. With fog, it fades to the fog's colour at the horizon.
    Color sky{0x24 / 255.0f, 0x1f / 255.0f, 0x3d / 255.0f, 1};

    // The distances from the camera at which linear fog begins and at which it hides everything.
    float fogStart = 0;
    float fogEnd = 300;

    // The density of the two exponential modes.
    float fogDensity = 0.01f;

    bool fog = false;

    // 1 is linear, 2 is exponential and 3 is exponential squared.
    int32_t fogMode = 1;

    // Returns the values in effect, which the caller may change. Loading a scene in place of the others resets them.
    static Lighting& Now();

    FIELDS(Lighting, ambient, fogColor, ambientIntensity, fogStart, fogEnd, fogDensity, fog, fogMode, sky)
};

// Lets a scene or a stage set the lighting: the values take effect each time the component is enabled.
struct SceneLighting : Component {
    Lighting lighting;

    FIELDS_OF(SceneLighting, Component, lighting)

private:
    void OnEnabled() override { Lighting::Now() = lighting; }
};
} // namespace engine
