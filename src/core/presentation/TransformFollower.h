#pragma once
#include "engine/Component.h"
#include "engine/Math.h"

// Base of what moves after something else. On a locked axis it stays where it is.
class AxisLocked : public Component {
public:
    bool m_lockAxisX = false, m_lockAxisY = false, m_lockAxisZ = false;
    FIELDS_OF(AxisLocked, Component, m_lockAxisX, m_lockAxisY, m_lockAxisZ)

protected:
    Vec3 Reachable(Vec3 position) const; // with its own coordinates on the locked axes
};

// Stands where its target stands.
class TransformFollower : public AxisLocked {
public:
    void SetTarget(Transform* target, bool moveToTarget);
    void MoveToTarget(); // at once, whatever is locked
    void Remove();       // with its object
    void OnLateFrame() override;

    Ref<Transform> m_followTarget;
    FIELDS_OF(TransformFollower, AxisLocked, m_followTarget)
};
