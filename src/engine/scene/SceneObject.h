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

enum class Which : int32_t { Active, All }; // All: also what is switched off

struct SceneObject final : Object {
    std::string name, tag = "Untagged";
    int32_t layer = 0;
    Transform* transform = &m_transform; // always there
    static SceneObject* Create(std::string name, Transform* parent = nullptr);
    void SetActive(bool active);

    bool IsActive() const { return m_isActive; } // its own flag

    bool IsActiveInHierarchy() const { return m_isActiveInHierarchy; }

    void SetLayerBelow(int32_t layer); // itself and all below
    std::string SceneName() const;     // empty for a template

    // T is a component class, a base of some, or an interface.
    template <class T>
    Ref<T> Add()
    {
        return dynamic_cast<T*>(Add(ClassOf<T>()));
    }

    template <class T>
    Ref<T> Get() const // the first on this object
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

    template <class T>
    Ref<T> FindBelow(Which which = Which::Active) const // itself first, depth-first
    {
        Ref<T> found;
        SearchBelow({TakeFirst<T>, &found, IsTransform<T>}, which);
        return found;
    }

    template <class T>
    std::vector<Ref<T>> FindAllBelow(Which which = Which::Active) const
    {
        std::vector<Ref<T>> found;
        SearchBelow({TakeAll<T>, &found, IsTransform<T>}, which);
        return found;
    }

    template <class T>
    Ref<T> FindAbove() const // itself first; whatever is switched off
    {
        Ref<T> found;
        SearchAbove({TakeFirst<T>, &found, IsTransform<T>});
        return found;
    }

    Component* Add(const ClassInfo& type);

    const std::vector<Component*>& Components() const
    {
        return m_components;
    } // in the order of adding; without the transform

    bool Call(std::string_view method, const Value& argument = {});      // false when none of its components has it
    void Broadcast(std::string_view method, const Value& argument = {}); // itself and all below

private:
    friend struct Life;
    friend struct World;
    SceneObject() = default;
    ~SceneObject();

    // Shows components to `take` until it answers true. The transform is shown only to who looks for transforms.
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
    std::unique_ptr<std::vector<internal::BoundCall>> m_calls;
    internal::Scene* m_scene = nullptr; // of a root
    bool m_isActive = true, m_isActiveInHierarchy = false;
    bool m_isTemplate = false;
    bool m_isEnding = false; // is being destroyed: it can't be moved or switched on any more
};

// A copy of a template or a live object with all below it; under a parent it keeps its local placement.
SceneObject* Instantiate(SceneObject* original, Transform* parent = nullptr);
} // namespace engine
