#include "core/presentation/follow/BetweenTransformFollow.h"

#include "engine/base/Assert.h"
#include "engine/scene/Transform.h"

REGISTER(BetweenTransformFollow);

void BetweenTransformFollow::SetTarget(Transform* target1, Transform* target2)
{
    ChangeTarget(target1, target2);
    if (target1 && target2)
        m_offset = transform->Position() - followSpot();
}

void BetweenTransformFollow::ChangeTarget(Transform* target1, Transform* target2)
{
    m_followTarget1 = target1;
    m_followTarget2 = target2;
}

Vec3 BetweenTransformFollow::followSpot() const
{
    ASSERT(m_followTarget1 && m_followTarget2, "there is a midpoint only between two targets");
    return Lerp(m_followTarget1->Position(), m_followTarget2->Position(), 0.5f);
}

void BetweenTransformFollow::OnLateFrame()
{
    if (m_followTarget1 && m_followTarget2)
        transform->SetPosition(Reachable(followSpot() + m_offset + m_addtionalOffset));
}
