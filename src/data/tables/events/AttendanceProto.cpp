#include "data/tables/events/AttendanceProto.h"

#include "core/text/StringFormatter.h"
#include "core/time/DateTimeExts.h"

namespace TAV::Table::Protocol {
std::string AttendanceProto::Name() const
{
    return FormatTag(attendanceNameTag);
}

std::string AttendanceProto::Desc() const
{
    return FormatTag(attendanceNameTag2);
}

DateTime AttendanceProto::OpenTime() const
{
    return DateTimeExts::ToDateTime(openTime);
}

DateTime AttendanceProto::CloseTime() const
{
    return DateTimeExts::ToDateTime(extraEndTime != 0 ? extraEndTime : closeTime);
}

bool AttendanceProto::IsOpen() const
{
    return DateTimeExts::IsInServerTime(OpenTime(), CloseTime());
}
} // namespace TAV::Table::Protocol
