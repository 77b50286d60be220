#pragma once
#include "core/presentation/follow/TransformFollower.h"

// Follows the midpoint of two targets at a fixed offset. Stands still while either target is missing. No template has
// this component yet.
class BetweenTransformFollow : public AxisLocked {
public:
    // Sets the targets and takes this object's present distance from their midpoint as the offset.
    void SetTarget(Transform* target1, Transform* target2);

    // Sets the targets and keeps the previous offset.
    void ChangeTarget(Transform* target1, Transform* target2);

    // Returns the midpoint in world space. Both targets must exist.
    Vec3 followSpot() const;

    void OnStarted() override { SetTarget(m_followTarget1, m_followTarget2); }

    void OnLateFrame() override;

    Ref<Transform> m_followTarget1;
    Ref<Transform> m_followTarget2;
    Vec3 m_addtionalOffset; // metres, in the world
    FIELDS_OF(BetweenTransformFollow, AxisLocked, m_followTarget1, m_followTarget2, m_addtionalOffset)

private:
    Vec3 m_offset;
};
