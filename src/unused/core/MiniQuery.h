#pragma once
#include "core/collections/ListExts.h"

#include <algorithm>
#include <ranges>
#include <stdexcept>
#include <utility>

// Lazy queries over the standard ranges. Nothing is computed or allocated until a result is walked, and a result must
// not outlive its source.
struct MiniQuery {
    // What `selector` makes of each element.
    template <std::ranges::viewable_range Source, class Selector>
    static auto Select(Source&& source, Selector selector)
    {
        if constexpr (std::is_lvalue_reference_v<Source> && std::ranges::random_access_range<Source> &&
                      std::ranges::sized_range<Source>)
            return SelectInList(source, std::move(selector));
        else
            return SelectInEnumerable(std::forward<Source>(source), std::move(selector));
    }

    // Reads by index, so the list may grow during the walk. Elements that are added after this call are not visited;
    // reaching one that has been removed throws std::out_of_range.
    template <std::ranges::random_access_range List, class Selector>
    static auto SelectInList(List& list, Selector selector)
    {
        const auto selectAt = [&list, selector = std::move(selector)](int32_t index) {
            if (index >= std::ranges::ssize(list))
                throw std::out_of_range("a list shrank while it was walked");
            return selector(std::ranges::begin(list)[index]);
        };
        return std::views::iota(0, static_cast<int32_t>(std::ranges::size(list))) | std::views::transform(selectAt);
    }

    template <std::ranges::random_access_range Array, class Selector>
    static auto SelectInArray(Array& array, Selector selector)
    {
        return SelectInEnumerable(array, std::move(selector));
    }

    template <std::ranges::viewable_range Source, class Selector>
    static auto SelectInEnumerable(Source&& source, Selector selector)
    {
        return std::views::transform(std::forward<Source>(source), std::move(selector));
    }

    // At most `count` leading elements; none for a negative count.
    template <std::ranges::viewable_range Source>
    static auto Take(Source&& source, int32_t count)
    {
        return std::views::take(std::forward<Source>(source), std::max(count, 0));
    }

    // A copy of the first element, or a fresh value when there is none.
    template <std::ranges::range Source>
    static auto FirstOrDefault(Source&& source)
    {
        return ListExts::Find(source, [](const auto&) { return true; });
    }

    template <std::ranges::range Source, class Matches>
    static auto FirstOrDefault(Source&& source, Matches matches)
    {
        return ListExts::Find(source, std::move(matches));
    }

    // What `selector` makes of a pointer or handle, or a fresh value when that is null.
    template <class Pointer, class Selector>
    static auto DefaultIfNull(const Pointer& value, Selector selector) -> std::decay_t<decltype(selector(value))>
    {
        if (!value)
            return {};
        return selector(value);
    }

    template <class Source>
    static const Source& EmptyIfNull(const Source* source)
    {
        return ListExts::EmptyIfNull(source);
    }
};
