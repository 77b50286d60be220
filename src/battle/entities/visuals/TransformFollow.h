#pragma once
#include "battle/Fwd.h"
#include "core/presentation/follow/TransformFollower.h"

// Follows a fighter smoothly, with a look-ahead in the direction that the fighter faces. It moves only while it has
// both a target and an actor, and the actor faces left or right. No template has this component yet.
class TransformFollow : public AxisLocked {
public:
    // Sets the target and takes this object's present distance from it as the offset.
    void SetTarget(const Transform* target);

    // Sets the actor, makes its body the target, and measures the offset anew.
    void SetTarget(const Actor* actor);

    void OnStarted() override;
    void OnLateFrame() override;

    // Nothing calls these yet.

    // Sets the target and keeps the previous offset.
    void ChangeTarget(const Transform* target);

    // Sets the actor, makes its body the target, and keeps the previous offset.
    void ChangeTarget(const Actor* actor);

    Ref<const Actor> m_Actor;
    Ref<const Transform> m_followTarget;
    FIELDS_OF(TransformFollow, AxisLocked, m_Actor, m_followTarget)

private:
    // The fraction of the remaining distance that is covered in each frame.
    static constexpr float m_FollowSpeed = 0.08f;

    // The look-ahead along the x axis, in world units.
    static constexpr float m_SeeSightDistanceValue = 1;

    Vec3 m_offset;
};
