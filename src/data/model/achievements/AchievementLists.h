#pragma once
#include <algorithm>
#include <memory>
#include <tuple>
#include <vector>

// Drops the unused rows of achievements or groups, and puts the others in the order in which they are shown.
template <class Row>
std::vector<const Row*> InDisplayOrder(std::vector<const Row*> rows)
{
    std::erase_if(rows, [](const Row* row) { return row->unused == 1; });
    std::ranges::stable_sort(rows, {}, [](const Row* row) { return std::tuple(row->order, row->index()); });
    return rows;
}

// Wraps the entries in cells and cuts them into the lines of a scrolling list. No entries give one empty line.
template <class Cell, class Entry>
std::vector<std::vector<Cell>> CutIntoLines(const std::vector<std::shared_ptr<Entry>>& entries, size_t splitCount)
{
    std::vector<std::vector<Cell>> lines(1);
    for (const std::shared_ptr<Entry>& entry : entries) {
        if (lines.back().size() == splitCount)
            lines.emplace_back();
        lines.back().push_back({entry});
    }
    return lines;
}
