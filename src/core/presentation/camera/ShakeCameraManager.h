#pragma once
#include "core/ids/core.h"
#include "core/presentation/camera/ShakeCamera.h"

// Arbitrates the shakes of one camera. Each origin has one shake, and only the highest origin plays. A shake that was
// interrupted by a higher origin resumes when that one ends. SkillEffect, ActorTrait and Scenario are one origin.
class ShakeCameraManager {
public:
    using ShakeOrigin = ids::ShakeCameraManager_ShakeOrigin;

    // `targetObject` is the camera's object. It gets one ShakeCamera for each origin; those it already has are reused.
    explicit ShakeCameraManager(SceneObject* targetObject);

    ShakeCameraManager(const ShakeCameraManager&) = delete;

    // Replaces the shake of the request's origin. The new shake waits while a higher origin plays. A request without a
    // valid origin is ignored.
    void Shake(const ShakeCameraData& data, std::span<const Ref<Transform>> extras = {});

    void ShakeCancel(ShakeOrigin origin);

    // Nothing calls this yet.
    void ShakeCancelAll();

    // Returns the shake whose turn it is, or null. It may have nothing to play: after a shake, the next lower origin
    // has its turn in any case.
    ShakeCamera* Current() const { return m_currentIndex < 0 ? nullptr : m_shakeCameras[m_currentIndex]; }

private:
    static constexpr int32_t Count = static_cast<int32_t>(ShakeOrigin::Max);
    void MakeCurrent(int32_t index);

    // Indexed by origin.
    std::array<Ref<ShakeCamera>, Count> m_shakeCameras;

    std::array<Subscription, Count> m_ends;

    // The origin whose component is enabled, or -1 for none.
    int32_t m_currentIndex = -1;
};
