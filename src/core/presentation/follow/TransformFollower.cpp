#include "core/presentation/follow/TransformFollower.h"

#include "engine/scene/SceneObject.h"

REGISTER(AxisLocked);
REGISTER(TransformFollower);

Vec3 AxisLocked::Reachable(Vec3 position) const
{
    const Vec3 own = transform->Position();
    return {m_lockAxisX ? own.x : position.x, m_lockAxisY ? own.y : position.y, m_lockAxisZ ? own.z : position.z};
}

void TransformFollower::SetTarget(Transform* target, bool moveToTarget)
{
    m_followTarget = target;
    if (moveToTarget)
        MoveToTarget();
}

void TransformFollower::MoveToTarget()
{
    if (m_followTarget)
        transform->SetPosition(m_followTarget->Position());
}

void TransformFollower::OnLateFrame()
{
    if (m_followTarget)
        transform->SetPosition(Reachable(m_followTarget->Position()));
}

// --- Nothing calls these yet ---

void TransformFollower::Remove()
{
    Destroy(object);
}
