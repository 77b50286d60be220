#pragma once
#include <cstdint>

// The days and weeks by which the servers count, in milliseconds since 1970.
namespace peers {
constexpr int64_t Day = 86'400'000;
constexpr int64_t Week = 7 * Day;

// A week begins on Monday.
constexpr int64_t StartOfWeek(int64_t time)
{
    constexpr int64_t FirstMonday = 4 * Day;
    return time - (time - FirstMonday) % Week;
}
} // namespace peers
