#include "core/presentation/materials/SetRenderQueue.h"

#include "engine/graphics/Renderer.h"
#include "engine/scene/SceneObject.h"

REGISTER(SetRenderQueue);
REGISTER(SetRenderQueueRoot);

void SetRenderQueue::ApplyRenderQueue()
{
    constexpr int32_t transparent = 3000;
    const Ref<Renderer> renderer = object->Get<Renderer>();
    if (!renderer)
        return;
    for (const Ref<Material>& material : renderer->materials)
        if (material)
            material->renderQueue = transparent + rootQueue + queue;
}

void SetRenderQueueRoot::ApplyRenderQueueChild()
{
    for (const Ref<SetRenderQueue>& each : object->FindAllBelow<SetRenderQueue>())
        each->rootQueue = rootQueue;
}
