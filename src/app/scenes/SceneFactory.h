#pragma once
#include "core/ids.h"
#include "core/ids/scenes.h"

#include <functional>
#include <memory>

class SceneBase;

// The table of how each type of scene is made. Scenes enter themselves, so the scene manager knows none of them:
//
//     static const bool s_registersShop = SceneFactory::Register<SceneLobby_Shop>(SceneType::Shop);
struct SceneFactory {
    using Maker = std::function<std::shared_ptr<SceneBase>()>;

    // Always returns true, so that it can initialise a static. A later maker of a type replaces the earlier one.
    static bool Register(SceneType type, Maker make);

    template <class Scene>
    static bool Register(SceneType type)
    {
        return Register(type, [] { return std::make_shared<Scene>(); });
    }

    // Returns an empty maker for a type without a scene.
    static Maker MakerOf(SceneType type);
};
