#include "battle/ui/cameras/CameraProps.h"

#include "battle/combat/managers/CameraManager.h"
#include "battle/ui/cameras/GameCameraBase.h"

REGISTER(IntroCameraEffect);
REGISTER(LookAtTheCamera);

void IntroCameraEffect::CameraStart()
{
    // A second start finds the object parked, and must not forget where it belongs.
    if (transform->Parent())
        m_parent = transform->Parent();
    transform->SetParent(nullptr);
    transform->SetPosition({5000, 5000, 0});
    transform->SetRotation({});
}

void IntroCameraEffect::CameraEnd()
{
    transform->SetParent(m_parent);
}

void LookAtTheCamera::OnFrame()
{
    const GameCameraBase* rig = CameraManager::IsInstantiated() ? CameraManager::Instance()->Current() : nullptr;
    if (rig && rig->Camera())
        transform->LookAt(rig->Camera()->transform->Position());
}
