#include "data/tables/RowTexts.h"

#include "core/text/StringFormatter.h"

namespace TAV::Table::Protocol {
std::string TextWithSubstitute(std::string_view tag, std::string_view substituteTag)
{
    const std::string text = StringFormatter::ByTag(tag);
    return substituteTag.empty() ? text : core::FormatForPlayer(text, StringFormatter::ByTag(substituteTag));
}
} // namespace TAV::Table::Protocol
