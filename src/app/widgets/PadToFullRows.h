#pragma once
#include <algorithm>
#include <type_traits>
#include <vector>

// Appends placeholders to `list` until it fills whole rows of a grid, and at least `rows` of them. Never removes an
// item. `columns` must be above 0.
template <class Item>
void PadToFullRows(std::vector<Item>& list, size_t columns, size_t rows,
                   const std::type_identity_t<Item>& placeholder = {})
{
    const size_t begun = (list.size() + columns - 1) / columns;
    list.resize(std::max(begun, rows) * columns, placeholder);
}
