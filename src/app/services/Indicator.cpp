#include "app/services/Indicator.h"

#include "core/scene/EngineExts.h"
#include "engine/graphics/Renderer.h"

REGISTER(Indicator);

void Indicator::SetGroundHeight(Vec3 offset, Transform& placed)
{
    // The gap keeps the ground from showing through the marker.
    constexpr float Gap = 0.02f;
    placed.SetPosition(EngineExts::SetY(placed.Position(), offset.y + Gap));
}

void Indicator::OnEnabled()
{
    for (const Ref<Renderer>& renderer : object->FindAllBelow<Renderer>()) {
        if (renderer->kind != Renderer::Kind::Mesh)
            continue;
        const Vec3 scale = renderer->transform->LocalScale();
        if (Material* material = renderer->Own())
            material->Set("MyLocalScale", Vec4{scale.x, scale.y, scale.z, 0});
        return;
    }
}
