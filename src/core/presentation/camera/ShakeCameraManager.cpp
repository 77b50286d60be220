#include "core/presentation/camera/ShakeCameraManager.h"

#include "core/collections/ListExts.h"
#include "engine/scene/SceneObject.h"

ShakeCameraManager::ShakeCameraManager(SceneObject* targetObject)
{
    const std::vector<Ref<ShakeCamera>> present = targetObject->GetAll<ShakeCamera>();
    for (int32_t i = 0; i < Count; ++i) {
        Ref<ShakeCamera>& shake = m_shakeCameras[i] = ListExts::Get(present, i);
        if (!shake)
            shake = targetObject->Add<ShakeCamera>();
        m_ends[i] = shake->ended.Subscribe([this, i] {
            if (i == m_currentIndex)
                MakeCurrent(i - 1);
        });
        shake->SetEnabled(false);
    }
}

void ShakeCameraManager::MakeCurrent(int32_t index)
{
    if (ShakeCamera* before = Current())
        before->SetEnabled(false);
    m_currentIndex = index;
    if (ShakeCamera* now = Current())
        now->SetEnabled(true);
}

void ShakeCameraManager::Shake(const ShakeCameraData& data, std::span<const Ref<Transform>> extras)
{
    const int32_t index = data.m_origin ? static_cast<int32_t>(*data.m_origin) : -1;
    if (ListExts::IsOutOfRange(m_shakeCameras, index))
        return;
    if (m_currentIndex < index)
        MakeCurrent(index);
    const Ref<ShakeCamera>& shake = m_shakeCameras[index];
    if (shake && shake->object->IsActiveInHierarchy())
        shake->Shake(data, extras);
}

void ShakeCameraManager::ShakeCancel(ShakeOrigin origin)
{
    if (ShakeCamera* shake = ListExts::Get(m_shakeCameras, static_cast<int32_t>(origin)))
        shake->Cancel();
}

// --- Nothing calls these yet ---

void ShakeCameraManager::ShakeCancelAll()
{
    for (int32_t i = Count; i-- > 0;)
        ShakeCancel(static_cast<ShakeOrigin>(i));
}
