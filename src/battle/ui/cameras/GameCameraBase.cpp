#include "battle/ui/cameras/GameCameraBase.h"

#include "battle/combat/managers/CameraManager.h"
#include "core/ids/battle.h"
#include "engine/scene/SceneObject.h"

void GameCameraBase::Initialize(int32_t uid)
{
    BaseEntity::Initialize(uid);
    m_guid = {EntityType::Camera, uid};
}

void GameCameraBase::OnEnabled()
{
    CameraManager::Instance()->AddCamera(this);
}

void GameCameraBase::OnDisabled()
{
    if (CameraManager::IsInstantiated())
        CameraManager::Instance()->RemoveCamera(this);
}

void GameCameraBase::StopCameraAction(engine::Camera* camera, bool pause)
{
    if (!camera)
        return;
    for (ShakeCamera* shake : camera->object->GetAll<ShakeCamera>()) {
        shake->Cancel();
        shake->pause = pause;
    }
    for (ZoomCamera* zoom : camera->object->GetAll<ZoomCamera>()) {
        zoom->Stop();
        zoom->pause = pause;
    }
}
