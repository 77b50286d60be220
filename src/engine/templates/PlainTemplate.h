#pragma once
// What templates from files need of those from a class alone.
#include "engine/templates/TemplateParts.h"

namespace engine::internal {
// A field, method or class as a player reads it: "m_txtTokenID" is "Token ID".
std::string CaptionOf(std::string_view name);
// Gives a part that a file lacks the look that it has in a plain template.
void DressPart(const Part& part);
} // namespace engine::internal
