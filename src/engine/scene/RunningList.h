#pragma once
#include "engine/scene/Component.h"

#include <vector>

namespace engine::internal {
// The running components of one class and of the classes derived from it, in the order of their creation.
// The source file of the class must say RUNNING_LIST(Class).
struct RunningList {
    // Tells whether a component belongs to the class.
    bool (*is)(const Component&) = nullptr;

    std::vector<Component*> components;
};

RunningList* AddRunningList(bool (*is)(const Component&));

template <class T>
RunningList*& RunningListOf()
{
    static RunningList* list =
        AddRunningList([](const Component& component) { return dynamic_cast<const T*>(&component) != nullptr; });
    return list;
}

// The running components of class T, for a range-for. Walk by index where a callback may switch components.
template <class T>
struct Running {
    const std::vector<Component*>& all = RunningListOf<T>()->components;

    struct Iterator {
        Component* const* at;

        T* operator*() const { return static_cast<T*>(*at); }

        Iterator& operator++()
        {
            ++at;
            return *this;
        }

        bool operator!=(const Iterator& other) const { return at != other.at; }
    };

    size_t size() const { return all.size(); }

    T* operator[](size_t index) const { return static_cast<T*>(all[index]); }

    Iterator begin() const { return {all.data()}; }

    Iterator end() const { return {all.data() + all.size()}; }
};

// Creates the list while the program's statics are being initialised, so that it exists before the first component.
#define RUNNING_LIST(T) static const bool runningList##T = ::engine::internal::RunningListOf<T>() != nullptr
} // namespace engine::internal
