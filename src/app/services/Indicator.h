#pragma once
#include "engine/math/Math.h"
#include "engine/scene/Component.h"

// A marker on the ground, which a skill places.
class Indicator : public Component {
public:
    // Lays the marker's parent just above the height `offset.y`.
    void SetGroundHeight(Vec3 offset);

    void OnEnabled() override;
    FIELDS_OF(Indicator, Component)
};
