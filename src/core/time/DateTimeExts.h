#pragma once
#include "core/time/DateTime.h"

#include <functional>
#include <string>

// The game runs by the server's clock and its calendar, not by the device's.
struct DateTimeExts {
    static constexpr int64_t kUnixEpochTicks = 621355968000000000;
    static constexpr DateTime kUnixEpochOrigin{kUnixEpochTicks, DateTime::Kind::Utc};
    static constexpr DateTime kZeroTime{0, DateTime::Kind::Local}; // stands for no time

    static inline TimeSpan m_serverTimeOffset; // from UTC; the sign-in tells it
    static void SetServerTimeOffset(int64_t hours);
    // The game keeps the server's clock and puts it here.
    static inline std::function<DateTime()> ServerTimeNow = [] { return kZeroTime; };

    static DateTime ToDateTime(int64_t unixMilliseconds);   // 0: no time
    static int64_t ServerTimeToLocalSeconds(DateTime time); // its way back, in seconds
    static DateTime UtcToServerLocal(DateTime time);
    static DateTime ServerLocalToUtc(DateTime time);
    static TimeSpan ToUnixEpoch(DateTime time); // how long after 1970 began

    static bool IsZeroTime(DateTime time) { return time == kZeroTime; }

    static bool IsInServerTime(DateTime start, DateTime end)
    {
        return start <= ServerTimeNow() && ServerTimeNow() < end;
    }

    static bool IsOpenTime(DateTime start) { return IsZeroTime(start) || start < ServerTimeNow(); }

    static bool IsTimePassed(DateTime time) { return time <= ServerTimeNow(); }

    static TimeSpan GetRemainTime(DateTime time) { return time - ServerTimeNow(); } // negative once it has passed

    // What remains, in the player's language.
    static std::string GetCommonRemainTime(TimeSpan left);
    static std::string GetRemainTime(TimeSpan left);             // of an exchange
    static std::string GetRemainTimeShortString(TimeSpan left);  // until action points are back
    static std::string ToReadableStringTime(TimeSpan left);      // of a season
    static std::string ToReadableStringTimeLimit(TimeSpan left); // of an item; the last minute counts as one
};
