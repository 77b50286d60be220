#pragma once
#include "battle/entities/base/BaseEntity.h"
#include "core/presentation/camera/ShakeCameraManager.h"
#include "core/presentation/camera/ZoomCamera.h"
#include "engine/graphics/Camera.h"

// The zoom that a skill effect asks for.
struct SkillZoom {
    ZoomSettings settings;
    Ref<const Actor> owner;

    // The zoom also applies when its owner is not the local player's fighter.
    bool isChangeTarget = false;
};

// The base of the battle's camera rigs. A rig decides where the battle's two render cameras stand, and is on the
// camera manager's stack for as long as it is enabled.
class GameCameraBase : public BaseEntity {
public:
    using ShakeOrigin = ShakeCameraManager::ShakeOrigin;

    void Initialize(int32_t uid) override;
    void OnEnabled() override;
    void OnDisabled() override;

    // The main render camera, or null.
    virtual engine::Camera* Camera() const = 0;

    virtual std::vector<Ref<engine::Camera>> Cameras() const { return {Camera()}; }

    // The camera manager calls these when the rig becomes the one in use, and when it stops being it. A rig that goes
    // out of use ends what it does to the render cameras.
    virtual void CameraIn() = 0;
    virtual void CameraOut() = 0;

    // The camera manager hands these on to the rig in use, at any time and also again after a rollback. They may move
    // cameras only, never the fight.

    virtual void Shake(const ShakeCameraData& data) = 0;
    virtual void ShakeCancel(ShakeOrigin shakeOrigin) = 0;

    virtual void Zoom(const SkillZoom&) {}

    virtual void Zoom(const SkillImpactInfo*) {}

    virtual void Zoom(Transform*) {}

    virtual void StopCameraWorking() {}

    virtual void SetTimeScaleEnable(bool) {}

    virtual void SetTarget(const BaseEntity*) {}

    // The entity that the rig follows.
    virtual const BaseEntity* Target() const { return nullptr; }

    virtual bool UseZoomCamera() const { return false; }

    virtual float GetTargetFOV() const { return 0; }

    // Cancels the camera's shakes and zooms, and pauses them or lets them go on.
    static void StopCameraAction(engine::Camera* camera, bool pause);

    // A switch to this rig is blended, for as long as the curve lasts. The curve's shape is not used.
    bool useBlending = false;
    AnimationCurve blendingCurve;

    // The render cameras hang under this node while the rig is in use.
    Ref<Transform> origin;

    // The field of view at which a blend into this rig ends, unless skills may zoom there. InGameCamera sets it
    // itself.
    float m_overrideFOV = 0; // degrees

    FIELDS_OF(GameCameraBase, BaseEntity, useBlending, blendingCurve, origin, m_overrideFOV)
};
