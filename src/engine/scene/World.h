#pragma once
#include "engine/scene/SceneObject.h"

#include <functional>
#include <memory>

namespace engine {
// Something that takes frames: co_await Until(operation).
struct Operation {
    bool done = false;
    float progress = 0;
    Ref<Object> result;

    bool IsDone() const { return done; }
};

// The loaded engine scenes.
struct World {
    static std::shared_ptr<Operation> Load(std::string_view scene, bool additive = false); // null: no such scene
    static std::string ActiveScene();
    static std::vector<std::string> BuildScenes();      // those that ship with the program, by name
    static void KeepAcrossLoads(SceneObject* object);   // with its whole tree, from the root down
    static void MoveToActiveScene(SceneObject* object); // to its root: the next load destroys it
    static std::vector<Ref<SceneObject>> Roots();       // kept ones included

    template <class T>
    static Ref<T> Find(Which which = Which::Active)
    {
        return dynamic_cast<T*>(First(Is<T>, std::is_same_v<T, Transform>, which));
    }

    template <class T>
    static std::vector<Ref<T>> FindAll(Which which = Which::Active)
    {
        std::vector<Ref<T>> found;
        for (Component* component : All(Is<T>, std::is_same_v<T, Transform>, which))
            found.push_back(dynamic_cast<T*>(component));
        return found;
    }

    static Ref<SceneObject> FindByName(std::string_view name); // both: active ones
    static Ref<SceneObject> FindByTag(std::string_view tag);

    // From any thread to the main thread.
    static void Post(std::function<void()> call);
    static void PostToObject(std::string object, std::string method, std::string text);

private:
    template <class T>
    static bool Is(Component& component)
    {
        return dynamic_cast<T*>(&component);
    }

    static Component* First(bool (*is)(Component&), bool forTransform, Which which);
    static std::vector<Component*> All(bool (*is)(Component&), bool forTransform, Which which); // in order of creation
};
} // namespace engine
