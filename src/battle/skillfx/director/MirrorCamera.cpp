#include "battle/skillfx/director/MirrorCamera.h"

#include "engine/graphics/Camera.h"

REGISTER(MirrorCamera);

void MirrorCamera::OnCreated()
{
    if (const Ref<Camera> camera = object->Get<Camera>())
        camera->beforeDrawing.Add(this, [this, camera] { camera->mirrored = isFlip && IsRunning(); });
}
