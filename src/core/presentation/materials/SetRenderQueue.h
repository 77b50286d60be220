#pragma once
#include "engine/scene/Component.h"

// Sets the render queue of the object's materials each time it is enabled. The materials are shared, so every other
// object that uses them is affected too. No template has this component yet.
class SetRenderQueue : public Component {
public:
    void OnEnabled() override { ApplyRenderQueue(); }

    // Sets the materials' queue to the transparent queue (3000) plus `rootQueue` plus `queue`.
    void ApplyRenderQueue();

    int32_t rootQueue = 0;
    int32_t queue = 1;
    FIELDS_OF(SetRenderQueue, Component, rootQueue, queue)
};

// Hands its `rootQueue` to every SetRenderQueue on an active object below it. Each applies the value the next time it
// is enabled. No template has this component yet.
class SetRenderQueueRoot : public Component {
public:
    void OnStarted() override { ApplyRenderQueueChild(); }

    void ApplyRenderQueueChild();

    int32_t rootQueue = 0;
    FIELDS_OF(SetRenderQueueRoot, Component, rootQueue)
};
