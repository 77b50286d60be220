#pragma once
#include "engine/math/Math.h"

namespace engine {
// A number that changes over time, as a cubic Hermite spline through its keys.
struct AnimationCurve {
    struct Key {
        float time = 0;
        float value = 0;

        // The tangents with which the curve enters and leaves the key, in value per unit of time.
        float in = 0;
        float out = 0;

        FIELDS(Key, time, value, in, out)
    };

    // The keys must be sorted by time.
    std::vector<Key> keys;

    // Before the first key and after the last, the curve holds that key's value. A curve without keys gives 0.
    float Evaluate(float time) const;

    FIELDS(AnimationCurve, keys)
};

// A colour that changes over time, linearly between its keys.
struct Gradient {
    struct Key {
        float time = 0; // 0 to 1
        Color color;
        FIELDS(Key, time, color)
    };

    // The keys must be sorted by time.
    std::vector<Key> keys;

    // Before the first key and after the last, the gradient holds that key's colour. Without keys it is white.
    Color Evaluate(float time) const;

    FIELDS(Gradient, keys)
};
} // namespace engine
