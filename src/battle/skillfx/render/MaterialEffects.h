#pragma once
#include "battle/entities/actor/Actor.h"
#include "battle/skillfx/SkillEffectBase.h"

// Dresses the owner in other materials, and gives the old ones back at its end.
class SkillEffectChangeMaterial : public SkillEffectBase, public IMementoExeclude {
public:
    struct EachRendererData {
        // The name of the renderer's object.
        std::string name;

        std::vector<Ref<Material>> materials;
        FIELDS(EachRendererData, name, materials)
    };

    void OnCreated() override;
    void PreLoad() override;
    void Release() override;
    void StartEffect() override;
    void EndEffect() override;

    // The named renderers get the lists of `m_eachRendererData`. Otherwise all get `m_materials`.
    bool eachRenerer = false;

    std::vector<Ref<Material>> m_materials;
    std::vector<EachRendererData> m_eachRendererData;

    // The new materials stay after the end.
    bool m_isKeepMaterial = false;

    FIELDS_OF(SkillEffectChangeMaterial, SkillEffectBase, eachRenerer, m_materials, m_eachRendererData,
              m_isKeepMaterial)

private:
    ActorMaterials::RendererMaterials MaterialsOfNamedRenderers() const;

    // Notes what the renderers wear that this effect dresses.
    void Note(ActorMaterials::RendererMaterials& worn) const;

    void Dress(Actor& owner);
    void Undress();

    ActorMaterials::RendererMaterials m_backupMaterials;

    // What the renderers wore in the last run. These copies are worn again, so that later runs make none.
    ActorMaterials::RendererMaterials m_wornMaterials;

    // The owner wears the new materials.
    bool m_isDressed = false;
};

// Recolours the rim light of one mesh of the owner. The end restores colour and width, and leaves the power at 0.
class SkillEffectChangeRimColor : public SkillEffectBase, public IMementoExeclude {
public:
    void OnCreated() override;
    void Release() override;
    void StartEffect() override;
    void EndEffect() override;

    // The name of the renderer's object.
    std::string m_targetNode;

    Color m_color{0, 0, 0, 0};
    float m_power = 0; // the shader's _RimPower
    float m_width = 0; // the shader's _RimWidth
    FIELDS_OF(SkillEffectChangeRimColor, SkillEffectBase, m_targetNode, m_color, m_power, m_width)

private:
    void RestoreRim();

    Ref<Renderer> m_renderer;

    // These hold an entry for each material while the rim is changed.
    std::vector<Vec4> m_prevColors;
    std::vector<float> m_prevWidths;
};

// Shifts a renderer's main texture. After two or more updates the shift stays beyond the end, and skills rely on that.
class SkillEffectOffsetTexture : public SkillEffectBase, public IMementoExeclude {
public:
    void Release() override;
    void UpdateEffect() override;
    void EndEffect() override;

    Ref<Renderer> m_targetRenderer;
    Vec2 m_offset; // a share of the texture's width and height
    FIELDS_OF(SkillEffectOffsetTexture, SkillEffectBase, m_targetRenderer, m_offset)

private:
    Vec2 m_oldOffset;
};

// Mirrors a renderer's main texture together with a node, so that lettering stays readable.
class SkillEffectInvertTexture : public SkillEffectBase, public IMementoExeclude {
public:
    void Release() override;
    void UpdateEffect() override;

    Ref<Transform> m_invertRoot; // the node
    Ref<Renderer> m_targetRenderer;
    FIELDS_OF(SkillEffectInvertTexture, SkillEffectBase, m_invertRoot, m_targetRenderer)
};
