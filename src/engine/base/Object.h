#pragma once
#include "engine/base/Fwd.h"

#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <utility>

namespace engine {
// The base class of everything that the engine owns: scene objects, components and assets. Objects are never copied,
// and are used on the main thread only. End one with Destroy, never with `delete`.
//
// Members hold an object through a Ref; parameters are plain pointers. The memory of a destroyed object is freed at
// the end of the frame, so a plain pointer stays valid for as long as the callback that obtained it.
struct Object {
    Object();
    virtual ~Object();
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    // Is unique within a run of the program. An object that was created later has a higher id.
    int32_t InstanceId() const { return m_id; }

    // The table that Ref checks: for each slot, the instance id of the living object in it, or 0. Slot 0 stays empty.
    // Until the first object is created, the table consists of `s_nobody` alone.
    static inline int32_t s_nobody = 0;
    static inline int32_t* s_living = &s_nobody;

private:
    template <class T>
    friend class Ref;
    friend struct Life;
    int32_t m_id = 0;
    uint32_t m_slot = 0;
};

// Data that scene objects share, such as a texture, a clip, a material or a sound. An asset that the program creates
// lives until it is destroyed; a loaded asset lives until it is unloaded.
struct Asset : Object {
    std::string name;
};

// Is thrown when `->` is used on a Ref that is null or whose object has been destroyed.
struct MissingObject : std::runtime_error {
    using std::runtime_error::runtime_error;
};

[[noreturn]] void ThrowMissingObject(const std::type_info& type);

// A weak reference: it owns nothing, and reads as null once its object has been destroyed. Test it first wherever the
// object may be absent. It is trivially copyable, so a snapshot may hold it, and costs hardly more than a pointer.
//
// T is a class derived from Object, or an interface. A header that holds a Ref<T> only needs to forward-declare T.
template <class T>
class Ref {
public:
    Ref() = default;

    Ref(std::nullptr_t) {}

    // The reference is null when T is an interface and `target` is not an Object.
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

    // Converts wherever a U* converts to a T*. This is no concept, because the compiler would cache a concept's answer
    // from the time when U was only forward-declared.
    template <class U, class = decltype(std::declval<void (&)(T*)>()(std::declval<U*>()))>
    Ref(const Ref<U>& other) : m_target(other.m_target), m_slot(other.m_slot), m_id(other.m_id)
    {}

    // Returns null when the reference was never set or its object has been destroyed.
    T* Get() const { return Object::s_living[m_slot] == m_id ? m_target : nullptr; }

    operator T*() const { return Get(); }

    // Throws MissingObject when Get would return null.
    T* operator->() const
    {
        T* target = Get();
        if (!target) [[unlikely]]
            ThrowMissingObject(typeid(T));
        return target;
    }

    // Stays true after the object has been destroyed, which tells a lost object from an empty reference.
    bool WasSet() const { return m_id != 0; }

    // References have no order, because addresses differ from run to run. Sort by InstanceId.
    bool operator<(const Ref&) const = delete;

private:
    template <class U>
    friend class Ref;
    T* m_target = nullptr;
    uint32_t m_slot = 0;
    int32_t m_id = 0;
};

// Destroys a scene object, with everything below it, at the end of the frame; until then it works and is found.
// A component or an asset is destroyed at once, as by DestroyNow.
// Does nothing for null, for an object that is already destroyed, and for a Transform, which ends with its object.
void Destroy(Object* object);

// Destroys the object inside the call: OnDisabled and OnDestroyed run, routines end, every Ref reads as null, and no
// lookup finds it. The memory is freed at the end of the frame, so an object may destroy itself.
void DestroyNow(Object* object);

// Turns a name, such as an animation state's, into a number (32-bit FNV-1a). Only the empty text gives 0.
constexpr int32_t Hash(std::string_view text)
{
    uint32_t hash = 2166136261u;
    for (char c : text)
        hash = (hash ^ static_cast<uint8_t>(c)) * 16777619u;
    return text.empty() ? 0 : static_cast<int32_t>(hash ? hash : 1u);
}
} // namespace engine
