#pragma once
#include "engine/math/Math.h"
#include "engine/scene/Component.h"

#include <map>
#include <vector>

namespace engine {
// Copies of templates for reuse. The key of a pool is the Hash of its template's name.
struct Pool : Component {
    enum class WhenEmpty { Grow, ReuseOldest, Fail };
    bool Has(int32_t key) const;
    bool Init(SceneObject* original, float growth, int32_t first, int32_t most, WhenEmpty whenEmpty,
              WhenEmpty whenFull);
    // Placed before its hooks run; without `place` it stands as its template does.
    Ref<SceneObject> Spawn(int32_t key, Transform* parent, Vec3 position, Quat rotation, bool place, bool active);
    void Despawn(SceneObject* object);                     // switches it off
    bool Contains(int32_t key, SceneObject* object) const; // false while it is in use
    bool Remove(int32_t key);
    bool RemoveAll();

private:
    struct Copies {
        Ref<SceneObject> original;
        float growth = 1; // by what part of its size it grows
        int32_t most = 0;
        WhenEmpty whenEmpty{}, whenFull{};
        std::vector<Ref<SceneObject>> free, used; // used: the oldest first
        void Add(int32_t count, Transform* home);
        SceneObject* Take(Transform* home);
        void Clear();
    };

    std::map<int32_t, Copies> m_copies;
};
} // namespace engine
