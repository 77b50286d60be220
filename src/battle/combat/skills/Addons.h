#pragma once
#include "battle/Fwd.h"
#include "engine/base/Object.h"

#include <span>
#include <vector>

// Copies the add-on templates of a skill or an animation effect under `host`, and switches them on. An empty entry is
// first loaded from the path of the same index. Missing add-ons and those of other regions are left out.
void InstantiateAddons(std::vector<Ref<SceneObject>>& addons, std::span<const std::string> paths, Transform& host);
