#pragma once
#include "core/presentation/Figure.h"
#include "core/presentation/TransformFollower.h"

// Glides after a fighter and looks a little ahead of it.
class TransformFollow : public AxisLocked {
public:
    void SetTarget(Transform* target); // keeps the distance that it has now
    void SetTarget(Figure* actor);
    void ChangeTarget(Transform* target); // keeps the distance that it had
    void ChangeTarget(Figure* actor);
    void OnStarted() override;
    void OnLateFrame() override;

    Ref<Figure> m_Actor;
    Ref<Transform> m_followTarget;
    FIELDS_OF(TransformFollow, AxisLocked, m_Actor, m_followTarget)

private:
    static constexpr float m_FollowSpeed = 0.08f; // of the way that is left, in each frame
    static constexpr float m_SeeSightDistanceValue = 1;
    Vec3 m_offset;
};
