#pragma once
#include <array>
#include <cstdint>
#include <iterator>
#include <span>
#include <type_traits>
#include <vector>

// An array never changes its length, so a span walks it.
template <class T>
using GCFreeArrayIterator = std::span<const T>;

// Walks a list by index without allocating, and reads the list's length anew at every step: the loop's body may add
// elements, which are then visited, or remove some. Elements are handed out as copies, which such a change can't
// invalidate. A null list has no elements.
// With a pointer type as `As`, the elements are pointers or handles and are cast to it. Null stays null; an element of
// another class throws std::bad_cast.
template <class T, class As = T>
class GCFreeListIterator {
public:
    explicit GCFreeListIterator(const std::vector<T>* list) : m_list(list) {}

    int32_t Count() const { return m_list ? static_cast<int32_t>(m_list->size()) : 0; }

    // Steps to the next element, at first to the first one. Answers false when there is none.
    bool MoveNext() { return ++m_index < Count(); }

    As Current() const
    {
        const T& element = m_list->at(m_index);
        if constexpr (std::is_same_v<T, As>)
            return element;
        else
            return element ? &dynamic_cast<std::remove_pointer_t<As>&>(*element) : nullptr;
    }

    // These serve the range-based for loop.
    GCFreeListIterator begin() const { return ++GCFreeListIterator(m_list); }

    std::default_sentinel_t end() const { return {}; }

    As operator*() const { return Current(); }

    GCFreeListIterator& operator++()
    {
        ++m_index;
        return *this;
    }

    bool operator==(std::default_sentinel_t) const { return m_index >= Count(); }

private:
    const std::vector<T>* m_list;
    int32_t m_index = -1;
};

// Makes the iterators above: `for (Ref<Skill> skill : IteratorExts::Iter(m_skills))`.
struct IteratorExts {
    template <class As = void, class T>
    static auto Iter(const std::vector<T>* list)
    {
        return GCFreeListIterator<T, std::conditional_t<std::is_void_v<As>, T, As>>(list);
    }

    template <class As = void, class T>
    static auto Iter(const std::vector<T>& list)
    {
        return Iter<As>(&list);
    }

    // A temporary list would be gone before the loop begins.
    template <class As = void, class T>
    static void Iter(const std::vector<T>&&) = delete;

    template <class T, size_t N>
    static GCFreeArrayIterator<T> Iter(const std::array<T, N>& array)
    {
        return array;
    }
};
