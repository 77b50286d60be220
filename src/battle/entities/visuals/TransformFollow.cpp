#include "battle/entities/visuals/TransformFollow.h"

#include "battle/entities/actor/Actor.h"
#include "core/ids/battle.h"

REGISTER(TransformFollow);

void TransformFollow::OnStarted()
{
    SetTarget(m_followTarget);
}

void TransformFollow::SetTarget(const Transform* target)
{
    m_followTarget = target;
    if (target)
        m_offset = transform->Position() - target->Position();
}

void TransformFollow::SetTarget(const Actor* actor)
{
    m_Actor = actor;
    SetTarget(actor ? actor->transform : nullptr);
}

void TransformFollow::OnLateFrame()
{
    if (!m_followTarget || !m_Actor)
        return;
    const Movement_Direction facing = m_Actor->currentDir();
    if (facing != Movement_Direction::Left && facing != Movement_Direction::Right)
        return;
    Vec3 wanted = m_followTarget->Position() + m_offset;
    wanted.x += facing == Movement_Direction::Left ? m_SeeSightDistanceValue : -m_SeeSightDistanceValue;
    transform->SetPosition(Lerp(transform->Position(), Reachable(wanted), m_FollowSpeed));
}

// --- Nothing calls these yet ---

void TransformFollow::ChangeTarget(const Transform* target)
{
    m_followTarget = target;
}

void TransformFollow::ChangeTarget(const Actor* actor)
{
    m_Actor = actor;
    ChangeTarget(actor ? actor->transform : nullptr);
}
