#pragma once
#include "engine/scene/Transform.h"

// Where a part of a body is drawn in the world, which may be elsewhere than the fight has it.
inline Vec3 DrawnPlace(const Transform* part)
{
    Vec3 point;
    for (const Transform* each = part; each; each = each->Parent()) {
        const auto drawn = each->DrawnLocal();
        point = drawn.position + drawn.rotation * Scale(drawn.scale, point);
    }
    return point;
}
