#pragma once
#include "engine/Component.h"
#include "engine/SceneObject.h"

namespace engine {
struct Template {
    // Leaves out what does not fit and tells it in `problems`, else in the log.
    static SceneObject* Read(const Json& json, std::string_view name, std::vector<std::string>* problems = nullptr);
    static SceneObject* Plain(const ClassInfo& type, std::string_view name); // from the class alone
    static Json Write(const SceneObject& object); // of a plain one: the start of a file made by hand
};

// A part of a component's own template: found by the field's name, made when the template has none. `Add` makes no
// parts.
template <class T>
struct Child : Ref<T> {
    using Ref<T>::Ref;
};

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
                                   .copy = Lists::Copy<Child<T>>,
                                   .target = Lists::Target<T>,
                                   .assign = Lists::Assign<Child<T>, T>,
                                   .part = PartOf()};
};
} // namespace engine
