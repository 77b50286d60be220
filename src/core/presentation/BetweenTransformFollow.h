#pragma once
#include "core/presentation/TransformFollower.h"

// Moves with the middle between two others.
class BetweenTransformFollow : public AxisLocked {
public:
    void SetTarget(Transform* target1, Transform* target2);    // keeps the distance that it has now
    void ChangeTarget(Transform* target1, Transform* target2); // keeps the distance that it had
    Vec3 followSpot() const;

    void OnStarted() override { SetTarget(m_followTarget1, m_followTarget2); }

    void OnLateFrame() override;

    Ref<Transform> m_followTarget1, m_followTarget2;
    Vec3 m_addtionalOffset;
    FIELDS_OF(BetweenTransformFollow, AxisLocked, m_followTarget1, m_followTarget2, m_addtionalOffset)

private:
    Vec3 m_offset;
};
