#pragma once
#include "battle/ui/cameras/GameCameraBase.h"

// Moves the battle's render cameras from their place in one rig to that in another, evenly and in unscaled time.
class CameraBlender {
public:
    ~CameraBlender() { m_blender.Stop(); }

    // Settles a running blend first. The blend lasts until the curve's last key.
    void StartBlending(const GameCameraBase& source, GameCameraBase& dest, const AnimationCurve& curve);

    // Stops the blend, and puts the cameras into their place in its destination.
    void EndBlending();

    bool IsWorking() const { return isWorking; }

    bool IsCurrentCameraBlending() const { return m_blendingDestCamera; }

    bool IsCurrentCameraBlending(const GameCameraBase* camera) const
    {
        return camera && m_blendingDestCamera == camera;
    }

    // Nothing calls this yet.
    float GetDestFOV() const { return m_blendingDestFOV; }

private:
    Routine Blend(float duration);
    void Settle();
    float GetTargetFOV() const;

    Ref<GameCameraBase> m_blendingDestCamera;
    Vec3 m_sourcePosition;
    Quat m_sourceRotation;
    Vec3 m_destPosition;
    Quat m_destRotation;
    float m_blendingSourceFOV = 0;
    float m_blendingDestFOV = 0;
    RoutineHandle m_blender;
    bool isWorking = false;
};
