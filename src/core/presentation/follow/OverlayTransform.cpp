#include "core/presentation/follow/OverlayTransform.h"

#include "core/presentation/follow/Figure.h"
#include "engine/scene/SceneObject.h"

REGISTER(OverlayTransform);

void OverlayTransform::OnCreated()
{
    const Ref<Figure> owner = object->FindAbove<Figure>();
    if (owner && !m_targetNodeName.empty())
        m_target = owner->Body()->FindBelow(m_targetNodeName);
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
