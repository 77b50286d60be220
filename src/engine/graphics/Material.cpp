#include "engine/graphics/Material.h"

#include "engine/assets/AssetReaders.h"
#include "engine/base/FieldsJson.h"
#include "engine/base/Reset.h"
#include "engine/system/Application.h"

#include <nlohmann/json.hpp>

namespace engine {
static std::map<std::string, Vec4, std::less<>> s_globals;
static const bool s_resetsMaterial = OnReset([] { s_globals.clear(); }, true);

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

bool Material::Has(std::string_view property) const
{
    return values.contains(property) || textures.contains(property);
}

Vec4 Material::Get(std::string_view property) const
{
    if (const auto own = values.find(property); own != values.end())
        return own->second;
    const auto global = s_globals.find(property);
    return global != s_globals.end() ? global->second : Vec4{};
}

void Material::Set(std::string_view property, Vec4 value)
{
    values.insert_or_assign(std::string(property), value);
}

void Material::Set(std::string_view property, float value)
{
    Set(property, Vec4{value, 0, 0, 0});
}

void Material::SetGlobal(std::string_view property, Vec4 value)
{
    s_globals.insert_or_assign(std::string(property), value);
}

struct MaterialFile {
    template <class T>
    using Properties = std::vector<internal::Named<T>>;
    std::string shader;
    int32_t renderQueue = 2000;
    Properties<Vec4> values;
    Properties<Ref<Texture>> textures;
    Properties<std::string> tags;
    Vec2 textureOffset, textureScale{1, 1};
    FIELDS(MaterialFile, shader, renderQueue, values, textures, tags, textureOffset, textureScale)
};

static Asset* ReadMaterial(internal::JsonReader& reader, const Json& json)
{
    MaterialFile file;
    reader.Read(file, json);
    Material* material = Material::Create(file.shader);
    material->renderQueue = file.renderQueue;
    for (const auto& [name, value] : file.values)
        material->values[name] = value;
    for (const auto& [name, texture] : file.textures)
        material->textures[name] = texture;
    for (const auto& [name, value] : file.tags)
        material->tags[name] = value;
    material->textureOffset = file.textureOffset;
    material->textureScale = file.textureScale;
    return material;
}

static const bool s_readsMaterial = internal::ReadsJson("shader", ReadMaterial);
} // namespace engine
