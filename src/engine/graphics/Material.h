#pragma once
#include "engine/graphics/Texture.h"

#include <map>

namespace engine {
// How a surface is drawn: the name of a shader and the values of its properties.
// A loaded material is shared by all that use it. To change it for one renderer alone, call Renderer::Own.
//
// A shader with "Character" in its name draws cel shading with rim light and outline, one with "Unlit" ignores light
// and fog, and any other is lit smoothly. docs/rendering.md lists the properties that they read.
struct Material : Asset {
    std::string shader;

    // The place in the drawing order that the material asks for, lowest first. From 3000 on it is blended.
    int32_t renderQueue = 2000;

    // The numbers, vectors and colours, by property name. A number is kept in `x`.
    std::map<std::string, Vec4, std::less<>> values;

    // The textures, by property name. The main texture is "_MainTex".
    std::map<std::string, Ref<Texture>, std::less<>> textures;

    // Render states that are meant to override the shader's. The engine keeps them, and does not act on them.
    std::map<std::string, std::string, std::less<>> tags;

    // The offset and the tiling of the main texture.
    Vec2 textureOffset;
    Vec2 textureScale{1, 1};

    // A material from Create or Copy lives until it is passed to Destroy. A copy keeps the name and shares the
    // textures.
    static Material* Create(std::string shader);
    Material* Copy() const;

    // Takes over everything but the name.
    void CopyFrom(const Material& other);

    // Whether the material itself has a value or a texture of that name. Global values do not count.
    bool Has(std::string_view property) const;

    // Returns the material's own value, or else the global value, or else zero.
    Vec4 Get(std::string_view property) const;

    // Setting a property that the material lacks adds it.
    void Set(std::string_view property, Vec4 value);
    void Set(std::string_view property, float value);

    // Sets the value that Get returns for materials that have none of their own. Meshes are drawn without it.
    static void SetGlobal(std::string_view property, Vec4 value);

private:
    friend struct Renderer;

    // Set in a copy that Renderer::Own made. The copy is destroyed with this renderer.
    Ref<Renderer> m_owner;
};
} // namespace engine
