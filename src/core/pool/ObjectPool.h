#pragma once
#include "engine/base/Object.h"

#include <functional>
#include <unordered_map>
#include <vector>

// Keeps engine objects for reuse, and creates them in batches. The pool never activates or deactivates an object. Its
// destructor leaves the objects alive: call DeallocateAll to destroy them.
//
// Use it for objects that code makes, such as sound sources. Copies of templates come from the ObjectPoolManager.
template <class T>
class ObjectPool {
public:
    // Creates the first batch of `allocCount` objects at once. `fn` creates one object, or returns null on failure.
    ObjectPool(int16_t allocCount, std::function<T*()> fn) : m_createFunction(std::move(fn)), m_sAllocCount(allocCount)
    {
        Allocate();
    }

    // Returns the number of objects in the pool, which may include some that were destroyed while they waited.
    int32_t count() const { return static_cast<int32_t>(m_objects.size()); }

    // Takes the object that was pushed last, and creates a batch first when the pool is empty. Returns null when no
    // object can be created.
    Ref<T> Pop()
    {
        if (const Ref<T> object = Take())
            return object;
        Allocate();
        return Take();
    }

    // Puts an object into the pool. Does nothing for null, or for an object that is already in the pool.
    void Push(T* object)
    {
        if (!object || std::exchange(m_isPooled[object->InstanceId()], true))
            return;
        m_objects.push_back(object);
    }

    // Adds one batch to the pool, and returns how many objects were created.
    int32_t Allocate()
    {
        int32_t made = 0;
        for (int16_t i = 0; i < m_sAllocCount; ++i) {
            const Ref<T> object = m_createFunction();
            Push(object);
            made += object != nullptr;
        }
        return made;
    }

    // Destroys the objects in the pool. Objects that are in use stay alive.
    void DeallocateAll()
    {
        while (const Ref<T> object = Take())
            Destroy(object);
        m_isPooled.clear();
    }

private:
    // Skips objects that other code has destroyed. Returns null when the pool is empty.
    Ref<T> Take()
    {
        while (!m_objects.empty()) {
            const Ref<T> object = m_objects.back();
            m_objects.pop_back();
            if (!object)
                continue;
            m_isPooled[object->InstanceId()] = false;
            return object;
        }
        return nullptr;
    }

    std::function<T*()> m_createFunction;
    int16_t m_sAllocCount;

    // The free objects, used as a stack.
    std::vector<Ref<T>> m_objects;

    // Tells, by instance id, whether an object is in `m_objects`.
    std::unordered_map<int32_t, bool> m_isPooled;
};
