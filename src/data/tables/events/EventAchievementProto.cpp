#include "data/tables/events/EventAchievementProto.h"

#include "core/text/StringFormatter.h"
#include "core/time/DateTimeExts.h"

namespace TAV::Table::Protocol {
std::string EventAchievementProto::Name() const
{
    return FormatTag(eventName);
}

std::string EventAchievementProto::Desc() const
{
    return FormatTag(eventDesc);
}

DateTime EventAchievementProto::OpenTime() const
{
    return DateTimeExts::ToDateTime(startDateTime);
}

DateTime EventAchievementProto::CloseTime() const
{
    return DateTimeExts::ToDateTime(endDateTime);
}

bool EventAchievementProto::IsOpen() const
{
    return DateTimeExts::IsInServerTime(OpenTime(), CloseTime());
}
} // namespace TAV::Table::Protocol
