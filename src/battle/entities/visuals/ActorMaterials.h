#pragma once
#include "battle/Fwd.h"
#include "battle/entities/visuals/RimController.h"

#include <map>

// An actor's renderers with their materials, and the defaults that effects return to.
class ActorMaterials {
public:
    using RendererMaterials = std::vector<std::pair<Ref<Renderer>, std::vector<Ref<Material>>>>;

    explicit ActorMaterials(const Actor& actor) : m_actor(actor) {}

    void SetRenderer(std::span<const Ref<Renderer>> renderers);

    // Takes the renderers from the body as it is now.
    void CollectRenderer();

    // The object on which and below which the body's renderers are.
    const SceneObject& Body() const;

    void AddIgnoreRenderer(Renderer* renderer);
    void SetShadowRenderLayer();
    static void SetShadowMaterial(Renderer* renderer);

    // A pushed material lies over the others on every renderer until it is removed. `name` stands for all materials
    // whose names contain it, and must be a part of `mat`'s own.
    bool ContainsPushMatList(std::string_view name) const;
    void PushMaterial(Material* mat, std::string_view name);
    void RemoveMaterial(std::string_view name);

    // Lays the pushed materials over a renderer that isn't part of the body, such as a hat that is held in the hand.
    void ShowPushedOn(Renderer& renderer) const;

    void ChangeMaterial(std::span<const Ref<Material>> materials);
    void ChangeMaterial(const RendererMaterials& materials);
    RendererMaterials GetRendererMaterials() const;

    // Writes them over `all`, whose memory is used again.
    void GetRendererMaterials(RendererMaterials& all) const;

    // Sets a value of the body's materials. A pushed material keeps its own.
    void SetValue(std::string_view property, Vec4 value) const;

    // The same, also for the materials that an effect has replaced and will put back.
    void ResetValue(std::string_view property, Vec4 value) const;

    void CollectDefaultShaders();
    void SetShaderDefault();

    void SetCollectDefaultTintData();
    void AddCollectDefaultMaterialTintData(Material* material);
    void AddCollectDefaultTintData(const RendererMaterials& materials);
    void SetDefaultTintColor();
    void SetDefaultTintAmount();

    // These write over the rim light of the materials' templates. Without a RimController it is off.
    void SetDefaultRimLightData(const RimController::RimInfos& infos);
    void SetDefaultRimLightData(Color color, float rimWidth, float rimPower);
    void SetDefaultRimLightData();
    const RimController::RimInfo& GetRimInfoByMeshName(std::string_view meshName) const;
    void ChangeDefaultRimLightData();

    // Tells the shaders the main camera's field of view, which none of them reads.
    static void UpdateCameraFOV();

    // Lets go of the body's renderers. What effects have replaced is destroyed.
    void Release();

    // Nothing calls these yet.
    void SaveDefaultOutlineColor();
    bool ChangeShaderDisolve_V2(Material* material);
    void ChangeShaderDisolve_V3(Material* material);

    std::vector<Ref<Renderer>> m_renderers;
    std::vector<Ref<Renderer>> m_shadows;

private:
    struct TintData {
        Color TintColor{1, 1, 1, 1};
        float TintAmount = 0;
    };

    void ReplaceMaterials(Renderer& renderer, std::span<const Ref<Material>> materials);

    const Actor& m_actor;
    std::map<std::string, Color, std::less<>> m_defaultOutlineColors; // by material name
    std::map<std::string, TintData, std::less<>> m_defaultTintDatas;  // by material name
    std::vector<Ref<Renderer>> m_ignoreRenderers;
    std::vector<Ref<Material>> m_pushMatList;
    std::vector<Ref<Material>> m_replacedMaterials;
    std::vector<std::pair<Ref<Material>, std::string>> m_defaultShaders;
    std::vector<RimController::RimInfo> m_defaultRimInfos;

    // The field of view that the shaders were last told.
    static float prevCameraFOV;
};
