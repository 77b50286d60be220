#pragma once
#include <cstddef>
#include <new>
#include <type_traits>
#include <utility>

// Holds a callable without arguments like std::function does, but inside itself, so that it never allocates. A callable
// that captures too much doesn't compile.
class InlineAction {
public:
    static constexpr size_t Capacity = 96; // bytes

    InlineAction() = default;

    template <class Callable, class Held = std::decay_t<Callable>>
        requires(!std::is_same_v<Held, InlineAction> && std::is_invocable_v<Held&>)
    InlineAction(Callable&& callable) : m_operations(&OperationsOf<Held>)
    {
        static_assert(sizeof(Held) <= Capacity && alignof(Held) <= alignof(std::max_align_t));
        new (m_storage) Held(std::forward<Callable>(callable));
    }

    InlineAction(const InlineAction& other) { CopyFrom(other); }

    InlineAction& operator=(const InlineAction& other)
    {
        if (this != &other) {
            Clear();
            CopyFrom(other);
        }
        return *this;
    }

    ~InlineAction() { Clear(); }

    // An empty action does nothing.
    void operator()()
    {
        if (m_operations)
            m_operations->call(m_storage);
    }

private:
    struct Operations {
        void (*call)(void* held);
        void (*copy)(const void* held, void* storage);
        void (*destroy)(void* held);
    };

    template <class Held>
    static constexpr Operations OperationsOf{
        [](void* held) { (*static_cast<Held*>(held))(); },
        [](const void* held, void* storage) { new (storage) Held(*static_cast<const Held*>(held)); },
        [](void* held) { static_cast<Held*>(held)->~Held(); },
    };

    void CopyFrom(const InlineAction& other)
    {
        if (other.m_operations)
            other.m_operations->copy(other.m_storage, m_storage);
        m_operations = other.m_operations;
    }

    void Clear()
    {
        if (m_operations)
            std::exchange(m_operations, nullptr)->destroy(m_storage);
    }

    alignas(std::max_align_t) std::byte m_storage[Capacity];
    const Operations* m_operations = nullptr;
};
