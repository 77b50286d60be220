#include "battle/entities/visuals/ActorMaterials.h"

#include "battle/combat/managers/InGameManager.h"
#include "battle/entities/actor/Actor.h"
#include "battle/entities/actor/ModelPreset.h"
#include "core/ids/scenes.h"
#include "core/math/FloatCompare.h"
#include "core/text/StringDefine.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"

float ActorMaterials::prevCameraFOV = 0;

namespace {
constexpr std::string_view FighterShader = StringDefine::CharacterShaderV3;

Vec4 ValueOfColor(Color color)
{
    return {color.r, color.g, color.b, color.a};
}

Color ColorOfValue(Vec4 value)
{
    return {value.x, value.y, value.z, value.w};
}

// Pushing so many materials during a fight takes no memory.
constexpr size_t RoomForPushed = 2;

bool NameContains(const Material* material, std::string_view part)
{
    return material && material->name.find(part) != std::string::npos;
}

// Each material is the renderer's own, so `visit` may change it.
template <class Visit>
void ForEachOwnMaterial(Renderer* renderer, Visit visit)
{
    for (size_t index = 0; renderer && index < renderer->materials.size(); ++index)
        if (Material* material = renderer->Own(index))
            visit(*material);
}

template <class Visit>
void ForEachOwnMaterial(const std::vector<Ref<Renderer>>& renderers, Visit visit)
{
    for (Renderer* renderer : renderers)
        ForEachOwnMaterial(renderer, visit);
}

// Returns false, and changes nothing, when the battle's shader list lacks the name.
bool TakeListedShader(Material& material, std::string_view name)
{
    const Material* listed = InGameManager::View()->FindMaterial(name);
    if (!listed)
        return false;
    material.shader = listed->shader;
    return true;
}
} // namespace

void ActorMaterials::SetRenderer(std::span<const Ref<Renderer>> renderers)
{
    constexpr auto UnmanagedLayer = static_cast<int32_t>(GameDefine_Layer::Effect);
    m_shadows.clear();
    m_renderers.clear();

    m_pushMatList.reserve(RoomForPushed);
    for (const Ref<Renderer>& renderer : renderers) {
        if (!renderer || renderer->object->Get<ParticleSystem>())
            continue;
        renderer->Own();
        renderer->materials.reserve(renderer->materials.size() + RoomForPushed);
        if (ModelPreset::IsShadow(*renderer))
            m_shadows.push_back(renderer);
        else if (renderer->object->layer != UnmanagedLayer && !std::ranges::count(m_ignoreRenderers, renderer))
            m_renderers.push_back(renderer);
    }
}

const SceneObject& ActorMaterials::Body() const
{
    return m_actor.m_meshRoot ? *m_actor.m_meshRoot->object : *m_actor.object;
}

void ActorMaterials::CollectRenderer()
{
    SetRenderer(Body().FindAllBelow<Renderer>(Which::All));
    SetShadowRenderLayer();
}

void ActorMaterials::AddIgnoreRenderer(Renderer* renderer)
{
    if (!std::ranges::count(m_ignoreRenderers, renderer, &Ref<Renderer>::Get))
        m_ignoreRenderers.push_back(renderer);
}

void ActorMaterials::SetShadowRenderLayer()
{
    for (Renderer* shadow : m_shadows) {
        if (!shadow)
            continue;
        shadow->receivesShadows = false;
        shadow->castsShadows = true;
        shadow->object->layer = static_cast<int32_t>(GameDefine_Layer::Shadow);
        SetShadowMaterial(shadow);
    }
}

void ActorMaterials::SetShadowMaterial(Renderer* renderer)
{
    Material* shadow = renderer ? InGameManager::View()->FindMaterial(StringDefine::CharacterMeshShadow) : nullptr;
    if (!shadow)
        return;
    if (renderer->materials.empty() || !renderer->materials[0])
        renderer->materials = {shadow};
    renderer->materials.resize(1);
    renderer->Own()->CopyFrom(*shadow);
}

bool ActorMaterials::ContainsPushMatList(std::string_view name) const
{
    return std::ranges::any_of(m_pushMatList, [name](const Material* pushed) { return NameContains(pushed, name); });
}

void ActorMaterials::PushMaterial(Material* mat, std::string_view name)
{
    if (!mat)
        return;
    if (!ContainsPushMatList(name))
        m_pushMatList.push_back(mat);
    for (Renderer* renderer : m_renderers) {
        if (!renderer)
            continue;
        renderer->materials.push_back(mat);
        if (Material* own = renderer->Own(renderer->materials.size() - 1))
            own->name = name;
    }
}

