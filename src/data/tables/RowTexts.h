#pragma once
#include <string>
#include <string_view>

namespace TAV::Table::Protocol {
// Returns the text of `tag`. When there is a `substituteTag`, its text fills the placeholder {0}.
std::string TextWithSubstitute(std::string_view tag, std::string_view substituteTag);
} // namespace TAV::Table::Protocol
