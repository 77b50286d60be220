#include "data/tables/events/EventPageProto.h"

#include "core/text/StringFormatter.h"

namespace TAV::Table::Protocol {
std::string EventPageProto::TabName() const
{
    return FormatTag(eventTapName);
}
} // namespace TAV::Table::Protocol