void ActorMaterials::RemoveMaterial(std::string_view name)
{
    const auto isNamed = [name](const Material* material) { return NameContains(material, name); };
    if (const auto pushed = std::ranges::find_if(m_pushMatList, isNamed); pushed != m_pushMatList.end())
        m_pushMatList.erase(pushed);
    for (Renderer* renderer : m_renderers) {
        for (size_t slot = renderer ? renderer->materials.size() : 0; slot-- > 0;) {
            if (!isNamed(renderer->materials[slot]))
                continue;
            Destroy(renderer->Own(slot));
            renderer->materials.erase(renderer->materials.begin() + slot);
        }
    }
}

void ActorMaterials::ShowPushedOn(Renderer& renderer) const
{
    renderer.materials.reserve(renderer.materials.size() + RoomForPushed);
    renderer.materials.insert(renderer.materials.end(), m_pushMatList.begin(), m_pushMatList.end());
}

// An effect may hold the replaced materials to swap them back later, so they live until the body is released.
void ActorMaterials::ReplaceMaterials(Renderer& renderer, std::span<const Ref<Material>> materials)
{
    ForEachOwnMaterial(&renderer, [this](Material& replaced) {
        if (!std::ranges::count(m_replacedMaterials, &replaced, &Ref<Material>::Get))
            m_replacedMaterials.push_back(&replaced);
    });
    renderer.materials.assign(materials.begin(), materials.end());
    renderer.materials.insert(renderer.materials.end(), m_pushMatList.begin(), m_pushMatList.end());
    ForEachOwnMaterial(&renderer, [this](Material& inUse) {
        std::erase_if(m_replacedMaterials, [&](const Material* replaced) { return replaced == &inUse; });
    });
}

void ActorMaterials::ChangeMaterial(std::span<const Ref<Material>> materials)
{
    for (Renderer* renderer : m_renderers)
        if (renderer)
            ReplaceMaterials(*renderer, materials);
}

void ActorMaterials::ChangeMaterial(const RendererMaterials& materials)
{
    for (const auto& [renderer, list] : materials)
        if (renderer && std::ranges::count(m_renderers, renderer))
            ReplaceMaterials(*renderer, list);
}

ActorMaterials::RendererMaterials ActorMaterials::GetRendererMaterials() const
{
    RendererMaterials all;
    GetRendererMaterials(all);
    return all;
}

void ActorMaterials::GetRendererMaterials(RendererMaterials& all) const
{
    all.resize(m_renderers.size() - std::ranges::count(m_renderers, nullptr, &Ref<Renderer>::Get));
    auto entry = all.begin();
    for (const Ref<Renderer>& renderer : m_renderers) {
        if (!renderer)
            continue;
        auto& [wearer, own] = *entry++;
        wearer = renderer;
        own.clear();
        ForEachOwnMaterial(renderer, [&](Material& material) {
            if (!ContainsPushMatList(material.name))
                own.push_back(&material);
        });
    }
}

void ActorMaterials::SetValue(std::string_view property, Vec4 value) const
{
    ForEachOwnMaterial(m_renderers, [&](Material& material) {
        if (!ContainsPushMatList(material.name))
            material.Set(property, value);
    });
}

void ActorMaterials::ResetValue(std::string_view property, Vec4 value) const
{
    SetValue(property, value);
    for (Material* replaced : m_replacedMaterials)
        if (replaced && replaced->Has(property))
            replaced->Set(property, value);
}

void ActorMaterials::CollectDefaultShaders()
{
    m_defaultShaders.clear();
    ForEachOwnMaterial(m_renderers, [this](Material& material) {
        if (material.shader != FighterShader)
            m_defaultShaders.emplace_back(&material, material.shader);
    });
}

void ActorMaterials::SetShaderDefault()
{
    ForEachOwnMaterial(m_renderers, [this](Material& material) {
        const auto recorded =
            std::ranges::find(m_defaultShaders, &material, [](const auto& entry) { return entry.first.Get(); });
        TakeListedShader(material, recorded == m_defaultShaders.end() ? FighterShader : recorded->second);
        if (material.Has("_Opacity"))
            material.Set("_Opacity", 1);
        if (material.Has("_BurnAmount"))
            material.Set("_BurnAmount", 1.25f);
    });
}

void ActorMaterials::SetCollectDefaultTintData()
{
    ForEachOwnMaterial(m_renderers, [this](Material& material) { AddCollectDefaultMaterialTintData(&material); });
}

