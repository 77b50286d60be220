#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Application.h"

#include <functional>
#include <map>
#include <string>

// What happened since the last question, in order: "a.created a.enabled".
inline std::string s_told;

inline void Tell(std::string_view what)
{
    s_told += (s_told.empty() ? "" : " ") + std::string(what);
}

inline std::string Told()
{
    return std::exchange(s_told, {});
}

// Tells of each hook under the name of its object. A test may do something inside one: s_inside["a.created"] = …
struct Teller : Component {
    static inline std::map<std::string, std::function<void(Teller&)>, std::less<>> s_inside;

    void Hook(std::string_view name)
    {
        const std::string what = fmt::format("{}.{}", object->name, name);
        Tell(what);
        if (const auto inside = s_inside.find(what); inside != s_inside.end())
            inside->second(*this);
    }

    void OnCreated() override { Hook("created"); }

    void OnEnabled() override { Hook("enabled"); }

    void OnStarted() override { Hook("started"); }

    void OnFrame() override { Hook("frame"); }

    void OnDisabled() override { Hook("disabled"); }

    void OnDestroyed() override { Hook("destroyed"); }
    FIELDS_OF(Teller, Component)
};

inline const bool s_tellerReset = OnReset(
    [] {
        Teller::s_inside.clear();
        s_told.clear();
    },
    true);

inline SceneObject* MakeTeller(std::string name, SceneObject* parent = nullptr, bool active = true)
{
    SceneObject* object = SceneObject::Create(std::move(name), parent ? parent->transform : nullptr);
    if (!active)
        object->SetActive(false);
    object->Add<Teller>();
    return object;
}
