#pragma once
#include "engine/Object.h"

#include <functional>
#include <unordered_map>
#include <vector>

// Engine objects for reuse, made a few at a time by a function of the owner.
template <class T>
class ObjectPool {
public:
    ObjectPool(int16_t allocCount, std::function<T*()> fn) : m_createFunction(std::move(fn)), m_sAllocCount(allocCount)
    {
        Allocate();
    }

    int32_t count() const { return static_cast<int32_t>(m_objects.size()); }

    Ref<T> Pop() // null when no more can be made
    {
        if (const Ref<T> object = Take())
            return object;
        Allocate();
        return Take();
    }

    void Push(T* object) // nothing when it lies there already
    {
        if (!object || std::exchange(m_isPooled[object->InstanceId()], true))
            return;
        m_objects.push_back(object);
    }

    int32_t Allocate() // how many were made
    {
        int32_t made = 0;
        for (int16_t i = 0; i < m_sAllocCount; ++i) {
            const Ref<T> object = m_createFunction();
            Push(object);
            made += object != nullptr;
        }
        return made;
    }

    void DeallocateAll()
    {
        while (const Ref<T> object = Take())
            Destroy(object);
        m_isPooled.clear();
    }

private:
    Ref<T> Take() // others may have destroyed some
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
    std::vector<Ref<T>> m_objects;                // the last one goes first
    std::unordered_map<int32_t, bool> m_isPooled; // by instance id
};
