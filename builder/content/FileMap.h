#pragma once
#include <map>
#include <string>

namespace builder {
// The bytes of files by their relative paths.
using FileMap = std::map<std::string, std::string>;
} // namespace builder
