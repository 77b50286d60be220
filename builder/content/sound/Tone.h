#pragma once
#include "builder/content/Draft.h"
#include "builder/content/sound/Wave.h"

namespace builder::sound {
enum class Shape { Sine, Triangle, Square, Saw, Noise };

// Throws ContentError for an unknown name.
Shape ReadShape(const std::string& name, const std::string& origin);

// One layer of a sound effect: a wave whose pitch glides, and that sets in quickly and dies away.
struct Tone {
    Shape wave = Shape::Sine;

    // The pitch at the start and at the end. Noise is filtered to a band around it.
    double hz = 0;
    double endHz = 0;

    double at = 0;         // seconds from the sound's start
    double seconds = 0;    // until the layer is silent
    double attack = 0.002; // seconds to the full volume
    double volume = 1;     // of full scale
};

// Reads one layer or a list of them.
std::vector<Tone> ReadTones(const Json& json, const std::string& origin);

Mono Render(std::span<const Tone> layers);
} // namespace builder::sound
