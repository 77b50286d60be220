#include "app/widgets/MoveParent.h"

#include "engine/scene/Transform.h"

REGISTER(MoveParent);
REGISTER(MoveChild);

void MoveParent::RegistChild(MoveChild* child)
{
    if (std::ranges::find(m_childrens, child, &Ref<MoveChild>::Get) == m_childrens.end())
        m_childrens.push_back(child);
}

void MoveParent::Move(Vec3 movement)
{
    for (const Ref<MoveChild>& child : m_childrens)
        if (child)
            child->OnMove(movement);
}

void MoveParent::OnEnabled()
{
    m_prevLocalPosition = transform->LocalPosition();
}

void MoveParent::OnFrame()
{
    const Vec3 position = transform->LocalPosition();
    const Vec3 movement = position - m_prevLocalPosition;
    if (Dot(movement, movement) < 1e-10f)
        return;
    Move(movement);
    m_prevLocalPosition = position;
}

void MoveChild::OnMove(Vec3 movement)
{
    transform->SetLocalPosition(transform->LocalPosition() + movement * m_selfAmount);
}

void MoveChild::OnCreated()
{
    if (m_parent)
        m_parent->RegistChild(this);
}
