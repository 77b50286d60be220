#pragma once
#include "engine/base/Fields.h"

// One point of a hit delay's graph. Its speed holds until the next point.
struct AnimationCurveNode {
    float key = 0;   // seconds; the first point is the hit, whatever its key
    float value = 0; // animation speed
    FIELDS(AnimationCurveNode, key, value)
};
