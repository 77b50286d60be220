#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

// Takes apart the text columns that hold lists. The results point into the text that was given.
namespace TableData {
// Empty pieces are kept, so there is always at least one.
std::vector<std::string_view> SplitColumn(std::string_view text, char separator);

// Removes the white space at both ends.
std::string_view TrimColumn(std::string_view text);

// Returns 0 for a text that is no integer.
int32_t IntOrZero(std::string_view text);
} // namespace TableData
