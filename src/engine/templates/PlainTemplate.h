#pragma once
// What templates that are read from files borrow from plain templates. See Template::Plain.
#include "engine/templates/TemplateParts.h"

namespace engine::internal {
// Turns the name of a field, method or class into words for a player: "m_txtTokenID" gives "Token ID".
std::string CaptionOf(std::string_view name);

// Gives a part that a template file lacks the look that it would have in a plain template.
void DressPart(const Part& part);
} // namespace engine::internal
