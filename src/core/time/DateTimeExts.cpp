#include "core/time/DateTimeExts.h"

#include "core/text/StringFormatter.h"
#include "engine/system/Application.h"

#include <ctime>

static const bool s_resetsDateTimeExts = OnReset([] { DateTimeExts::m_serverTimeOffset = {}; });

void DateTimeExts::SetServerTimeOffset(int64_t hours)
{
    m_serverTimeOffset = TimeSpan::OfHours(std::clamp<int64_t>(hours, -24, 24));
}

DateTime DateTimeExts::ToDateTime(int64_t unixMilliseconds)
{
    if (unixMilliseconds == 0)
        return kZeroTime;
    constexpr int64_t furthest = TimeSpan::OfDays(10'000 * 366).ticks / 10'000;
    const TimeSpan sinceEpoch = TimeSpan::OfMilliseconds(std::clamp(unixMilliseconds, -furthest, furthest));
    return DateTime{kUnixEpochTicks, DateTime::Kind::Local} + TimeSpan{sinceEpoch.ticks + m_serverTimeOffset.ticks};
}

DateTime DateTimeExts::ToDeviceTime(DateTime time)
{
    const std::time_t seconds = ToUnixEpoch(time).TotalSeconds();
    std::tm local{};
    localtime_r(&seconds, &local);
    return kUnixEpochOrigin + TimeSpan::OfMilliseconds((seconds + local.tm_gmtoff) * 1000);
}

TimeSpan DateTimeExts::ToUnixEpoch(DateTime time)
{
    return time - (time.kind == DateTime::Kind::Local ? kUnixEpochOrigin + m_serverTimeOffset : kUnixEpochOrigin);
}

namespace {
struct Rest {
    int32_t days, hours, minutes, seconds;
};

struct Tags {
    std::string_view day, hour, minute, second, end;
};

// Told by its largest part, which comes first among the arguments; the smaller ones follow.
std::string Tell(const Rest& left, const Tags& tags)
{
    const auto& [d, h, m, s] = left;
    if (d >= 1)
        return FormatTag(tags.day, d, h, m);
    if (h >= 1)
        return FormatTag(tags.hour, h, m);
    if (m >= 1)
        return FormatTag(tags.minute, m, s);
    return FormatTag(s >= 1 ? tags.second : tags.end, s);
}

Rest RestOf(TimeSpan span)
{
    return {span.Days(), span.Hours(), span.Minutes(), span.Seconds()};
}
} // namespace

std::string DateTimeExts::GetCommonRemainTime(TimeSpan left)
{
    return Tell(RestOf(left),
                {"System.Corvane.Common.Remain.Day.01.Name", "System.Corvane.Common.Remain.Hour.01.Name",
                 "System.Corvane.Common.Remain.Minute.01.Name", "System.Corvane.Common.Remain.Second.01.Name",
                 "System.Corvane.Common.Remain.End.01.Name"});
}

std::string DateTimeExts::GetRemainTime(TimeSpan left)
{
    constexpr std::string_view second = "System.Corvane.CurrencyExchange.Common.Remain.Second.Name";
    return Tell(RestOf(left), {"System.Corvane.CurrencyExchange.Common.Remain.Day.Name",
                               "System.Corvane.CurrencyExchange.Common.Remain.Hour.Name",
                               "System.Corvane.CurrencyExchange.Common.Remain.Minute.Name", second, second});
}

std::string DateTimeExts::GetRemainTimeShortString(TimeSpan left)
{
    Rest rest = RestOf(left);
    if (rest.days >= 1)
        rest.hours = std::max(rest.hours, 1);
    rest.seconds = std::max(rest.seconds, 0);
    constexpr std::string_view second = "System.Corvane.Stamina.Second";
    return Tell(rest, {"System.Corvane.ReservedStamina.Day", "System.Corvane.ReservedStamina.Time",
                       "System.Corvane.Stamina.Time", second, second});
}

std::string DateTimeExts::ToReadableStringTime(TimeSpan left)
{
    if (left < TimeSpan::OfSeconds(1))
        return StringFormatter::ByTag("System.Corvane.Lobby.Season.Remain.End.Name");
    return Tell(RestOf(left), {"System.Corvane.Lobby.Season.Remain.Day.Name",
                               "System.Corvane.Lobby.Season.Remain.Hour.Name",
                               "System.Corvane.Lobby.Season.Remain.Minute.Name",
                               "System.Corvane.Lobby.Season.Remain.Second.Name",
                               {}});
}

// --- Nothing calls these yet ---

int64_t DateTimeExts::ServerTimeToLocalSeconds(DateTime time)
{
    return TimeSpan{time.ticks - kUnixEpochTicks - m_serverTimeOffset.ticks}.TotalSeconds();
}

DateTime DateTimeExts::UtcToServerLocal(DateTime time)
{
    if (time.kind == DateTime::Kind::Local)
        return time;
    return DateTime{time.ticks, DateTime::Kind::Local} + m_serverTimeOffset;
}

DateTime DateTimeExts::ServerLocalToUtc(DateTime time)
{
    if (time.kind == DateTime::Kind::Utc)
        return time;
    return DateTime{time.ticks, DateTime::Kind::Utc} - m_serverTimeOffset;
}

std::string DateTimeExts::ToReadableStringTimeLimit(TimeSpan left)
{
    if (left >= TimeSpan::OfSeconds(1))
        left = std::max(left, TimeSpan::OfMinutes(1));
    constexpr std::string_view minute = "System.ItemTimeLimit.ItemInfo.LimitTime.Text04.Name";
    return Tell(RestOf(left), {"System.ItemTimeLimit.ItemInfo.LimitTime.Text02.Name",
                               "System.ItemTimeLimit.ItemInfo.LimitTime.Text03.Name", minute, minute,
                               "System.ItemTimeLimit.ItemInfo.LimitTime.Text05.Name"});
}
