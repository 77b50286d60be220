#include "battle/entities/visuals/OverlayTransform.h"

#include "battle/entities/actor/Actor.h"

REGISTER(OverlayTransform);

void OverlayTransform::OnCreated()
{
    const Actor* owner = object->FindAbove<const Actor>();
    if (owner && !m_targetNodeName.empty())
        m_target = owner->transform->FindBelow(m_targetNodeName);
}

void OverlayTransform::OnFrame()
{
    if (!m_target)
        return;
    if (m_bOverlayPosition)
        transform->SetPosition(m_target->Position());
    if (m_bOverlayRotation)
        transform->SetRotation(m_target->Rotation());
    if (m_bOverlayScale)
        transform->SetLocalScale(m_target->LocalScale());
}
