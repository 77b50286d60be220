#include "data/tables/items/ControllerStatProto.h"

#include "core/text/StringFormatter.h"

namespace TAV::Table::Protocol {
// --- Nothing calls these yet ---

std::string ControllerStatProto::Name() const
{
    return FormatTag(statName);
}

std::string ControllerStatProto::ShortName() const
{
    return FormatTag(statShortName);
}
} // namespace TAV::Table::Protocol
