#pragma once
#include <compare>
#include <cstdint>

// A length of time. Of a negative one all parts are negative.
struct TimeSpan {
    int64_t ticks = 0; // of 100 ns

    static constexpr TimeSpan OfMilliseconds(int64_t count) { return {count * 10'000}; }

    static constexpr TimeSpan OfSeconds(double count) { return {static_cast<int64_t>(count * 1e7)}; }

    static constexpr TimeSpan OfMinutes(int64_t count) { return {count * 600'000'000}; }

    static constexpr TimeSpan OfHours(int64_t count) { return {count * 36'000'000'000}; }

    static constexpr TimeSpan OfDays(int64_t count) { return {count * 864'000'000'000}; }

    // Its parts: 90 seconds are 1 minute and 30 seconds.
    constexpr int32_t Days() const { return static_cast<int32_t>(ticks / OfDays(1).ticks); }

    constexpr int32_t Hours() const { return static_cast<int32_t>(ticks / OfHours(1).ticks % 24); }

    constexpr int32_t Minutes() const { return static_cast<int32_t>(ticks / OfMinutes(1).ticks % 60); }

    constexpr int32_t Seconds() const { return static_cast<int32_t>(TotalSeconds() % 60); }

    constexpr int64_t TotalSeconds() const { return ticks / 10'000'000; } // whole ones of all of it

    constexpr TimeSpan operator-() const { return {-ticks}; }

    auto operator<=>(const TimeSpan&) const = default;
};

// A moment of the calendar, from the year 1 to the end of 9999.
struct DateTime {
    enum class Kind : int32_t { Unspecified, Utc, Local }; // Local: of the server's place, never of the device's

    int64_t ticks = 0; // of 100 ns, since 0001-01-01 00:00
    Kind kind = Kind::Unspecified;

    int32_t Year() const;
    int32_t Month() const;
    int32_t Day() const;
    int32_t DayOfYear() const; // from 1
    int32_t DayOfWeek() const; // 0 Sunday to 6 Saturday

    constexpr int32_t Hour() const { return TimeSpan{ticks}.Hours(); }

    constexpr int32_t Minute() const { return TimeSpan{ticks}.Minutes(); }

    constexpr int32_t Second() const { return TimeSpan{ticks}.Seconds(); }

    // Stay within the calendar and keep the kind.
    DateTime operator+(TimeSpan span) const;

    DateTime operator-(TimeSpan span) const { return *this + -span; }

    constexpr TimeSpan operator-(DateTime other) const { return {ticks - other.ticks}; }

    // Whatever the kinds.
    constexpr bool operator==(DateTime other) const { return ticks == other.ticks; }

    constexpr auto operator<=>(DateTime other) const { return ticks <=> other.ticks; }
};
