#include "core/presentation/follow/SceneObjectBillboard.h"

#include "core/presentation/camera/GameCameras.h"
#include "engine/scene/Transform.h"

REGISTER(SceneObjectBillboard);

void SceneObjectBillboard::OnFrame()
{
    if (!m_mainCamera)
        m_mainCamera = GameCameras::current;
    if (m_mainCamera)
        transform->SetRotation(m_mainCamera->transform->Rotation());
    SetCameraOffset();
}

void SceneObjectBillboard::OnDisabled()
{
    transform->SetPosition(transform->Position() - m_cameraOffset);
    m_cameraOffset = {};
}

void SceneObjectBillboard::SetCameraOffset()
{
    const Vec3 place = transform->Position() - m_cameraOffset;
    if (GameCameras::current)
        m_cameraOffset = GameCameras::current->transform->VectorToWorld(m_localOffsetFromCamera);
    transform->SetPosition(place + m_cameraOffset);
}
