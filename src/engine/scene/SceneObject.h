#pragma once
#include "engine/base/Object.h"
#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"

#include <memory>
#include <string>
#include <vector>

namespace engine {
namespace internal {
struct BoundCall;
struct Scene;
} // namespace internal

// Says whether a lookup includes inactive objects. Disabled components are found either way.
// In a template, an object counts as active when it and its parents up to the template's root are switched on.
enum class Which : int32_t { Active, All };

// A node of the scene tree, with a transform and any number of components. It owns its components and its children,
// and lives until it is destroyed or its scene is replaced. A template is such a tree outside of any scene: it runs no
// hooks and serves as the original for Instantiate.
//
// In the lookups, T is a component class, a base of one, or an interface. They return null or an empty list when
// nothing matches. The transform is found only when T is Transform itself.
struct SceneObject final : Object {
    std::string name;
    std::string tag = "Untagged";
    int32_t layer = 0;

    // Is never null.
    Transform* transform = &m_transform;

    // Creates an empty object, switched on, as the last child of `parent` or else as a root of the active scene.
    static SceneObject* Create(std::string name, Transform* parent = nullptr);

    // Runs the hooks of this object and all below it before it returns. Switching on runs every outstanding OnCreated
    // and then OnEnabled, in the order that Instantiate describes. Switching off runs OnDisabled in the same order, and
    // ends the routines and sounds in the tree. Setting the present value does nothing; off and on in one frame runs
    // both hooks.
    void SetActive(bool active);

    // Returns the object's own flag, whatever the state of its parents.
    bool IsActive() const { return m_isActive; }

    // Is true when this object and all its parents are switched on.
    bool IsActiveInHierarchy() const { return m_isActiveInHierarchy; }

    // Sets the layer of this object and of everything below it.
    void SetLayerBelow(int32_t layer);

    // Returns an empty name for a template.
    std::string SceneName() const;

    // Adds a new component. On an active object its OnCreated and OnEnabled run before the call returns; on an inactive
    // object they wait for the activation. Returns null when this object is already destroyed, or when T is abstract
    // or has no default constructor, which is logged.
    template <class T>
    Ref<T> Add()
    {
        return dynamic_cast<T*>(Add(ClassOf<T>()));
    }

    // Returns the first matching component on this object, whether or not the object is active.
    template <class T>
    Ref<T> Get() const
    {
        Ref<T> found;
        Search({TakeFirst<T>, &found, IsTransform<T>});
        return found;
    }

    template <class T>
    Ref<T> GetOrAdd()
    {
        const Ref<T> found = Get<T>();
        return found ? found : Add<T>();
    }

    template <class T>
    std::vector<Ref<T>> GetAll() const
    {
        std::vector<Ref<T>> found;
        Search({TakeAll<T>, &found, IsTransform<T>});
        return found;
    }

    // Returns the first match on this object or below it. The search is depth-first, with children in order.
    template <class T>
    Ref<T> FindBelow(Which which = Which::Active) const
    {
        Ref<T> found;
        SearchBelow({TakeFirst<T>, &found, IsTransform<T>}, which);
        return found;
    }

    // Returns all matches on this object and below it, in the order in which FindBelow searches.
    template <class T>
    std::vector<Ref<T>> FindAllBelow(Which which = Which::Active) const
    {
        std::vector<Ref<T>> found;
        SearchBelow({TakeAll<T>, &found, IsTransform<T>}, which);
        return found;
    }

    // Returns the first match on this object or else on its nearest parent that has one, active or not.
    template <class T>
    Ref<T> FindAbove() const
    {
        Ref<T> found;
        SearchAbove({TakeFirst<T>, &found, IsTransform<T>});
        return found;
    }

    // Like Add<T>, for a class that is only known at run time.
    Component* Add(const ClassInfo& type);

    // Returns the components in the order in which they were added, without the transform.
    // Copy the list before a loop that adds or destroys components.
    const std::vector<Component*>& Components() const { return m_components; }

    // Calls the method on every component of this object that lists it in METHODS, whether it is running or not.
    // Returns false when no component lists it. An exception from the method reaches the caller.
    bool Call(std::string_view method, const Value& argument = {});

    // Like Call, for this object and everything below it, including inactive objects.
    void Broadcast(std::string_view method, const Value& argument = {});

private:
    friend struct Life;
    friend struct World;
    SceneObject() = default;
    ~SceneObject();

    // A lookup in progress. `take` is called with one component after another, stores matches in `found`, and returns
    // true to end the search. With `forTransform` it is given the transforms instead of the other components.
    struct Look {
        bool (*take)(Component& component, void* found);
        void* found;
        bool forTransform;
    };
    template <class T>
    static constexpr bool IsTransform = std::is_same_v<T, Transform>;

    template <class T>
    static bool TakeFirst(Component& component, void* found)
    {
        T* match = dynamic_cast<T*>(&component);
        if (match)
            *static_cast<Ref<T>*>(found) = match;
        return match;
    }

    template <class T>
    static bool TakeAll(Component& component, void* found)
    {
        if (T* match = dynamic_cast<T*>(&component))
            static_cast<std::vector<Ref<T>>*>(found)->push_back(match);
        return false;
    }

    bool Search(const Look& look) const;
    bool SearchBelow(const Look& look, Which which) const;
    bool SearchAbove(const Look& look) const;

    Transform m_transform;
    std::vector<Component*> m_components;

    // The methods that are bound to the events of this object's widgets. Is null until the list is first needed.
    std::unique_ptr<std::vector<internal::BoundCall>> m_calls;

    // Is set on roots only.
    internal::Scene* m_scene = nullptr;

    bool m_isActive = true;
    bool m_isActiveInHierarchy = false;
    bool m_isTemplate = false;

    // The object is being destroyed, and can no longer be moved or switched on.
    bool m_isEnding = false;
};

// Copies a template or a live object with everything below it. Returns null for a null original. The copy keeps the
// original's local placement, and becomes the last child of `parent` or else a root of the active scene.
//
// The objects of the copy come to life in this order. Each step goes through the whole tree before the next one begins:
// an object comes before its children, the children follow in order, each with all that lies below it, and the
// components of an object run in the order of Components().
//
// 1. All objects and components are created, with their fields and references. No hook runs yet.
// 2. OnCreated runs on every component, even on disabled ones.
// 3. OnEnabled runs on every enabled component. Then Instantiate returns.
// 4. OnStarted runs on each running component just before its first fixed step, frame or late frame. From here on, the
//    step order of the classes comes first (see Component).
//
// An object that is switched off is left out of steps 2 to 4, with everything below it. It goes through them when it
// first becomes active, as does the whole copy if `parent` is inactive. Below a template no hook runs at all.
// World::Load brings the objects of a scene to life in the same order, with all its roots in one pass.
//
// Names, tags, layers, active and enabled flags, bound calls and the members listed in FIELDS are copied; all other
// members start as in a new object. References into the copied tree point into the copy, and other references stay.
SceneObject* Instantiate(SceneObject* original, Transform* parent = nullptr);
} // namespace engine
