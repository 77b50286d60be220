#pragma once
#include "battle/ui/cameras/InGameCamera.h"

// The camera of a duel. It keeps both fighters in the picture by drawing back as they part.
class InGameCameraVS : public InGameCamera {
public:
    // Poses the arm for fighters who stand this far apart.
    void UpdateCamera(float distance);

    void ApplyCameraWallDistnace();

    void SetMovingWall(const MovingWallCenterPosition* wall) { m_centerWall = wall; }

    // The distances between the fighters at which the arm takes the near pose and the far pose.
    float m_fMinDist = 0; // metres
    float m_fMaxDist = 0; // metres
    Ref<Transform> m_nearOrbit;
    Ref<Transform> m_farOrbit;

    // Between the two moving walls.
    float m_wallDistance = 7; // metres

    // The arm covers at most this share of the way between the poses in a second, also when the rig jumps.
    bool m_useSpeed = false;
    float m_lerpSpeed = 0;

    FIELDS_OF(InGameCameraVS, InGameCamera, m_fMinDist, m_fMaxDist, m_nearOrbit, m_farOrbit, m_wallDistance, m_useSpeed,
              m_lerpSpeed)

protected:
    void UpdatePresetState() override { ApplyCameraWallDistnace(); }

    void UpdatePresetCamera() override;

    void CheckMoveAbleRight(Vec3& vecMove, bool) override { vecMove.z = m_targetEntity->position().z; }

private:
    // Where the arm was between the near pose, 0, and the far pose, 1.
    std::optional<float> m_prevT;

    float m_prevWallDistance = 0;
};
