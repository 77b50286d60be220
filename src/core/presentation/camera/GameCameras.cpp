#include "core/presentation/camera/GameCameras.h"

#include "engine/system/Application.h"

static constexpr Vec3 InFrontOfRig{0, 0, -5};
Vec3 GameCameras::restPosition = InFrontOfRig;
static const bool s_resetsGameCameras = OnReset([] { GameCameras::restPosition = InFrontOfRig; });

void GameCameras::SetFov(float degrees)
{
    for (const Ref<Camera>& each : {game, map})
        if (each)
            each->fieldOfView = degrees;
}
