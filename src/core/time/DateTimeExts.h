#pragma once
#include "core/time/DateTime.h"

#include <functional>
#include <string>

// Converts and describes times by the server's clock and time zone. The game doesn't go by the device's, except for
// what it shows through ToDeviceTime.
struct DateTimeExts {
    static constexpr int64_t kUnixEpochTicks = 621355968000000000;
    static constexpr DateTime kUnixEpochOrigin{kUnixEpochTicks, DateTime::Kind::Utc};

    // Stands for a time that is not set.
    static constexpr DateTime kZeroTime{0, DateTime::Kind::Local};

    // How far the server's time zone is ahead of UTC. The offset is 0 until sign-in sets it.
    static inline TimeSpan m_serverTimeOffset;

    // Clamps `hours` to the range -24 to 24.
    static void SetServerTimeOffset(int64_t hours);

    // Returns the server's current local time. The game installs this function; until then it returns kZeroTime.
    static inline std::function<DateTime()> ServerTimeNow = [] { return kZeroTime; };

    // Converts a Unix timestamp to the server's local time. A timestamp of 0 gives kZeroTime.
    static DateTime ToDateTime(int64_t unixMilliseconds);

    // Converts a time to what the clock of the player's device shows then.
    static DateTime ToDeviceTime(DateTime time);

    // Returns the time since the Unix epoch. A time of unspecified kind counts as UTC.
    static TimeSpan ToUnixEpoch(DateTime time);

    static bool IsZeroTime(DateTime time) { return time == kZeroTime; }

    // Tells whether the server's time lies in the window, which includes `start` and excludes `end`.
    static bool IsInServerTime(DateTime start, DateTime end)
    {
        return start <= ServerTimeNow() && ServerTimeNow() < end;
    }

    // Tells whether `start` is in the past or not set.
    static bool IsOpenTime(DateTime start) { return IsZeroTime(start) || start < ServerTimeNow(); }

    static bool IsTimePassed(DateTime time) { return time <= ServerTimeNow(); }

    // The result is negative once `time` has passed.
    static TimeSpan GetRemainTime(DateTime time) { return time - ServerTimeNow(); }

    // Describes a remaining time in the player's language, starting with its largest unit. With less than a second
    // left, the text says that the time is over.
    static std::string GetCommonRemainTime(TimeSpan left);

    // Describes the time left for a currency exchange. There is no special text for the end.
    static std::string GetRemainTime(TimeSpan left);

    // Describes the time until fatigue points are restored, which the player knows as stamina. A negative time shows as
    // 0 seconds.
    static std::string GetRemainTimeShortString(TimeSpan left);

    // Describes the time left in a season, or says that the season has ended.
    static std::string ToReadableStringTime(TimeSpan left);

    // Nothing calls these yet.

    // Converts the server's local time to a Unix timestamp in seconds.
    static int64_t ServerTimeToLocalSeconds(DateTime time);

    // These return a time unchanged when it already has the target kind.
    static DateTime UtcToServerLocal(DateTime time);
    static DateTime ServerLocalToUtc(DateTime time);

    // Describes the time until an item expires. The last minute shows as one full minute.
    static std::string ToReadableStringTimeLimit(TimeSpan left);
};
