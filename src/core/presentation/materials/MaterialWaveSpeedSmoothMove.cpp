#include "core/presentation/materials/MaterialWaveSpeedSmoothMove.h"

#include "engine/graphics/Renderer.h"
#include "engine/scene/SceneObject.h"

REGISTER(MaterialWaveSpeedSmoothMove);

void MaterialWaveSpeedSmoothMove::OnStarted()
{
    const Ref<Renderer> renderer = object->Get<Renderer>();
    if (renderer)
        m_material = renderer->Own();
    if (m_material)
        m_material->Set("_Wave_Speed", m_waveSpeed);
}

void MaterialWaveSpeedSmoothMove::OnFrame()
{
    if (!m_material)
        return;
    m_targetPosition = Lerp(m_targetPosition, transform->Position() + m_localOffset, m_smoothSpeed);
    m_material->Set("_target_position", Vec4{m_targetPosition.x, m_targetPosition.y, m_targetPosition.z, 2});
}
