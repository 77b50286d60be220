#pragma once
#include <algorithm>
#include <type_traits>
#include <vector>

// Fills a list up with a placeholder: its grid shows whole rows only, and at least `rows` of them.
template <class Item>
void PadToFullRows(std::vector<Item>& list, size_t columns, size_t rows,
                   const std::type_identity_t<Item>& placeholder = {})
{
    const size_t begun = (list.size() + columns - 1) / columns;
    list.resize(std::max(begun, rows) * columns, placeholder);
}
