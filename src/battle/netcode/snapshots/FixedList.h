#pragma once
#include "engine/base/Assert.h"
#include "engine/base/Fields.h"

#include <algorithm>
#include <array>

// A list of at most N elements for state structs. It never allocates, and its unused places hold T{}, so that equal
// lists are equal field by field.
template <class T, size_t N>
class FixedList {
public:
    // Returns false, and changes nothing, when the list is full.
    bool push_back(const T& item)
    {
        if (size() == N)
            return false;
        m_items[m_count++] = item;
        return true;
    }

    // Keeps the order of the other elements. An index outside the list changes nothing.
    void RemoveAt(size_t index)
    {
        if (index >= size())
            return;
        std::move(begin() + index + 1, end(), begin() + index);
        m_items[--m_count] = T{};
    }

    // Removes the first equal element, and tells whether there was one.
    template <class U>
    bool Remove(const U& item)
    {
        const size_t index = std::find(begin(), end(), item) - begin();
        const bool found = index < size();
        RemoveAt(index);
        return found;
    }

    template <class U>
    bool Contains(const U& item) const
    {
        return std::find(begin(), end(), item) != end();
    }

    void clear()
    {
        std::fill(begin(), end(), T{});
        m_count = 0;
    }

    size_t size() const { return m_count; }

    bool empty() const { return m_count == 0; }

    T& operator[](size_t index)
    {
        ASSERT(index < size(), "the place is beyond the list's end, where a write would part equal lists");
        return m_items[index];
    }

    const T& operator[](size_t index) const
    {
        ASSERT(index < size(), "the place is beyond the list's end");
        return m_items[index];
    }

    T* begin() { return m_items.data(); }

    T* end() { return m_items.data() + m_count; }

    const T* begin() const { return m_items.data(); }

    const T* end() const { return m_items.data() + m_count; }

private:
    std::array<T, N> m_items{};
    int32_t m_count = 0;
    FIELDS(FixedList, m_items, m_count)
};
