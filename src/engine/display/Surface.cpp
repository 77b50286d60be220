#include "engine/display/Surface.h"

#include "engine/display/DrawCache.h"
#include "engine/graphics/GraphicsInternal.h"
#include "engine/graphics/Renderer.h"
#include "engine/math/Palette.h"

namespace engine {
namespace {
Color ColorIn(const Material& material, std::string_view property, Color otherwise = {})
{
    const auto found = material.values.find(property);
    if (found == material.values.end())
        return otherwise;
    return {found->second.x, found->second.y, found->second.z, found->second.w};
}

float NumberIn(const Material& material, std::string_view property, float otherwise)
{
    return ColorIn(material, property, {otherwise}).r;
}

void ReadMainTexture(const Material& material, Surface& surface)
{
    auto main = material.textures.find("_MainTex");
    if (main == material.textures.end())
        main = material.textures.find("_Diffuse");
    if (main == material.textures.end())
        return;
    if (!main->second) {
        if (main->second.WasSet())
            TellUndrawable(material, "its texture has been destroyed");
        return;
    }
    const internal::Pixels& pixels = internal::PixelsOf(*main->second);
    if (pixels.isStandIn)
        surface.color = palette::Tinted(surface.color, pixels.color);
    else
        surface.texture = main->second;
    surface.uv = {material.textureOffset.x, material.textureOffset.y, material.textureScale.x, material.textureScale.y};
}
} // namespace

Surface Surface::Of(const Material& material)
{
    constexpr float AlwaysPasses = 8;
    const auto shaderIs = [&](std::string_view word) { return material.shader.find(word) != std::string::npos; };
    Surface surface;
    surface.shading = shaderIs("Unlit") ? Shading::Unlit : shaderIs("Character") ? Shading::Cel : Shading::Smooth;
    surface.queue = material.renderQueue;
    surface.testsDepth = NumberIn(material, "_Ztest", NumberIn(material, "_ZTestType", 0)) != AlwaysPasses;

    const float intensity = NumberIn(material, "_Intensity", 1);
    surface.color = palette::Tinted(ColorIn(material, "_Color", ColorIn(material, "_MainColor")),
                                    {intensity, intensity, intensity, 1});
    ReadMainTexture(material, surface);
    const Color tint = ColorIn(material, "_TintColor");
    if (material.Has("_TintAmount"))
        surface.tint = {tint.r, tint.g, tint.b, std::clamp(NumberIn(material, "_TintAmount", 0), 0.0f, 1.0f)};
    else
        surface.color = palette::Tinted(surface.color, tint);
    for (const std::string_view opacity : {"_Opacity", "_Alpha", "_BurnAmount"})
        surface.color.a *= std::clamp(NumberIn(material, opacity, 1), 0.0f, 1.0f);

    if (surface.shading != Shading::Cel)
        return surface;
    const Color rim = ColorIn(material, "_RimColor");
    surface.rim = Vec3{rim.r, rim.g, rim.b} * (NumberIn(material, "_RimPower", 0) * NumberIn(material, "_RimWidth", 1));
    surface.outline = ColorIn(material, "_OutlineColor", surface.outline);
    return surface;
}

static Surface WithOverlays(Surface surface, const Renderer& renderer)
{
    for (const Ref<Material>& material : renderer.materials) {
        if (!material || material->shader != "Overlay")
            continue;
        const Color rim = ColorIn(*material, "_RimColor");
        surface.rim = surface.rim + Vec3{rim.r, rim.g, rim.b} * NumberIn(*material, "_RimPower", 1);
        surface.outline = ColorIn(*material, "_OutlineColor", surface.outline);
    }
    return surface;
}

Surface Surface::Of(const Renderer& renderer)
{
    for (const Ref<Material>& material : renderer.materials)
        if (material)
            return WithOverlays(Of(*material), renderer);
    TellUndrawable(renderer, "it has no material");
    return {.color = {0.8f, 0.8f, 0.8f, 1}};
}
} // namespace engine
