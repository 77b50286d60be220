#include "engine/Material.h"
#include "engine/Application.h"
#include "engine/Internal.h"

#include <set>

#include <nlohmann/json.hpp>

namespace engine {
// Those that a material file names. What was read stays loaded through a restart of the game, so only tests forget them.
static std::set<std::string, std::less<>> s_shaders;
static std::map<std::string, Vec4, std::less<>> s_globals;
static const bool reset = Application::OnReset([] { s_shaders.clear(), s_globals.clear(); }, true);

Material* Material::Create(std::string shader)
{
    auto* material = new Material;
    material->shader = std::move(shader);
    return material;
}
Material* Material::Copy() const
{
    auto* copy = new Material;
    copy->name = name;
    copy->CopyFrom(*this);
    return copy;
}
void Material::CopyFrom(const Material& other)
{
    shader = other.shader;
    renderQueue = other.renderQueue;
    values = other.values;
    textures = other.textures;
    tags = other.tags;
    textureOffset = other.textureOffset;
    textureScale = other.textureScale;
}
bool Material::Has(std::string_view property) const { return values.contains(property) || textures.contains(property); }

// As the shader sees it: the global value stands behind the material's own.
Vec4 Material::Get(std::string_view property) const
{
    if (const auto own = values.find(property); own != values.end()) return own->second;
    const auto global = s_globals.find(property);
    return global != s_globals.end() ? global->second : Vec4{};
}
void Material::Set(std::string_view property, Vec4 value) { values.insert_or_assign(std::string(property), value); }
void Material::Set(std::string_view property, float value) { Set(property, Vec4{value, 0, 0, 0}); }
void Material::SetGlobal(std::string_view property, Vec4 value) { s_globals.insert_or_assign(std::string(property), value); }
bool Material::HasShader(std::string_view shader) { return s_shaders.contains(shader); }

// A value is a number or up to four of them.
static Vec4 ReadValue(const Json& json)
{
    Vec4 value;
    if (json.is_array() || json.is_object()) ReadJson(value, json);
    else ReadJson(value.x, json);
    return value;
}
static Asset* ReadMaterial(const Json& json, const std::string& path)
{
    auto* material = new Material;
    for (const auto& [key, value] : json.items()) {
        if (key == "shader") ReadJson(material->shader, value);
        else if (key == "renderQueue") ReadJson(material->renderQueue, value);
        else if (key == "textureOffset") ReadJson(material->textureOffset, value);
        else if (key == "textureScale") ReadJson(material->textureScale, value);
        else if (key == "values") for (const auto& [name, each] : value.items()) material->Set(name, ReadValue(each));
        else if (key == "textures") for (const auto& [name, each] : value.items()) ReadJson(material->textures[name], each);
        else if (key == "tags") for (const auto& [name, each] : value.items()) ReadJson(material->tags[name], each);
        else Log::Warning("{}: a material has no \"{}\".", path, key);
    }
    s_shaders.insert(material->shader);
    return material;
}
static const bool reads = internal::ReadsJson("shader", ReadMaterial);
}
