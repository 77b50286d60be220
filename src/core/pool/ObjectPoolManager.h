#pragma once
#include "core/ComponentSingleton.h"

#include <functional>
#include <map>

// How many copies of a template there may be before the oldest is taken again.
class PoolingOption : public Component {
public:
    int32_t maxCount = 0;
    FIELDS_OF(PoolingOption, Component, maxCount)
};

// Effects, projectiles and the like come from here, so that none is made or destroyed in the middle of a fight.
// Templates of one name share a pool.
class ObjectPoolManager : public ComponentSingleton<ObjectPoolManager> {
public:
    static constexpr int32_t defaultMaxPoolingCount = 6;

    // Stands as its template does. `returned` is called once when the copy goes back, or else when it is taken the next
    // time. With `reUse` a full pool hands out its oldest copy instead of growing.
    static Ref<SceneObject> GetSceneObject(SceneObject* original, std::function<void()> returned = {},
                                           bool defaultActive = true, bool reUse = false);
    static void ReturnSceneObject(SceneObject* object);
    static void ReturnSceneObject(SceneObject* object, float time);   // in so many seconds of the scaled clock
    static bool IsInPool(std::string_view name, SceneObject* object); // false while it is out
    static bool Remove(SceneObject* object);                          // the pool of its name, with all copies
    static void Clear();

    void OnCreated() override { transform->SetPosition({0, -5, 0}); }

private:
    static Pool* FindPool(std::string_view name);
    std::map<std::string, Ref<Pool>, std::less<>> m_pools; // by name: hashes of two names may be the same
};
