#pragma once
#include "core/ids.h"
#include "core/time/DateTimeExts.h"

// Windows of time. A window includes its start and excludes its end; the present is that of the server.
namespace Ombrine::Tools {
constexpr bool IsBeetweenDateTime(DateTime now, DateTime from, DateTime to)
{
    return from <= now && now < to;
}

inline bool IsBeetweenDateTime(DateTime from, DateTime to)
{
    return IsBeetweenDateTime(DateTimeExts::ServerTimeNow(), from, to);
}

// A window of hours doesn't reach across midnight: from 22 to 2 is never open.
inline bool IsBeetweenDateTime(int32_t hourFrom, int32_t hourEnd)
{
    const int32_t hour = DateTimeExts::ServerTimeNow().Hour();
    return hourFrom <= hour && hour < hourEnd;
}

// Whether `to` is still to come.
inline bool IsInDateTime_Now(DateTime to)
{
    return DateTimeExts::ServerTimeNow() < to;
}

// Converts DateTime::DayOfWeek, where Sunday is 0, to the days of rules and settings, where Sunday is 1.
constexpr DayOfWeek GetDayOfWeek(int32_t day)
{
    return static_cast<DayOfWeek>(day + 1);
}
} // namespace Ombrine::Tools
