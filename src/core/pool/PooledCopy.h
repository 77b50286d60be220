#pragma once
#include "engine/scene/SceneObject.h"

class ReturnToPool;

// Holds a copy from a pool for as long as the copy belongs to this holder. A copy with a ReturnToPool goes back by
// itself, and somebody else may show it from then on.
class PooledCopy {
public:
    // Gives back what was held, and returns a new copy, or null when `original` is null.
    SceneObject* Take(SceneObject* original, bool defaultActive = true);

    // Does nothing when the copy has gone back by itself.
    void GiveBack();

    // Returns null when nothing was taken, or when the copy has gone back by itself.
    SceneObject* Get() const;

    // Whether a copy was taken and not given back. It may have gone back by itself.
    bool IsTaken() const { return bool(m_copy); }

private:
    Ref<SceneObject> m_copy;

    // Is null for a copy that doesn't go back by itself.
    Ref<ReturnToPool> m_timer;

    // The timer's count of users when the copy was taken.
    int32_t m_userCount = 0;
};
