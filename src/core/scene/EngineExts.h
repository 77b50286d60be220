#pragma once
#include "engine/math/Math.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

#include <ranges>

// Conveniences over the engine's objects. What is missing is passed over.
struct EngineExts {
    static void SafeSetActive(SceneObject* object, bool active)
    {
        if (object)
            object->SetActive(active);
    }

    static void SafeSetActive(Component* component, bool active)
    {
        if (component)
            component->object->SetActive(active);
    }

    template <std::ranges::range List>
    static void SafeSetActive(const List& list, bool active)
    {
        for (const auto& each : list)
            SafeSetActive(each, active);
    }

    static void SafeSetEnable(Component* component, bool enabled)
    {
        if (component)
            component->SetEnabled(enabled);
    }

    static void SafeSetIdentify(Transform* transform)
    {
        if (transform)
            transform->ResetLocal();
    }

    // How the materials below compare with the depth that is drawn already.
    static void SetZTest(SceneObject* object, int32_t mode);
    static Vec3 Parse(std::string_view text); // "1,2.5,3"; zero when it is anything else
};
