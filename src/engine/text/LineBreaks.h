#pragma once
#include <cstdint>
#include <span>
#include <string_view>

namespace engine {
// Finds the places in a text of UTF-8 where a new line may begin, in bytes from its start, in rising order.
// They follow the customs of each script: Japanese lines break between phrases, Chinese and Thai lines between words,
// and all others at spaces and hyphens, but not before a dash. The places hold until the next call.
std::span<const size_t> FindLineBreaks(std::string_view text);
} // namespace engine
