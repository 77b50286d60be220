#pragma once
#include "engine/math/Math.h"
#include "engine/scene/Component.h"

namespace engine {
struct Light : Component {
    enum class Kind { Directional, Point, Spot } kind = Kind::Directional;
    Color color;
    float intensity = 1;
    FIELDS_OF(Light, Component, kind, color, intensity)
};
NAMES(Light::Kind, Directional, Point, Spot)

// How the active scene is lit; a scene load sets it anew.
struct Lighting {
    Color ambient{0.2f, 0.2f, 0.2f, 1}, fogColor{0.5f, 0.5f, 0.5f, 1};
    float ambientIntensity = 1, fogStart = 0, fogEnd = 300, fogDensity = 0.01f;
    bool fog = false;
    int32_t fogMode = 1; // linear 1, exponential 2, squared 3
    static Lighting& Now();
    FIELDS(Lighting, ambient, fogColor, ambientIntensity, fogStart, fogEnd, fogDensity, fog, fogMode)
};

struct EffectVolume : Component { // the post-processing that is on: "Bloom", …
    std::vector<std::string> effects;
    FIELDS_OF(EffectVolume, Component, effects)
};
} // namespace engine
