#include "core/presentation/materials/Neonsign.h"

#include "core/time/Time.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/SceneObject.h"

REGISTER(Neonsign);

void Neonsign::OnFrame()
{
    const Ref<Renderer> renderer = object->Get<Renderer>();
    if (!renderer || intensity.keys.empty())
        return;
    const float value = std::clamp(intensity.Evaluate(m_elapsedTime), 0.0f, 1.0f) * maxIntensity;
    for (size_t i = 0; i < renderer->materials.size(); ++i)
        if (Material* material = renderer->Own(i))
            material->Set("_Intensity", value);
    m_elapsedTime += Time::deltaTime();
    if (isLoop && m_elapsedTime >= intensity.keys.back().time)
        m_elapsedTime = 0;
}
