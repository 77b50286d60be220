#pragma once
#include <algorithm>
#include <cstdint>
#include <vector>

namespace servers {
// Returns one page of a list. Pages count from 1.
template <class Entry>
std::vector<Entry> PageOf(const std::vector<Entry>& entries, int64_t page, int64_t size)
{
    const auto startOf = [&](int64_t number) {
        return entries.begin() + std::clamp<int64_t>((number - 1) * size, 0, std::ssize(entries));
    };
    return {startOf(page), startOf(page + 1)};
}
} // namespace servers
