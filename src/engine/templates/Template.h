#pragma once
#include "engine/scene/Child.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

namespace engine {
struct Template {
    // Leaves out what does not fit and tells it in `problems`, else in the log.
    static SceneObject* Read(const Json& json, std::string_view name, std::vector<std::string>* problems = nullptr);
    static SceneObject* Plain(const ClassInfo& type, std::string_view name); // from the class alone
    static Json Write(const SceneObject& object); // of a plain one: the start of a file made by hand
};
} // namespace engine
