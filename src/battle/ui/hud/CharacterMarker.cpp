#include "battle/ui/hud/CharacterMarker.h"

#include "battle/entities/actor/Actor.h"
#include "core/math/ToolsSpace.h"
#include "core/scene/EngineExts.h"

REGISTER(CharacterMarker);

void CharacterMarker::SetActor(const Actor* actor)
{
    m_owner = actor;
}

void CharacterMarker::OnFrame()
{
    if (!m_owner)
        return;
    if (m_owner->currentHp() <= Fixed64::Zero)
        return object->SetActive(false);
    transform->SetPosition(EngineExts::SetY(m_owner->position(), 0));
    if (m_navigator)
        UpdateNavigator();
}

void CharacterMarker::UpdateNavigator()
{
    m_navigator->SetActive(m_owner->HasTarget() || m_owner->HasLookAlwaysTarget());
    m_target = m_owner->HasTarget() ? m_owner->Target() : dynamic_cast<const Actor*>(m_owner->LookAlwaysTarget());
    if (!m_target)
        return;
    const float yaw = Ombrine::Tools::GetAngle({0, 0, 1}, m_owner->position() - m_target->position());
    const Vec3 angles = transform->Rotation().Euler();
    transform->SetRotation(Quat::Euler(angles.x, yaw, angles.z));
}
