#include "data/tables/events/EventAttendanceProto.h"

#include "core/text/StringFormatter.h"

namespace TAV::Table::Protocol {
// --- Nothing calls these yet ---

std::string EventAttendanceProto::FinalRewardTitleText() const
{
    return FormatTag(finalRewardTag);
}
} // namespace TAV::Table::Protocol
