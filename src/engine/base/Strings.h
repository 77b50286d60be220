#pragma once
#include <string>
#include <string_view>

// Small operations on names and paths.
namespace engine::internal {
// Changes ASCII letters only.
std::string LowerCase(std::string_view text);

// The part behind the last "/", or the whole path when it has none.
std::string_view LastPart(std::string_view path);
} // namespace engine::internal
