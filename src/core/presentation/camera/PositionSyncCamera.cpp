#include "core/presentation/camera/PositionSyncCamera.h"

#include "core/presentation/camera/GameCameras.h"
#include "engine/scene/SceneObject.h"

REGISTER(PositionSyncCamera);

void PositionSyncCamera::SetSyncMainCamera()
{
    const Ref<Camera>& main = GameCameras::game;
    if (!main)
        return;
    transform->SetPosition(main->transform->Position());
    transform->SetRotation(main->transform->Rotation());
    transform->SetLocalScale(main->transform->LocalScale());
    if (const Ref<Camera> own = object->Get<Camera>()) {
        own->fieldOfView = main->fieldOfView;
        own->leastAspect = main->leastAspect;
    }
}
