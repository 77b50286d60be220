#include "core/presentation/materials/ShaderUVLock.h"

#include "engine/graphics/Renderer.h"
#include "engine/scene/SceneObject.h"

REGISTER(ShaderUVLock);

void ShaderUVLock::OnCreated()
{
    for (const Ref<Renderer>& renderer : object->FindAllBelow<Renderer>())
        for (size_t i = 0; i < renderer->materials.size(); ++i)
            m_materials.push_back(renderer->Own(i));
}

void ShaderUVLock::OnLateFrame()
{
    for (const Ref<Material>& material : m_materials) {
        if (!material)
            continue;
        material->textureScale = m_scale;
        material->textureOffset = m_offset;
    }
}
