#include "battle/combat/skills/Addons.h"

#include "battle/combat/skills/RegionChecker.h"
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"

static Ref<SceneObject> LoadAddon(std::string path)
{
    for (const std::string_view part : {"Assets/Resources/", ".prefab"})
        if (const size_t at = path.find(part); at != std::string::npos)
            path.erase(at, part.size());
    return Resources::Load<SceneObject>(path);
}

void InstantiateAddons(std::vector<Ref<SceneObject>>& addons, std::span<const std::string> paths, Transform& host)
{
    addons.resize(std::max(addons.size(), paths.size()));
    for (size_t slot = 0; slot < addons.size(); ++slot) {
        Ref<SceneObject>& addon = addons[slot];
        if (!addon && slot < paths.size())
            addon = LoadAddon(paths[slot]);
        if (!addon) {
            Log::Warning("Add-on {} of {} is missing", slot, host.object->name);
            continue;
        }
        if (const auto region = addon->Get<RegionChecker>(); region && !region->CheckRegion())
            continue;

        SceneObject* instance = Instantiate(addon, &host);
        instance->transform->ResetLocal();
        instance->SetActive(true);
        for (Transform* child : std::vector(instance->transform->Children()))
            child->object->SetActive(true);
    }
}
