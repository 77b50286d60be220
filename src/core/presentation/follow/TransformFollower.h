#pragma once
#include "engine/math/Math.h"
#include "engine/scene/Component.h"

// The base class of components that follow a target. The object doesn't move along a locked world axis.
class AxisLocked : public Component {
public:
    bool m_lockAxisX = false;
    bool m_lockAxisY = false;
    bool m_lockAxisZ = false;
    FIELDS_OF(AxisLocked, Component, m_lockAxisX, m_lockAxisY, m_lockAxisZ)

protected:
    // Returns `position` with the object's own coordinates on the locked axes.
    Vec3 Reachable(Vec3 position) const;
};

// Copies its target's position late in every frame. Stays where it is when the target is gone. No template has this
// component yet.
class TransformFollower : public AxisLocked {
public:
    void SetTarget(Transform* target, bool moveToTarget);

    // Jumps to the target now, ignoring the axis locks.
    void MoveToTarget();

    // Destroys the whole object, not only this component. Nothing calls this yet.
    void Remove();

    void OnLateFrame() override;

    Ref<Transform> m_followTarget;
    FIELDS_OF(TransformFollower, AxisLocked, m_followTarget)
};
