#pragma once
#include "engine/scene/Component.h"

// Lets the line renderer on its object rise and spread like a thread of smoke. It stays idle with fewer than two
// points, or without a positive `updateSpeed`. No template has this component yet.
class Smoke_Setting : public Component {
public:
    void OnEnabled() override;
    void OnFrame() override;

    int32_t numberOfPoints = 10; // the most that the line has
    float updateSpeed = 0.25f;   // seconds between two new points
    float riseSpeed = 0.25f;     // metres a second
    float spread = 0.2f;         // metres a second, to the sides and up
    FIELDS_OF(Smoke_Setting, Component, numberOfPoints, updateSpeed, riseSpeed, spread)

private:
    Vec3 RandomDirection() const;

    // Starts a new point at the source, and drops the oldest one when the line is full.
    void AddPoint();

    Ref<Renderer> line;

    // One for each point of the line, the newest first.
    std::vector<Vec3> directions;
    float timeSinceUpdate = 0; // seconds
};
