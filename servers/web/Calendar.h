#pragma once
#include <chrono>
#include <cstdint>

// The days, weeks and months by which the servers count, in milliseconds since 1970.
namespace servers {
constexpr int64_t Day = 86'400'000;
constexpr int64_t Week = 7 * Day;

// A week begins on Monday.
constexpr int64_t StartOfWeek(int64_t time)
{
    constexpr int64_t FirstMonday = 4 * Day;
    return time - (time - FirstMonday) % Week;
}

constexpr int64_t StartOfMonth(int64_t time)
{
    using namespace std::chrono;
    const year_month_day date{sys_days(days(time / Day))};
    return sys_days(date.year() / date.month() / 1).time_since_epoch().count() * Day;
}

constexpr int64_t StartOfNextMonth(int64_t time)
{
    return StartOfMonth(StartOfMonth(time) + 31 * Day);
}
} // namespace servers
