#pragma once
#include "engine/base/Fields.h"

#include <type_traits>

namespace Misc {
// Empties and fills the members that a class lists in FIELDS.
struct ReflectionUtils {
    // Empties the texts, lists, optionals and handles of an object, also within its nested values, so that a pooled
    // object holds on to nothing of its last use. Numbers and flags keep their values.
    template <class T>
    static void ReleaseMembersReference(T& object)
    {
        Release(&object, *TypeOf<T>());
    }

    // Gives each optional member of an object a fresh value, and empties its texts and lists. Handles stay as they are.
    template <class T>
    static void CreateMembers(T& object)
    {
        Create(&object, *TypeOf<T>());
    }

    template <class T>
    static constexpr bool HasDefaultConstructor()
    {
        return std::is_default_constructible_v<T>;
    }

    // A function that makes a fresh T, or null when that takes arguments.
    template <class T>
    static constexpr auto GetDefaultConstructor() -> T (*)()
    {
        if constexpr (HasDefaultConstructor<T>())
            return [] { return T(); };
        else
            return nullptr;
    }

private:
    static void Release(void* value, const TypeInfo& type);
    static void Create(void* object, const TypeInfo& type);
};
} // namespace Misc
