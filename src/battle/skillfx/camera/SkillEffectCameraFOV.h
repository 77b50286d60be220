#pragma once
#include "battle/skillfx/SkillEffectBase.h"
#include "core/ids/core.h"
#include "core/presentation/camera/ZoomCamera.h"

class GameCameraBase;

// Asks the camera for a zoom, which then runs on the camera's own clock whatever the skill does.
class SkillEffectCameraFOV : public SkillEffectBase, public IMementoExeclude {
public:
    bool IsOneShot() const override { return true; }

    void OnCreated() override;
    void StartEffect() override;

    // Gives the camera back to the controlled fighter, if this effect takes it away.
    void ResetTarget();

    ZoomSettings Settings() const;

    bool timeScale() const { return m_bTimeScale; }

    ZoomCamera_Type m_zoomType = ZoomCamera_Type::NoTarget;
    ZoomCamera_MoveType m_zooMoveType = ZoomCamera_MoveType::E01_InCubic_x3;    // the easing of the way there
    ZoomCamera_MoveType m_zoomReturnType = ZoomCamera_MoveType::E01_InCubic_x3; // the easing of the way back

    // The change of the field of view, in degrees.
    float m_ftargetFOV = 0;

    float m_fMoveDuration = 0;   // seconds
    float m_fRemainDuration = 0; // seconds
    float m_fReturnDuration = 0; // seconds

    // The zoom focuses on `m_tfZoomTarget`, or else on this bone of the owner.
    ZoomCamera_Bone m_bone = ZoomCamera_Bone::Spine;
    Ref<Transform> m_tfZoomTarget;

    bool m_bTimeScale = true; // slow motion slows the zoom too

    // The camera follows the owner for `m_resetTargetTime` seconds. An opponent's effect zooms only with this set.
    bool m_isChangeTarget = false;
    float m_resetTargetTime = 1;

    FIELDS_OF(SkillEffectCameraFOV, SkillEffectBase, m_zoomType, m_zooMoveType, m_zoomReturnType, m_ftargetFOV,
              m_fMoveDuration, m_fRemainDuration, m_fReturnDuration, m_bone, m_tfZoomTarget, m_bTimeScale,
              m_isChangeTarget, m_resetTargetTime)

private:
    void FindZoomTarget();

    Ref<GameCameraBase> m_targetCamera;
};
