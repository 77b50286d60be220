#pragma once
#include "engine/math/Math.h"
#include "engine/scene/Component.h"

#include <map>
#include <vector>

namespace engine {
// Keeps copies of templates for reuse, in one pool per template. A pool's key is the Hash of its template's name.
// A reused copy keeps the state that its last user left, so reset that in OnEnabled.
//
// The game takes its copies from the ObjectPoolManager, which keeps these pools.
struct Pool : Component {
    // Says what Spawn does when no copy is free: make more, take the copy that has been in use longest, or fail.
    enum class WhenEmpty { Grow, ReuseOldest, Fail };

    bool Has(int32_t key) const;

    // Creates the pool for `original`, with `initialCount` inactive copies below this component's object.
    // When no copy is free, `whenEmpty` applies while there are fewer than `maxCount` copies, and `whenFull` from then
    // on. Below `maxCount` the pool grows by `growth` times its size, at least by one; beyond that, one by one.
    // If the pool exists, only its original is replaced. Returns false for a null original.
    bool Init(SceneObject* original, float growth, int32_t initialCount, int32_t maxCount, WhenEmpty whenEmpty,
              WhenEmpty whenFull);

    // Takes a copy, puts it below `parent`, places it, and then switches it on if `active` is set. With `place` it gets
    // the given world position and rotation; without, the local placement of its template.
    // Returns null when there is no such pool or no copy can be had.
    Ref<SceneObject> Spawn(int32_t key, Transform* parent, Vec3 position, Quat rotation, bool place, bool active);

    // Switches the object off and returns it to its pool. It stays below its present parent, and is lost to the pool if
    // that parent is destroyed. An object that came from no pool is only switched off, and null is ignored.
    void Despawn(SceneObject* object);

    // Is true only for a free copy of that pool, not for a copy that is in use.
    bool Contains(int32_t key, SceneObject* object) const;

    // Removes the pool, and destroys its copies at the end of the frame, including those in use.
    // Returns false when there is no such pool.
    bool Remove(int32_t key);

    // Removes every pool as Remove does. Always returns true.
    bool RemoveAll();

private:
    // The pool of one template.
    struct Copies {
        Ref<SceneObject> original;
        float growth = 1; // a fraction of the present size
        int32_t maxCount = 0;
        WhenEmpty whenEmpty{};
        WhenEmpty whenFull{};
        std::vector<Ref<SceneObject>> free;

        // The copies in use, with the earliest spawned first.
        std::vector<Ref<SceneObject>> used;

        // Creates free copies below `home`. They are inactive, and none of their hooks has run.
        void Add(int32_t count, Transform* home);

        // Takes a copy out of the lists. When none is free, `whenEmpty` or `whenFull` decides.
        // Returns null when no copy can be had.
        SceneObject* Take(Transform* home);

        // Destroys all copies at the end of the frame.
        void Clear();
    };

    std::map<int32_t, Copies> m_copies;
};
} // namespace engine
