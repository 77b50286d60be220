#pragma once
#include <compare>
#include <cstdint>

// A duration, which may be negative.
struct TimeSpan {
    // One tick is 100 nanoseconds.
    int64_t ticks = 0;

    static constexpr TimeSpan OfMilliseconds(int64_t count) { return {count * 10'000}; }

    static constexpr TimeSpan OfSeconds(double count) { return {static_cast<int64_t>(count * 1e7)}; }

    static constexpr TimeSpan OfMinutes(int64_t count) { return {count * 600'000'000}; }

    static constexpr TimeSpan OfHours(int64_t count) { return {count * 36'000'000'000}; }

    static constexpr TimeSpan OfDays(int64_t count) { return {count * 864'000'000'000}; }

    // Days, Hours, Minutes and Seconds are the components of the duration: 90 seconds are 1 minute and 30 seconds. The
    // components of a negative duration are negative or 0.
    constexpr int32_t Days() const { return static_cast<int32_t>(ticks / OfDays(1).ticks); }

    constexpr int32_t Hours() const { return static_cast<int32_t>(ticks / OfHours(1).ticks % 24); }

    constexpr int32_t Minutes() const { return static_cast<int32_t>(ticks / OfMinutes(1).ticks % 60); }

    constexpr int32_t Seconds() const { return static_cast<int32_t>(TotalSeconds() % 60); }

    // Returns the whole duration in seconds, truncated towards zero.
    constexpr int64_t TotalSeconds() const { return ticks / 10'000'000; }

    constexpr TimeSpan operator-() const { return {-ticks}; }

    auto operator<=>(const TimeSpan&) const = default;
};

// A date and time of day, from the year 1 to the end of 9999.
struct DateTime {
    // Local means the server's time zone, never the device's.
    enum class Kind : int32_t { Unspecified, Utc, Local };

    // The number of 100-nanosecond ticks since 0001-01-01 00:00.
    int64_t ticks = 0;
    Kind kind = Kind::Unspecified;

    int32_t Year() const;
    int32_t Month() const;     // 1 to 12
    int32_t Day() const;       // 1 to 31
    int32_t DayOfYear() const; // 1 to 366
    int32_t DayOfWeek() const; // 0 (Sunday) to 6 (Saturday)

    constexpr int32_t Hour() const { return TimeSpan{ticks}.Hours(); }

    constexpr int32_t Minute() const { return TimeSpan{ticks}.Minutes(); }

    constexpr int32_t Second() const { return TimeSpan{ticks}.Seconds(); }

    // Adding or subtracting a duration keeps the kind, and saturates at the ends of the calendar.
    DateTime operator+(TimeSpan span) const;

    DateTime operator-(TimeSpan span) const { return *this + -span; }

    // Differences and comparisons ignore the kind, so convert both sides to one time zone first.
    constexpr TimeSpan operator-(DateTime other) const { return {ticks - other.ticks}; }

    constexpr bool operator==(DateTime other) const { return ticks == other.ticks; }

    constexpr auto operator<=>(DateTime other) const { return ticks <=> other.ticks; }
};
