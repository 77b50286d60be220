#include "battle/entities/actor/ModelPreset.h"

#include "battle/combat/managers/InGameManager.h"
#include "battle/entities/actor/Actor.h"
#include "core/scene/ForEachBelow.h"
#include "core/text/StringExts.h"
#include "engine/graphics/Renderer.h"

REGISTER(ModelPreset);

Actor* ModelPreset::Owner() const
{
    if (!m_owner)
        m_owner = object->FindAbove<Actor>();
    return m_owner;
}

const ModelPreset::Preset* ModelPreset::GetPreset(int32_t index) const
{
    return index >= 0 && index < std::ssize(m_presets) ? &m_presets[index] : nullptr;
}

void ModelPreset::ApplyPreset(int32_t index)
{
    const Preset* preset = GetPreset(index);
    m_wornIndex = preset ? index : -1;
    if (!preset)
        return FindNearestModePreset();
    CurrentModelPresetIndex = index;
    ApplyPreset(preset);
}

void ModelPreset::ApplyPreset(const Preset* preset)
{
    if (!preset || !CanChangeLook())
        return;
    if (preset->m_mesh)
        Wear(*preset);
    else
        FindNearestModePreset();
}

void ModelPreset::FindNearestModePreset()
{
    const auto found = std::ranges::find_if(m_presets, [](const Preset& preset) { return bool(preset.m_mesh); });
    if (found != m_presets.end() && Owner())
        Wear(*found);
}

bool ModelPreset::CanChangeLook() const
{
    return Owner() && !StringExts::ContainsIgnoreCase(Owner()->object->name, "_lobby");
}

void ModelPreset::Wear(const Preset& preset)
{
    Owner()->SetMesh(preset.m_mesh);
    SetMaterial(Owner()->m_meshRoot.Get(), preset.m_matList);
}

// Gives the slot a copy of the material, with the shader that the battle's list has for it. Without one, the slot stays
// empty. A copy that the renderer has already is overwritten.
static void FillSlot(Renderer& renderer, size_t slot, Material* original)
{
    if (slot == renderer.materials.size())
        renderer.materials.emplace_back();
    const Material* listed = original ? InGameManager::View()->FindMaterial(original->shader) : nullptr;
    if (!listed || !renderer.Own(slot))
        renderer.materials[slot] = listed ? original : nullptr;
    if (Material* own = renderer.Own(slot)) {
        own->CopyFrom(*original);
        own->name = original->name;
        own->shader = listed->shader;
    }
}

void ModelPreset::SetMaterial(Transform* meshRoot, std::span<const MaterialInfo> matList)
{
    if (!meshRoot || matList.empty())
        return;
    ForEachBelow<Renderer>(*meshRoot->object, [&](Renderer& renderer) {
        if (IsShadow(renderer))
            return;
        size_t slots = 0;
        for (const MaterialInfo& info : GetMaterialInfo(matList, renderer.object->name))
            FillSlot(renderer, slots++, info.m_mat);
        if (slots > 0)
            renderer.materials.resize(slots);
    });
}

void ModelPreset::SetMaterial(Actor* target, std::span<const MaterialInfo> matList)
{
    if (!target)
        return;
    SetMaterial(target->m_meshRoot.Get(), matList);
    target->materials.SaveDefaultOutlineColor();
}

void ModelPreset::SetMaterial(Transform* meshRoot)
{
    const Preset* preset = GetPreset(CurrentModelPresetIndex);
    if (!preset || !meshRoot)
        return;
    SetMaterial(meshRoot, preset->m_matList);
    if (!Owner())
        return;
    ForEachBelow<Renderer>(*meshRoot->object, [&](Renderer& renderer) {
        if (!IsShadow(renderer) && !GetMaterialInfo(preset->m_matList, renderer.object->name).empty())
            Owner()->materials.ShowPushedOn(renderer);
    });
}

bool ModelPreset::IsShadow(const Renderer& renderer)
{
    return StringExts::ContainsIgnoreCase(renderer.object->name, "shadow");
}

// --- Nothing calls these yet ---

SceneObject* ModelPreset::AttachPreset(Actor* target, int32_t index, AnimatorController* controller,
                                       AnimationState animationState, AnimationClip* clip, AnimationClip* idleBattle)
{
    return AttachPreset(target, GetPreset(index), controller, animationState, clip, idleBattle);
}

SceneObject* ModelPreset::AttachPreset(Actor* target, const Preset* preset, AnimatorController* controller,
                                       AnimationState animationState, AnimationClip* clip, AnimationClip* idleBattle)
{
    if (!preset || !target || !CanChangeLook())
        return nullptr;
    SceneObject* mesh = target->AddMesh(preset->m_mesh, controller, animationState, clip, idleBattle);
    SetMaterial(target, preset->m_matList);
    return mesh;
}

void ModelPreset::ApplyMaterialUseMeshMain()
{
    const SceneObject* worn = Owner() ? Owner()->m_meshMain.Get() : nullptr;
    for (const Preset& preset : m_presets)
        if (worn && preset.m_mesh && preset.m_mesh->name == worn->name)
            return SetMaterial(Owner(), preset.m_matList);
}

std::vector<Ref<Renderer>> ModelPreset::RecursiveGetAllRenderer(const Transform* root)
{
    if (!root)
        return {};
    auto renderers = root->object->FindAllBelow<Renderer>(Which::All);
    std::erase_if(renderers, [](const Renderer* renderer) { return IsShadow(*renderer); });
    return renderers;
}
