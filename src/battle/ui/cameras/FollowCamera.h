#pragma once
#include "battle/Fwd.h"
#include "engine/scene/Component.h"

// A camera rig for test stages that follows a team's active fighter along the path. Its children are the "Camera" and
// the two places that this can take, "BattlePos" and "MovePos". No template has this component yet.
class FollowCamera : public Component {
public:
    void SetActive(bool follows) { m_bInitialize = follows; }

    // Moves the camera to the battle view or to the move view. Does nothing while it is on its way to one.
    void SetCameraType(bool isBattle);

    void OnCreated() override;
    void OnLateFrame() override;
    void OnOverlay() override;

    // Starts to follow, keeping the rig's present local position and rotation as its offset from the fighter. Nothing
    // calls this yet.
    void SetTarget(const Team* team);

    float moveSpeed = 5; // the rate at which it follows, per second
    float rotSpeed = 5;  // the rate at which it turns, per second
    FIELDS_OF(FollowCamera, Component, moveSpeed, rotSpeed)

private:
    void Follow(const Character& fighter);
    Routine ChangeView(Ref<Transform> place);

    Ref<Transform> m_Camera;
    Ref<const Team> m_cTargetTeam;
    bool m_bInitialize = false;
    RoutineHandle m_viewChange;

    Vec3 m_followPos;
    Vec3 m_targetPos;
    Vec3 m_relativePos;
    Quat m_targetRot;
    Quat m_relativeRot;
};
