#pragma once
#include "engine/base/Fields.h"

#include <memory>

// A member that points to another part of the fight. Whoever sees the owner as const sees the part as const too, so a
// pointer to const is enough to show a fighter and no way to change one.
//
// `Pointer` says how the part is held: weakly, as usual, or as `std::unique_ptr<T>` or `T*`.
template <class T, class Pointer = Ref<T>>
class Part {
public:
    Part() = default;

    template <class From, class = std::enable_if_t<std::is_constructible_v<Pointer, From&&>>>
    Part(From&& from) : m_pointer(std::forward<From>(from))
    {}

    T* Get() { return Address(); }

    const T* Get() const { return Address(); }

    operator T*() { return Address(); }

    operator const T*() const { return Address(); }

    // A weak part throws MissingObject when it is gone.
    T* operator->() { return Arrow(); }

    const T* operator->() const { return Arrow(); }

private:
    T* Address() const
    {
        if constexpr (requires { m_pointer.get(); })
            return m_pointer.get();
        else
            return m_pointer;
    }

    T* Arrow() const
    {
        if constexpr (std::is_pointer_v<Pointer>)
            return m_pointer;
        else
            return m_pointer.operator->();
    }

    Pointer m_pointer{};
};

// Lets a getter serve callers who may change its object too: `T* Find() { return
// WithoutConst(std::as_const(*this).Find()); }`.
template <class T>
T* WithoutConst(const T* part)
{
    return const_cast<T*>(part);
}

// FIELDS may list parts, and references to const.
template <class T>
struct engine::TypeInfoOf<Part<T>> : engine::TypeInfoOf<Ref<T>> {
    static_assert(sizeof(Part<T>) == sizeof(Ref<T>));
};

template <class T>
struct engine::TypeInfoOf<Ref<const T>> {
    static Object* Target(const void* ref) { return WithoutConst(static_cast<const Ref<const T>*>(ref)->Get()); }

    static constexpr TypeInfo info{.kind = TypeInfo::Kind::Ref,
                                   .size = sizeof(Ref<const T>),
                                   .target = Target,
                                   .assign = Lists::Assign<Ref<const T>, T>};
};
