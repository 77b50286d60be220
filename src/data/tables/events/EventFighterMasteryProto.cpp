#include "data/tables/events/EventFighterMasteryProto.h"

#include "core/text/StringFormatter.h"
#include "core/time/DateTimeExts.h"

namespace TAV::Table::Protocol {
std::string EventFighterMasteryProto::Name() const
{
    return FormatTag(eventName);
}

std::string EventFighterMasteryProto::Desc() const
{
    return FormatTag(eventDesc);
}

DateTime EventFighterMasteryProto::OpenTime() const
{
    return DateTimeExts::ToDateTime(startDateTime);
}

DateTime EventFighterMasteryProto::CloseTime() const
{
    return DateTimeExts::ToDateTime(endDateTime);
}

bool EventFighterMasteryProto::IsOpen() const
{
    return DateTimeExts::IsInServerTime(OpenTime(), CloseTime());
}
} // namespace TAV::Table::Protocol
