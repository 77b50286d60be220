#pragma once
#include <string>
#include <vector>

namespace builder {
class Draft;

// Compares the components of all templates and scenes with their classes. Throws ContentError for a member that the
// class lacks, a plain value of the wrong type, or a material's colour that can't be read. Returns one warning for each
// class that is not registered in the running program, whose components are left unchecked.
std::vector<std::string> CheckComponents(const Draft& draft);
} // namespace builder
