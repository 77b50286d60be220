#pragma once
#include "engine/scene/SceneObject.h"

#include <functional>
#include <memory>

namespace engine {
// Work that takes several frames, such as loading. Wait for it with `co_await Until(operation)`. It is done at the
// start of a later frame, never inside the call that began it. Dropping the operation does not cancel the work.
struct Operation {
    bool done = false;
    float progress = 0; // 1 at the end, and nothing in between

    // The loaded object, if the operation yields one. Loading a scene leaves it null.
    Ref<Object> result;

    bool IsDone() const { return done; }
};

// The loaded scenes and the objects in them; templates are not included. Only Post and PostToObject may be called from
// other threads. Every lookup walks all objects, so keep its result instead of repeating it in each frame.
struct World {
    // Loads a scene at the end of this frame; the operation is done in the next frame. The scene is looked for among
    // those that ship with the program, then in the open bundles. Returns null when there is no such scene.
    //
    // The load destroys the objects of all loaded scenes, except kept ones, and makes the new scene the active one.
    // An additive load destroys nothing and leaves the active scene as it is.
    static std::shared_ptr<Operation> Load(std::string_view scene, bool additive = false);

    // Returns the name of the scene that new root objects join.
    static std::string ActiveScene();

    // Returns the names of the scenes that ship with the program.
    static std::vector<std::string> BuildScenes();

    // Lets the object's whole tree, from its root down, survive scene loads. Does nothing for null or a template.
    static void KeepAcrossLoads(SceneObject* object);

    // Makes the object a root of the active scene, so that the next load destroys it even if it was kept. It keeps its
    // placement in the world. Does nothing for null or a template.
    static void MoveToActiveScene(SceneObject* object);

    // Returns the root objects of all loaded scenes and the kept roots, active or not.
    static std::vector<Ref<SceneObject>> Roots();

    // Returns the oldest matching component, or null. T is a component class, a base of one, or an interface.
    template <class T>
    static Ref<T> Find(Which which = Which::Active)
    {
        return dynamic_cast<T*>(First(Is<T>, std::is_same_v<T, Transform>, which));
    }

    // Returns all matching components in order of creation.
    template <class T>
    static std::vector<Ref<T>> FindAll(Which which = Which::Active)
    {
        std::vector<Ref<T>> found;
        for (Component* component : All(Is<T>, std::is_same_v<T, Transform>, which))
            found.push_back(dynamic_cast<T*>(component));
        return found;
    }

    // Returns the oldest active object of that name, or null.
    static Ref<SceneObject> FindByName(std::string_view name);

    // Returns the oldest active object with that tag, or null.
    static Ref<SceneObject> FindByTag(std::string_view tag);

    // Queues a call for the main thread. Queued calls run early in the next frame, before the fixed steps, in the order
    // of posting. An exception from a call is logged. Nothing cancels a call, so capture a Ref instead of `this`.
    static void Post(std::function<void()> call);

    // Posts a call of `method`, with `text` as its argument, to the object that FindByName gives at delivery (see
    // SceneObject::Call). When the object or the method is missing, the message is dropped and an error is logged.
    static void PostToObject(std::string object, std::string method, std::string text);

private:
    template <class T>
    static bool Is(Component& component)
    {
        return dynamic_cast<T*>(&component);
    }

    static Component* First(bool (*is)(Component&), bool forTransform, Which which);
    static std::vector<Component*> All(bool (*is)(Component&), bool forTransform, Which which);
};
} // namespace engine
