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

void SkillEffectChangeMaterial::OnCreated()
{
    SkillEffectBase::OnCreated();
    IsPreLoad = true;
}

void SkillEffectChangeMaterial::PreLoad()
{
    StartEffect();
    Undress();
}

void SkillEffectChangeMaterial::Release()
{
    SkillEffectBase::Release();
    m_materials.clear();
    m_eachRendererData.clear();
    m_backupMaterials.clear();
    m_wornMaterials.clear();
    m_isDressed = false;
}

void SkillEffectChangeMaterial::StartEffect()
{
    Actor* owner = Owner();
    if (!owner)
        return;

    // A rollback can start the effect again before it has ended, when the owner already wears its materials.
    if (!std::exchange(m_isDressed, true))
        Note(m_backupMaterials);
    Dress(*owner);
    ApplyDefaultTintAndRim(*owner);
}

void SkillEffectChangeMaterial::Dress(Actor& owner)
{
    // The owner may have another body since then.
    if (std::ranges::equal(std::views::keys(m_wornMaterials), std::views::keys(m_backupMaterials)))
        return owner.materials.ChangeMaterial(m_wornMaterials);
    if (eachRenerer) {
        const ActorMaterials::RendererMaterials materials = MaterialsOfNamedRenderers();
        owner.materials.ChangeMaterial(materials);
        owner.materials.AddCollectDefaultTintData(materials);
    } else if (!m_materials.empty()) {
        owner.materials.ChangeMaterial(m_materials);
    }
    Note(m_wornMaterials);
}

void SkillEffectChangeMaterial::Note(ActorMaterials::RendererMaterials& worn) const
{
    Owner()->materials.GetRendererMaterials(worn);
    if (!eachRenerer)
        return;

    // Another effect may dress the others meanwhile.
    for (Ref<Renderer>& renderer : std::views::keys(worn))
        if (!std::ranges::count(m_eachRendererData, renderer->object->name, &EachRendererData::name))
            renderer = nullptr;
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
    if (m_isKeepMaterial)
        m_isDressed = false;
    else
        Undress();
}

void SkillEffectChangeMaterial::Undress()
{
    Actor* owner = Owner();
    if (!std::exchange(m_isDressed, false) || !owner)
        return;
    owner->materials.ChangeMaterial(m_backupMaterials);
    ApplyDefaultTintAndRim(*owner);
    owner->materials.CollectDefaultShaders();
}

// An overlay, such as the glow of max mode, is shared by all who wear it. It is no renderer's own, and so null here.
static void SetRimOf(Material* material, Vec4 color, float width, float power)
{
    if (!material)
        return;
    material->Set("_RimColor", color);
    material->Set("_RimWidth", width);
    material->Set("_RimPower", power);
}

void SkillEffectChangeRimColor::OnCreated()
{
    SkillEffectBase::OnCreated();

    // A body has one material, and two more may be pushed onto it.
    constexpr size_t MostMaterials = 3;
    m_prevColors.reserve(MostMaterials);
    m_prevWidths.reserve(MostMaterials);
}

void SkillEffectChangeRimColor::Release()
{
    SkillEffectBase::Release();
    m_renderer = nullptr;
}

void SkillEffectChangeRimColor::StartEffect()
{
    if ((!m_renderer || IsNodeLost(m_renderer->transform)) && Owner())
        if (const Transform* node = Owner()->transform->FindBelow(m_targetNode))
            m_renderer = node->object->Get<Renderer>();
    if (!m_renderer)
        return;

    // A rollback can start the effect again before it has ended. Its own values are none to return to.
    RestoreRim();
    for (size_t index = 0; index < m_renderer->materials.size(); ++index) {
        Material* material = m_renderer->Own(index);
        m_prevColors.push_back(material ? material->Get("_RimColor") : Vec4{});
        m_prevWidths.push_back(material ? material->Get("_RimWidth").x : 0);
        SetRimOf(material, {m_color.r, m_color.g, m_color.b, m_color.a}, m_width, m_power);
    }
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
        SetRimOf(m_renderer->Own(index), m_prevColors[index], m_prevWidths[index], 0);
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
