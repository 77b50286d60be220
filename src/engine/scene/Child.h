#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

#include <vector>

namespace engine {
// A part of a component's own template. It is found by the name of its field, and made when the template has none.
// A component that code adds with `Add` gets no parts: they stay null.
template <class T>
struct Child : Ref<T> {
    using Ref<T>::Ref;
};

// The first value of a list of parts: a template without them gets `count` of them.
template <class T>
std::vector<Child<T>> Parts(size_t count)
{
    return std::vector<Child<T>>(count);
}

// A part that is a plain SceneObject has no class to make.
template <class T>
struct TypeInfoOf<Child<T>> {
    static const ClassInfo& Part() { return ClassOf<T>(); }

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
