#include "battle/skillfx/render/MaterialEffects.h"

#include "engine/graphics/Renderer.h"

#include <algorithm>
#include <ranges>

REGISTER(SkillEffectChangeMaterial);
REGISTER(SkillEffectChangeRimColor);
REGISTER(SkillEffectOffsetTexture);
REGISTER(SkillEffectInvertTexture);

static void ApplyDefaultTintAndRim(Actor& actor)
{
    actor.materials.SetDefaultTintColor();
    actor.materials.SetDefaultTintAmount();
    actor.materials.ChangeDefaultRimLightData();
}

void SkillEffectChangeMaterial::Release()
{
    SkillEffectBase::Release();
    m_materials.clear();
    m_eachRendererData.clear();
    m_backupMaterials.clear();
}

void SkillEffectChangeMaterial::StartEffect()
{
    Actor* owner = Owner();
    if (!owner)
        return;

    // A rollback can start the effect again before it has ended, when the owner already wears its materials.
    if (m_backupMaterials.empty())
        m_backupMaterials = owner->materials.GetRendererMaterials();
    if (eachRenerer) {
        const ActorMaterials::RendererMaterials materials = MaterialsOfNamedRenderers();
        owner->materials.ChangeMaterial(materials);
        owner->materials.AddCollectDefaultTintData(materials);
    } else if (!m_materials.empty()) {
        owner->materials.ChangeMaterial(m_materials);
    }
    ApplyDefaultTintAndRim(*owner);
}

// Of two entries with the same name the later one counts.
ActorMaterials::RendererMaterials SkillEffectChangeMaterial::MaterialsOfNamedRenderers() const
{
    ActorMaterials::RendererMaterials materials;
    const auto lastFirst = std::views::reverse(m_eachRendererData);
    for (const Ref<Renderer>& renderer : std::views::keys(m_backupMaterials)) {
        if (!renderer)
            continue;
        const auto entry = std::ranges::find(lastFirst, renderer->object->name, &EachRendererData::name);
        if (entry != lastFirst.end())
            materials.emplace_back(renderer, entry->materials);
    }
    return materials;
}

void SkillEffectChangeMaterial::EndEffect()
{
    SkillEffectBase::EndEffect();
    Actor* owner = Owner();
    if (owner && !m_isKeepMaterial && !m_backupMaterials.empty()) {
        owner->materials.ChangeMaterial(m_backupMaterials);
        ApplyDefaultTintAndRim(*owner);
        owner->materials.CollectDefaultShaders();
    }
    m_backupMaterials.clear();
}

static void SetRimOf(Material* material, Vec4 color, float width, float power)
{
    if (!material)
        return;
    material->Set("_RimColor", color);
    material->Set("_RimWidth", width);
    material->Set("_RimPower", power);
}

void SkillEffectChangeRimColor::Release()
{
    SkillEffectBase::Release();
    m_renderer = nullptr;
}

void SkillEffectChangeRimColor::StartEffect()
{
    if (!m_renderer && Owner())
        if (const Transform* node = Owner()->transform->FindBelow(m_targetNode))
            m_renderer = node->object->Get<Renderer>();
    if (!m_renderer)
        return;

    // A rollback can start the effect again before it has ended. Its own values are none to return to.
    RestoreRim();
    for (const Material* material : m_renderer->materials) {
        m_prevColors.push_back(material ? material->Get("_RimColor") : Vec4{});
        m_prevWidths.push_back(material ? material->Get("_RimWidth").x : 0);
    }
    for (Material* material : m_renderer->materials)
        SetRimOf(material, {m_color.r, m_color.g, m_color.b, m_color.a}, m_width, m_power);
}

void SkillEffectChangeRimColor::EndEffect()
{
    SkillEffectBase::EndEffect();
    RestoreRim();
}

void SkillEffectChangeRimColor::RestoreRim()
{
    const size_t count = m_renderer ? std::min(m_renderer->materials.size(), m_prevColors.size()) : 0;
    for (size_t index = 0; index < count; ++index)
        SetRimOf(m_renderer->materials[index], m_prevColors[index], m_prevWidths[index], 0);
    m_prevColors.clear();
    m_prevWidths.clear();
}

static Material* OwnMainMaterial(Renderer* renderer)
{
    return renderer ? renderer->Own() : nullptr;
}

void SkillEffectOffsetTexture::Release()
{
    SkillEffectBase::Release();
    m_targetRenderer = nullptr;
}

void SkillEffectOffsetTexture::UpdateEffect()
{
    if (Material* material = OwnMainMaterial(m_targetRenderer))
        m_oldOffset = std::exchange(material->textureOffset, m_offset);
}

void SkillEffectOffsetTexture::EndEffect()
{
    SkillEffectBase::EndEffect();
    if (Material* material = OwnMainMaterial(m_targetRenderer))
        material->textureOffset = m_oldOffset;
}

void SkillEffectInvertTexture::Release()
{
    SkillEffectBase::Release();
    m_invertRoot = nullptr;
    m_targetRenderer = nullptr;
}

void SkillEffectInvertTexture::UpdateEffect()
{
    if (!m_invertRoot)
        return;
    if (Material* material = OwnMainMaterial(m_targetRenderer))
        material->textureScale.x = m_invertRoot->LocalScale().x;
}
