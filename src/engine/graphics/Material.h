#pragma once
#include "engine/graphics/Texture.h"

#include <map>

namespace engine {
struct Material : Asset {
    std::string shader;
    int32_t renderQueue = 2000;
    std::map<std::string, Vec4, std::less<>> values;           // numbers, vectors, colours
    std::map<std::string, Ref<Texture>, std::less<>> textures; // "_MainTex" is the main one
    std::map<std::string, std::string, std::less<>> tags;      // render states in place of the shader's
    Vec2 textureOffset, textureScale{1, 1};
    static Material* Create(std::string shader);
    Material* Copy() const; // keeps the name
    void CopyFrom(const Material& other);
    bool Has(std::string_view property) const; // in values or textures
    Vec4 Get(std::string_view property) const;
    void Set(std::string_view property, Vec4 value);
    void Set(std::string_view property, float value);
    static void SetGlobal(std::string_view property, Vec4 value);
    static bool HasShader(std::string_view shader);

private:
    friend struct Renderer;
    Ref<Renderer> m_owner; // whose own copy it is: it goes with that one
};
} // namespace engine
