#pragma once
#include "engine/math/Math.h"
#include "engine/math/Random.h"
#include "engine/scene/SceneObject.h"

#include <span>
#include <string>

// Small functions that many parts of the client share.
struct Util {
    // Appends the time to the URL, so that no cache answers. A URL that has such a time already stays as it is.
    static std::string GetUniqueUrl(std::string_view url);

    // Nothing calls these yet.

    // Never draws from the fight's generator.
    template <class List>
    static void ShuffleList(List& list)
    {
        Random::Show.Shuffle(list);
    }

    // Whether the text consists of ASCII letters and digits, and its length lies within the bounds, both included.
    static bool CheckValidation(std::string_view text, int32_t minLength, int32_t maxLength);

    static float GetDistanceXZ(Vec3 a, Vec3 b);

    // The angle in degrees between two vectors as seen from above. It is 0 when one has no horizontal extent.
    static float GetAngleXZ(Vec3 a, Vec3 b);

    static void DeactiveSceneObjects(std::span<const Ref<SceneObject>> objects);

    // The culture code of the device's language, such as "de-DE".
    static std::string ConvertLocaleCode();
};

// A call without arguments or result.
using Callback = std::function<void()>;
