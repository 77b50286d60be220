#include "core/scene/ToolsModels.h"

#include "core/ids/scenes.h"
#include "core/scene/ForEachBelow.h"
#include "core/text/StringExts.h"
#include "engine/base/Log.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Renderer.h"

#include <algorithm>

namespace Ombrine {
Transform* Tools::FindChild(Transform* tm, std::string_view name)
{
    return tm ? tm->FindBelow(name) : nullptr;
}

Transform* Tools::FindChild(Transform* tm, Transform* dest)
{
    for (Transform* above = dest; above; above = above->Parent())
        if (above == tm)
            return dest;
    return nullptr;
}

Transform* Tools::FindBone(ZoomCamera_Bone bone, Transform* transform)
{
    static constexpr std::string_view names[] = {
        "Bip001 Spine",  "Bip001 Neck",   "Bip001 Head",   "Bip001 L Hand", "Bip001 L Calf", "Bip001 L Foot",
        "Bip001 R Hand", "Bip001 R Calf", "Bip001 R Foot", "Headname",      "Bip001 Spine1",
    };
    const auto index = static_cast<size_t>(bone);
    return index < std::size(names) ? FindChild(transform, names[index]) : nullptr;
}

Transform* Tools::FindInParents(Transform* tm, std::string_view name)
{
    while (tm && tm->object->name != name)
        tm = tm->Parent();
    return tm;
}

Transform* Tools::GetRootParent(Transform* tm)
{
    return tm ? tm->Root() : nullptr;
}

void Tools::SetShadowMaterial(SceneObject* rootObject, Material* material)
{
    if (!rootObject)
        return;
    ForEachBelow<Renderer>(*rootObject, [material](Renderer& renderer) {
        const std::string& name = renderer.object->name;
        if (!StringExts::ContainsIgnoreCase(name, "shadow") || StringExts::ContainsIgnoreCase(name, "fx"))
            return;
        renderer.receivesShadows = false;
        renderer.castsShadows = true;
        renderer.materials = {material};
        renderer.object->layer = static_cast<int32_t>(GameDefine_Layer::Shadow);
    });
}

// --- Nothing calls these yet ---

Transform* Tools::FindChildContainsName(Transform* tm, std::string_view name)
{
    if (!tm || tm->object->name.find(name) != std::string::npos)
        return tm;
    for (Transform* child : tm->Children())
        if (Transform* found = FindChildContainsName(child, name))
            return found;
    return nullptr;
}

void Tools::CallMethod(Component& component, std::string_view method, const Value& argument)
{
    // The methods of the bases stand first, so the last match is that of the most derived class.
    const ClassInfo& type = ClassInfo::Of(component);
    const auto found = std::ranges::find(type.methods.rbegin(), type.methods.rend(), method, &Method::name);
    if (found == type.methods.rend()) {
        Log::Warning("{} has no method {}", type.name, method);
        return;
    }
    found->call(component, argument);
}

bool Tools::CheckWWWTextureError(const Texture* texture)
{
    return texture && texture->width == 8 && texture->height == 8 && !texture->hasAlpha;
}
} // namespace Ombrine
