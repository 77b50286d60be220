#include "battle/ui/cameras/GameCamera.h"

#include "core/scene/EngineExts.h"

REGISTER(GameCamera);

void GameCamera::SetInUse(bool isInUse)
{
    EngineExts::SafeSetEnable(m_mainCamera, isInUse);
    for (Transform* child : EngineExts::GetChildList(transform))
        child->object->SetActive(isInUse);
}

// --- Nothing calls these yet ---

void GameCamera::MoveToTarget()
{
    if (m_targetEntity)
        transform->SetPosition(m_targetEntity->position());
}
