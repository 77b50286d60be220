#pragma once
#include <cstdint>
#include <span>
#include <type_traits>
#include <vector>

// Look-ups in lists that may be missing or shorter than expected.
struct ListExts {
    // For range-for over a list that may be null.
    template <class T>
    static std::span<const T> Iter(const std::vector<T>* list)
    {
        return list ? std::span<const T>(*list) : std::span<const T>();
    }

    template <class List>
    static bool IsOutOfRange(const List& list, int32_t index)
    {
        return index < 0 || static_cast<size_t>(index) >= std::size(list);
    }

    // A fresh value when there is no such element.
    template <class List>
    static auto Get(const List& list, int32_t index) -> std::decay_t<decltype(list[0])>
    {
        if (IsOutOfRange(list, index))
            return {};
        return list[index];
    }

    template <class List>
    static auto Last(const List& list)
    {
        return Get(list, static_cast<int32_t>(std::size(list)) - 1);
    }

    // The place of the element that matches. Without one: -1 minus the place at which it would have to stand.
    // compare(key, element) is negative when the key belongs before the element, 0 when they match.
    template <class List, class Key, class Compare>
    static int32_t BinarySearchWithKey(const List& list, int32_t start, int32_t length, const Key& key, Compare compare)
    {
        int32_t low = start, high = start + length - 1;
        while (high >= low) {
            const int32_t middle = low + (high - low) / 2, order = compare(key, list[middle]);
            if (order == 0)
                return middle;
            if (order < 0)
                high = middle - 1;
            else
                low = middle + 1;
        }
        return -1 - low;
    }

    template <class List, class Key, class Compare>
    static int32_t BinarySearchWithKey(const List& list, const Key& key, Compare compare)
    {
        return BinarySearchWithKey(list, 0, static_cast<int32_t>(std::size(list)), key, compare);
    }
};
