#pragma once
#include "engine/base/Fwd.h"

#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <utility>

namespace engine {
// Base of everything that the engine hands out; never copied.
struct Object {
    Object();
    virtual ~Object();
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    int32_t InstanceId() const { return m_id; } // counts up with every object of a run

    // By slot: the instance id of the living object there. Slot 0 is nobody's.
    static inline int32_t s_nobody = 0;
    static inline int32_t* s_living = &s_nobody;

private:
    template <class T>
    friend class Ref;
    friend struct Life;
    int32_t m_id = 0;
    uint32_t m_slot = 0;
};

// What scenes are made from: textures, clips, materials, sounds.
struct Asset : Object {
    std::string name;
};

struct MissingObject : std::runtime_error {
    using std::runtime_error::runtime_error;
};

[[noreturn]] void ThrowMissingObject(const std::type_info& type);

// A handle that reads as null once its object is gone: pointer, slot and instance id. Trivially copyable, so a snapshot
// may hold it. T is the class of an object or an interface; a header that holds one need only name it.
template <class T>
class Ref {
public:
    Ref() = default;

    Ref(std::nullptr_t) {}

    Ref(T* target)
    {
        if (!target)
            return;
        const Object* object;
        if constexpr (std::is_base_of_v<Object, T>)
            object = target;
        else
            object = dynamic_cast<const Object*>(target);
        if (!object)
            return;
        m_target = target;
        m_slot = object->m_slot;
        m_id = object->m_id;
    }

    // Wherever a U* is a T*. Not by a concept: that would remember the answer from when U was only named.
    template <class U, class = decltype(std::declval<void (&)(T*)>()(std::declval<U*>()))>
    Ref(const Ref<U>& other) : m_target(other.m_target), m_slot(other.m_slot), m_id(other.m_id)
    {}

    T* Get() const { return Object::s_living[m_slot] == m_id ? m_target : nullptr; }

    operator T*() const { return Get(); }

    T* operator->() const // throws MissingObject when there is none
    {
        T* target = Get();
        if (!target) [[unlikely]]
            ThrowMissingObject(typeid(T));
        return target;
    }

    bool WasSet() const { return m_id != 0; } // also true when the object is gone

    bool operator<(const Ref&) const = delete; // addresses are no order

private:
    template <class U>
    friend class Ref;
    T* m_target = nullptr;
    uint32_t m_slot = 0;
    int32_t m_id = 0;
};

void Destroy(Object* object);
void DestroyNow(Object* object);

// Names animation states and the like by number; 0 only for the empty text.
constexpr int32_t Hash(std::string_view text)
{
    uint32_t hash = 2166136261u;
    for (char c : text)
        hash = (hash ^ static_cast<uint8_t>(c)) * 16777619u;
    return text.empty() ? 0 : static_cast<int32_t>(hash ? hash : 1u);
}
} // namespace engine
