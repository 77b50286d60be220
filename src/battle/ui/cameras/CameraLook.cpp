#include "battle/ui/cameras/CameraLook.h"

#include "engine/scene/Transform.h"

void CameraLook::Record(const Camera* main, const Camera* map)
{
    if (main) {
        characterCamMask = main->layers;
        flags = main->clear;
        color = main->background;
    }
    if (map)
        mapCamMask = map->layers;
}

void CameraLook::Restore(Camera* main, Camera* map, Transform* parent) const
{
    for (Camera* camera : {main, map}) {
        if (!camera)
            continue;
        camera->transform->SetParent(parent);
        camera->transform->SetLocalScale({1, 1, 1});
    }
    if (main) {
        main->layers = characterCamMask;
        main->clear = flags;
        main->background = color;
        main->nearPlane = 0.3f;
    }
    if (map)
        map->layers = mapCamMask;
}
