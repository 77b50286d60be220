#pragma once
#include "engine/math/Math.h"
#include "engine/scene/Component.h"

// A marker on the ground, which a skill places. No template has this component yet.
class Indicator : public Component {
public:
    // Lays `placed`, the marker itself or an object that carries only the marker, just above the height `offset.y`.
    static void SetGroundHeight(Vec3 offset, Transform& placed);

    void OnEnabled() override;
    FIELDS_OF(Indicator, Component)
};
