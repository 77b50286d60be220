#include "core/time/DateTime.h"

#include <algorithm>
#include <chrono>

using namespace std::chrono;

static constexpr sys_days FirstDay = year(1) / 1 / 1;
static constexpr int64_t LastTick = TimeSpan::OfDays((sys_days(year(10000) / 1 / 1) - FirstDay).count()).ticks - 1;

static sys_days DayOf(DateTime time)
{
    return FirstDay + days(TimeSpan{time.ticks}.Days());
}

static year_month_day DateOf(DateTime time)
{
    return DayOf(time);
}

int32_t DateTime::Year() const
{
    return static_cast<int32_t>(DateOf(*this).year());
}

int32_t DateTime::Month() const
{
    return static_cast<int32_t>(static_cast<uint32_t>(DateOf(*this).month()));
}

int32_t DateTime::Day() const
{
    return static_cast<int32_t>(static_cast<uint32_t>(DateOf(*this).day()));
}

int32_t DateTime::DayOfYear() const
{
    return static_cast<int32_t>((DayOf(*this) - sys_days(DateOf(*this).year() / 1 / 1)).count()) + 1;
}

int32_t DateTime::DayOfWeek() const
{
    return static_cast<int32_t>(weekday(DayOf(*this)).c_encoding());
}

DateTime DateTime::operator+(TimeSpan span) const
{
    const int64_t most = LastTick - ticks, least = -ticks;
    return {ticks + std::clamp(span.ticks, least, most), kind};
}
