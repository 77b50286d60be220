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

    // This runs within steps of the fight, so it makes no lists.
    for (Component* component : camera->object->Components()) {
        if (auto* shake = dynamic_cast<ShakeCamera*>(component)) {
            shake->Cancel();
            shake->pause = pause;
        } else if (auto* zoom = dynamic_cast<ZoomCamera*>(component)) {
            zoom->Stop();
            zoom->pause = pause;
        }
    }
}
