#pragma once
#include "battle/Fwd.h"
#include "engine/animation/AnimationClip.h"
#include "engine/graphics/Material.h"
#include "engine/scene/SceneObject.h"

#include <ranges>

// The looks that a fighter can wear. A model of the lobby, whose name contains "_lobby", keeps its look.
class ModelPreset : public Component {
public:
    // One material slot of the renderers with this name.
    struct MaterialInfo {
        std::string m_rendererName;
        Ref<Material> m_mat;
        FIELDS(MaterialInfo, m_rendererName, m_mat)
    };

    struct Preset {
        Ref<SceneObject> m_mesh;
        std::vector<MaterialInfo> m_matList;
        int32_t m_nodeEffectListIndex = -1; // the place in the ActorNodeEffect's list, or -1
        Ref<SceneObject> m_textureVariationInfo;
        Ref<SceneObject> m_inverseTextureVariationInfo;
        FIELDS(Preset, m_mesh, m_matList, m_nodeEffectListIndex, m_textureVariationInfo, m_inverseTextureVariationInfo)
    };

    // Is null when no actor lies above the component.
    Actor* Owner() const;

    // Returns null for an index outside the list.
    const Preset* GetPreset(int32_t index) const;

    // An index outside the list, like a preset without a mesh, applies the first preset that has a mesh.
    void ApplyPreset(int32_t index);
    void ApplyPreset(const Preset* preset);

    void FindNearestModePreset();

    // Each renderer gets materials of its own. A slot stays empty when the battle's shader list lacks its shader.
    static void SetMaterial(Transform* meshRoot, std::span<const MaterialInfo> matList);
    static void SetMaterial(Actor* target, std::span<const MaterialInfo> matList);

    // Gives the renderers below `meshRoot` the materials of the current preset. From the second time on, this allocates
    // nothing.
    void SetMaterial(Transform* meshRoot);

    // Allocates nothing. The list must outlive the result.
    static auto GetMaterialInfo(std::span<const MaterialInfo> matList, std::string_view rendererName)
    {
        return std::views::filter(
            matList, [rendererName](const MaterialInfo& info) { return info.m_rendererName == rendererName; });
    }

    static bool IsShadow(const Renderer& renderer);

    void OnDestroyed() override { m_presets.clear(); }

    // The index that puts on again what is worn. After an index outside the list this is -1, and
    // `CurrentModelPresetIndex` is still that of the preset before.
    int32_t WornIndex() const { return m_wornIndex; }

    // Nothing calls these yet.

    // Adds a preset's mesh to the target's body, playing `clip` in `animationState`. Returns the mesh, or null.
    SceneObject* AttachPreset(Actor* target, int32_t index, AnimatorController* controller,
                              AnimationState animationState, AnimationClip* clip, AnimationClip* idleBattle);
    SceneObject* AttachPreset(Actor* target, const Preset* preset, AnimatorController* controller,
                              AnimationState animationState, AnimationClip* clip, AnimationClip* idleBattle);

    // Gives the owner the materials of the preset whose mesh it wears.
    void ApplyMaterialUseMeshMain();

    // Leaves out the shadows.
    static std::vector<Ref<Renderer>> RecursiveGetAllRenderer(const Transform* root);

    int32_t CurrentModelPresetIndex = 0;

    std::vector<Preset> m_presets;
    FIELDS_OF(ModelPreset, Component, m_presets)

private:
    bool CanChangeLook() const;
    void Wear(const Preset& preset);

    mutable Ref<Actor> m_owner;
    int32_t m_wornIndex = 0;
};
