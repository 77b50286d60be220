#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

#include <vector>

namespace engine {
// A reference to an object or component in the component's own template, which is called a part. When the template is
// read, a part is found by the name of the field, and created if the template has none. A component that code adds with
// SceneObject::Add gets no parts: they stay null.
template <class T>
struct Child : Ref<T> {
    using Ref<T>::Ref;
};

// The initial value for a list of parts. A template that has no such parts gets `count` of them.
template <class T>
std::vector<Child<T>> Parts(size_t count)
{
    return std::vector<Child<T>>(count);
}

// Describes a Child to FIELDS.
template <class T>
struct TypeInfoOf<Child<T>> {
    static const ClassInfo& Part() { return ClassOf<T>(); }

    // A part that is a plain SceneObject needs no component, and so has no class to create.
    static constexpr auto PartOf() -> const ClassInfo& (*)()
    {
        if constexpr (std::is_same_v<T, SceneObject>)
            return nullptr;
        else
            return Part;
    }

    static constexpr TypeInfo info{.kind = TypeInfo::Kind::Child,
                                   .size = sizeof(Child<T>),
                                   .target = Lists::Target<T>,
                                   .assign = Lists::Assign<Child<T>, T>,
                                   .part = PartOf()};
};
} // namespace engine
