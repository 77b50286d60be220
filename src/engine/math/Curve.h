#pragma once
#include "engine/math/Math.h"

namespace engine {
struct AnimationCurve {
    struct Key {
        float time = 0, value = 0, in = 0, out = 0;
        FIELDS(Key, time, value, in, out)
    }; // in, out: tangents

    std::vector<Key> keys;
    float Evaluate(float time) const; // cubic between keys, the end value outside, 0 without keys
    FIELDS(AnimationCurve, keys)
};

struct Gradient {
    struct Key {
        float time = 0;
        Color color;
        FIELDS(Key, time, color)
    }; // time: 0 to 1

    std::vector<Key> keys;
    Color Evaluate(float time) const;
    FIELDS(Gradient, keys)
};
} // namespace engine
