#pragma once
#include "core/presentation/ShakeCamera.h"

// The shakes of one camera: one at a time for each origin. A higher origin interrupts a lower one, which then goes on.
class ShakeCameraManager {
public:
    using ShakeOrigin = ids::ShakeCameraManager_ShakeOrigin;

    explicit ShakeCameraManager(SceneObject* targetObject); // the camera's
    ShakeCameraManager(const ShakeCameraManager&) = delete;

    void Shake(const ShakeCameraData& data, std::span<const Ref<Transform>> extras = {});
    void ShakeCancel(ShakeOrigin origin);
    void ShakeCancelAll();

    ShakeCamera* Current() const { return m_currentIndex < 0 ? nullptr : m_shakeCameras[m_currentIndex]; }

private:
    static constexpr int32_t Count = static_cast<int32_t>(ShakeOrigin::Max);
    void MakeCurrent(int32_t index);

    std::array<Ref<ShakeCamera>, Count> m_shakeCameras; // by origin
    std::array<Subscription, Count> m_ends;
    int32_t m_currentIndex = -1; // whose component is enabled
};
