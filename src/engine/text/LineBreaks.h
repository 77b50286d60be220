#pragma once
#include <cstdint>
#include <span>
#include <string_view>

namespace engine {
// Finds the places in a text of UTF-8 where a new line may begin, in bytes from its start, in rising order.
// They follow the customs of each script: Chinese and Japanese lines break between most characters but never begin with
// closing punctuation, Thai lines break between words, and all others at spaces and hyphens.
// The places hold until the next call.
std::span<const size_t> FindLineBreaks(std::string_view text);
} // namespace engine
