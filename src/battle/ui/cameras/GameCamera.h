#pragma once
#include "battle/entities/base/MovingEntity.h"
#include "battle/ui/cameras/GameCameraBase.h"

// A plain rig that sits on its target. No template has this component yet.
class GameCamera : public GameCameraBase {
public:
    engine::Camera* Camera() const override { return m_mainCamera; }

    std::vector<Ref<engine::Camera>> Cameras() const override { return {m_mainCamera, m_mapCamera}; }

    void CameraIn() override { SetInUse(true); }

    void CameraOut() override { SetInUse(false); }

    void Shake(const ShakeCameraData&) override {}

    void ShakeCancel(ShakeOrigin) override {}

    void SetTarget(const BaseEntity* target) override { m_targetEntity = dynamic_cast<const MovingEntity*>(target); }

    // Nothing calls this yet.
    void MoveToTarget();

    Ref<engine::Camera> m_mainCamera;
    Ref<engine::Camera> m_mapCamera;
    FIELDS_OF(GameCamera, GameCameraBase, m_mainCamera, m_mapCamera)

private:
    void SetInUse(bool isInUse);

    Ref<const MovingEntity> m_targetEntity;
};
