#pragma once
#include <algorithm>
#include <memory>
#include <vector>

// Returns the first record whose member or member function `key` gives `value`, or null.
template <class Record, class Value, class Key>
std::shared_ptr<Record> FindShared(const std::vector<std::shared_ptr<Record>>& records, const Value& value, Key key)
{
    const auto found = std::ranges::find(records, value, key);
    return found != records.end() ? *found : nullptr;
}
