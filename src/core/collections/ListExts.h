#pragma once
#include "engine/base/Assert.h"

#include <algorithm>
#include <cstdint>
#include <ranges>
#include <type_traits>
#include <utility>
#include <vector>

// Queries for lists that may be missing or shorter than expected.
// Where there is no element to answer with, the answer is a fresh value: 0, null or empty.
struct ListExts {
    template <std::ranges::range List>
    static bool Empty(const List& list)
    {
        return std::ranges::empty(list);
    }

    template <std::ranges::range List>
    static bool Empty(const List* list)
    {
        return !list || Empty(*list);
    }

    template <class List>
    static bool IsOutOfRange(const List& list, int32_t index)
    {
        return index < 0 || static_cast<size_t>(index) >= static_cast<size_t>(std::size(list));
    }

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

    // A copy of the first element that matches.
    template <std::ranges::range List, class Matches>
    static std::ranges::range_value_t<List> Find(List&& list, Matches matches)
    {
        for (auto&& element : list)
            if (matches(element))
                return element;
        return {};
    }

    template <class T>
    static std::vector<T> Clone(const std::vector<T>& list)
    {
        return list;
    }

    // Adds what `selector` makes of each element of the source. The source must not be the list itself.
    template <class T, std::ranges::range Source, class Selector>
    static std::vector<T>& AppendList(std::vector<T>& list, Source&& source, Selector selector)
    {
        ASSERT(static_cast<const void*>(&source) != &list, "a list that grows can't be walked");
        for (auto&& element : source)
            list.push_back(selector(element));
        return list;
    }

    // The place of an element that matches the key. Without one, the answer is -1 minus the place at which it would
    // have to stand. `compare(key, element)` is below 0 when the key comes first, and 0 when they match.
    template <class List, class Key, class Compare>
    static int32_t BinarySearchWithKey(const List& list, int32_t start, int32_t length, const Key& key,
                                       const Compare& compare)
    {
        int32_t low = start;
        int32_t high = start + length - 1;
        while (high >= low) {
            const int32_t middle = low + (high - low) / 2;
            const int32_t order = compare(key, list[middle]);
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
    static int32_t BinarySearchWithKey(const List& list, const Key& key, const Compare& compare)
    {
        return BinarySearchWithKey(list, 0, static_cast<int32_t>(std::size(list)), key, compare);
    }

    // Nothing calls these yet.

    // For null, the answer is one shared empty list of that type.
    template <class List>
    static const List& EmptyIfNull(const List* list)
    {
        static const List empty;
        return list ? *list : empty;
    }

    // Throws std::out_of_range when either place is outside the list.
    template <class List>
    static void SwapItem(List& list, int32_t left, int32_t right)
    {
        std::swap(list.at(left), list.at(right));
    }

    // Like AppendList, but empties the list first.
    template <class T, std::ranges::range Source, class Selector>
    static std::vector<T>& AssignList(std::vector<T>& list, Source&& source, Selector selector)
    {
        list.clear();
        return AppendList(list, source, selector);
    }

    // A new list of what `selector` makes of each element of the source.
    template <std::ranges::range Source, class Selector>
    static auto ConvertList(Source&& source, Selector selector)
    {
        std::vector<std::decay_t<decltype(selector(*std::ranges::begin(source)))>> list;
        if constexpr (std::ranges::sized_range<Source>)
            list.reserve(std::ranges::size(source));
        AppendList(list, source, selector);
        return list;
    }
};
