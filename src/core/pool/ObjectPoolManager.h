#pragma once
#include "core/patterns/ComponentSingleton.h"

#include <functional>
#include <map>

// Put this on a template to set how many copies its pool makes before it counts as full. No template has this component
// yet.
class PoolingOption : public Component {
public:
    int32_t maxCount = 0;
    FIELDS_OF(PoolingOption, Component, maxCount)
};

// Pools copies of templates such as effects and projectiles, so that a fight reuses them instead of creating and
// destroying them. Templates with the same name share a pool. A copy finds its pool by name, so don't rename it.
//
// This is the pool for all that a template makes. For objects that code makes there is ObjectPool.
class ObjectPoolManager : public ComponentSingleton<ObjectPoolManager> {
public:
    // The size of a full pool when the template has no PoolingOption.
    static constexpr int32_t defaultMaxPoolingCount = 6;

    // Returns a copy of `original` that has no parent and the template's pose, or null when `original` is null. Give
    // the copy back with ReturnSceneObject.
    //
    // `returned` needs a ReturnToPool in the copy. The callback runs once: when that component returns the copy, or
    // else when the copy is next handed out.
    //
    // With `reUse`, a full pool takes its oldest copy away from its user instead of growing. Only the call that creates
    // the pool decides this.
    static Ref<SceneObject> GetSceneObject(SceneObject* original, std::function<void()> returned = {},
                                           bool defaultActive = true, bool reUse = false);

    // Deactivates the copy and moves it back under its pool. An object without a pool is only deactivated, and null is
    // ignored.
    static void ReturnSceneObject(SceneObject* object);

    // Returns the copy to its pool after `time` scaled seconds, or at once when `time` is 0. The timer can't be
    // cancelled, and fires even if the copy has been handed out again in the meantime.
    static void ReturnSceneObject(SceneObject* object, float time);

    // Tells whether the copy is waiting in the pool called `name`. A copy that is in use gives false.
    static bool IsInPool(std::string_view name, SceneObject* object);

    // Destroys all copies that share the object's name, including those in use. Returns false when there is no such
    // pool.
    static bool Remove(SceneObject* object);

    // Destroys the copies of all pools, including those in use.
    static void Clear();

    void OnCreated() override { transform->SetPosition({0, -5, 0}); }

private:
    static Pool* FindPool(std::string_view name);

    // The pools are keyed by template name, because the hashes of two names may collide.
    std::map<std::string, Ref<Pool>, std::less<>> m_pools;
};