void ActorMaterials::AddCollectDefaultMaterialTintData(Material* material)
{
    if (!material)
        return;
    TintData tint;
    if (material->Has(StringDefine::Shader_TintColor))
        tint.TintColor = ColorOfValue(material->Get(StringDefine::Shader_TintColor));
    if (material->Has(StringDefine::Shader_TintAmount))
        tint.TintAmount = material->Get(StringDefine::Shader_TintAmount).x;
    m_defaultTintDatas.try_emplace(material->name, tint);
}

void ActorMaterials::AddCollectDefaultTintData(const RendererMaterials& materials)
{
    for (const auto& [renderer, list] : materials)
        for (Material* material : list)
            AddCollectDefaultMaterialTintData(material);
}

void ActorMaterials::SetDefaultTintColor()
{
    ForEachOwnMaterial(m_renderers, [this](Material& material) {
        if (const auto tint = m_defaultTintDatas.find(material.name); tint != m_defaultTintDatas.end())
            material.Set(StringDefine::Shader_TintColor, ValueOfColor(tint->second.TintColor));
    });
}

void ActorMaterials::SetDefaultTintAmount()
{
    ForEachOwnMaterial(m_renderers, [this](Material& material) {
        if (const auto tint = m_defaultTintDatas.find(material.name); tint != m_defaultTintDatas.end())
            material.Set(StringDefine::Shader_TintAmount, tint->second.TintAmount);
    });
}

void ActorMaterials::SetDefaultRimLightData(const RimController::RimInfos& infos)
{
    m_defaultRimInfos = {infos.defaultRim};
    m_defaultRimInfos.insert(m_defaultRimInfos.end(), infos.rimInfos.begin(), infos.rimInfos.end());
    ChangeDefaultRimLightData();
}

void ActorMaterials::SetDefaultRimLightData(Color color, float rimWidth, float rimPower)
{
    SetDefaultRimLightData({.defaultRim = {.color = color, .power = rimPower, .width = rimWidth}});
}

void ActorMaterials::SetDefaultRimLightData()
{
    if (const RimController* rim = m_actor.object->Get<RimController>())
        SetDefaultRimLightData(rim->m_rimInfo);
    else
        SetDefaultRimLightData({253 / 255.0f, 87 / 255.0f, 0, 1}, 1, 0);
}

const RimController::RimInfo& ActorMaterials::GetRimInfoByMeshName(std::string_view meshName) const
{
    static const RimController::RimInfo none{.color = {0, 0, 0, 0}};
    for (std::string_view name : {meshName, std::string_view()}) {
        const auto found = std::ranges::find(m_defaultRimInfos, name, &RimController::RimInfo::meshName);
        if (found != m_defaultRimInfos.end())
            return *found;
    }
    return none;
}

void ActorMaterials::ChangeDefaultRimLightData()
{
    for (Renderer* renderer : m_renderers) {
        ForEachOwnMaterial(renderer, [&](Material& material) {
            const RimController::RimInfo& rim = GetRimInfoByMeshName(renderer->object->name);
            material.Set("_RimColor", ValueOfColor(rim.color));
            material.Set("_RimWidth", rim.width);
            material.Set("_RimPower", rim.power);
        });
    }
}

void ActorMaterials::UpdateCameraFOV()
{
    const Camera* camera = Camera::Main();
    if (!camera || FloatCompare::Equal(camera->fieldOfView, prevCameraFOV))
        return;
    prevCameraFOV = camera->fieldOfView;
    Material::SetGlobal("_CameraFOV", {prevCameraFOV, 0, 0, 0});
}

void ActorMaterials::Release()
{
    for (Material* material : std::exchange(m_replacedMaterials, {}))
        Destroy(material);
    m_renderers.clear();
    m_shadows.clear();
    m_defaultShaders.clear();
}

// --- Nothing calls these yet ---

bool ActorMaterials::ChangeShaderDisolve_V2(Material* material)
{
    if (material && material->shader == StringDefine::CharacterShader)
        return TakeListedShader(*material, StringDefine::CharacterShaderDissolve);
    if (material && material->shader == StringDefine::MetalCharacterShader)
        return TakeListedShader(*material, StringDefine::MetalCharacterDissolve);
    return false;
}

void ActorMaterials::ChangeShaderDisolve_V3(Material* material)
{
    if (material && material->shader == FighterShader)
        TakeListedShader(*material, StringDefine::CharacterShaderV3Dissolve);
}

void ActorMaterials::SaveDefaultOutlineColor()
{
    m_defaultOutlineColors.clear();
    ForEachOwnMaterial(m_renderers, [this](Material& material) {
        if (material.Has("_OutlineColor"))
            m_defaultOutlineColors.try_emplace(material.name, ColorOfValue(material.Get("_OutlineColor")));
    });
}
