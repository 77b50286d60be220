#pragma once
#include "battle/skillfx/SkillEffectBase.h"
#include "core/ids/core.h"
#include "engine/math/Curve.h"

class InGameCameraVS;

// Glides the camera rig to a place beside the owner. The rig stays there until the next round starts.
class SkillEffectCameraMovement : public SkillEffectBase, public IMementoExeclude {
public:
    void Release() override;
    void StartEffect() override;
    void UpdateEffect() override;

    // Both are mirrored when the owner stands at a larger x than their target.
    Vec3 offsetPosition; // metres from the owner
    Vec3 offsetRotation; // degrees

    float moveTime = 1; // seconds
    FIELDS_OF(SkillEffectCameraMovement, SkillEffectBase, offsetPosition, offsetRotation, moveTime)

private:
    Ref<Transform> root;
    Ref<InGameCameraVS> cameraComponent;
    float elapsedTime = 0;
    Vec3 startPosition;
    Quat startRotation;
    Vec3 targetPosition;
    Vec3 targetRotation;
};

// Flies a camera along a smooth curve through its points. The flight goes on when the effect ends.
class SkillEffectCameraPath : public SkillEffectBase, public IMementoExeclude {
public:
    bool IsOneShot() const override { return true; }

    void OnCreated() override;
    void StartEffect() override;

    Ref<Transform> m_camera;            // what is moved along the path
    std::vector<Ref<Transform>> m_path; // in order
    Ref<Transform> m_lookat;            // the camera turns to this, if it is set
    float m_fTime = 0;                  // seconds
    FIELDS_OF(SkillEffectCameraPath, SkillEffectBase, m_camera, m_path, m_lookat, m_fTime)

private:
    void Fly();
    void PlaceCamera(float progress);

    // The path's world positions when the flight began.
    std::vector<Vec3> m_points;

    double m_startTime = 0;
    RoutineHandle m_flight;
};

// Shakes the camera to the end of the curve, however long the effect lasts.
class SkillEffectCameraShake : public SkillEffectBase, public IMementoExeclude {
public:
    bool IsOneShot() const override { return true; }

    void StartEffect() override;

    ShakeCamera_Type m_shakeType = ShakeCamera_Type::Sphere;

    // The intensity over seconds.
    AnimationCurve m_curve;

    FIELDS_OF(SkillEffectCameraShake, SkillEffectBase, m_shakeType, m_curve)
};
