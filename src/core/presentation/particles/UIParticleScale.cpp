#include "core/presentation/particles/UIParticleScale.h"

#include "engine/graphics/Renderer.h"
#include "engine/scene/SceneObject.h"

REGISTER(UIParticleScale);

void UIParticleScale::OnCreated()
{
    for (const Ref<ParticleSystem>& each : object->FindAllBelow<ParticleSystem>())
        m_particleList.push_back({each, each->startSize});
}

void UIParticleScale::OnFrame()
{
    if (!m_transTarget)
        return;
    const Transform* parent = m_transTarget->Parent();
    const float scale = parent ? parent->LocalScale().x : 1;
    if (scale == m_fScale)
        return;
    m_fScale = scale;
    for (const auto& [system, startSize] : m_particleList)
        if (system)
            system->startSize = scale * startSize;
}
