#pragma once
#include "engine/Component.h"

// Draws its object's materials after others. They are shared: all who use them follow.
class SetRenderQueue : public Component {
public:
    void OnEnabled() override { ApplyRenderQueue(); }

    void ApplyRenderQueue();

    int32_t rootQueue = 0, queue = 1; // both are added to that of transparent things
    FIELDS_OF(SetRenderQueue, Component, rootQueue, queue)
};

// Gives all below it the same root queue, from the next time on that they are enabled.
class SetRenderQueueRoot : public Component {
public:
    void OnStarted() override { ApplyRenderQueueChild(); }

    void ApplyRenderQueueChild();

    int32_t rootQueue = 0;
    FIELDS_OF(SetRenderQueueRoot, Component, rootQueue)
};
