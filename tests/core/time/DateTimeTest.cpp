#include "core/text/Global.h"
#include "core/text/StringFormatter.h"
#include "core/time/DateTimeExts.h"

#include <gtest/gtest.h>

using Exts = DateTimeExts;

namespace {
// The server's clock stands at noon of 2024-02-29, nine hours ahead of UTC.
struct DateTimeTest : testing::Test {
    DateTimeTest()
    {
        Exts::SetServerTimeOffset(9);
        Exts::ServerTimeNow = [this] { return m_now; };
    }

    ~DateTimeTest() override
    {
        Exts::ServerTimeNow = [] { return Exts::kZeroTime; };
        Exts::SetServerTimeOffset(0);
        StringFormatter::ByTag = m_before;
    }

    const DateTime m_now = Exts::kUnixEpochOrigin + TimeSpan::OfDays(19782) + TimeSpan::OfHours(12);
    decltype(StringFormatter::ByTag) m_before = StringFormatter::ByTag;
};
} // namespace

TEST_F(DateTimeTest, HasACalendar)
{
    struct Case {
        int64_t days;
        int32_t year, month, day, dayOfYear, dayOfWeek;
    };

    const Case cases[] = {
        {-719162, 1, 1, 1, 1, 1},          {0, 1970, 1, 1, 1, 4},
        {19782, 2024, 2, 29, 60, 4},       {20088, 2024, 12, 31, 366, 2},
        {9'999'999, 9999, 12, 31, 365, 5},
    };
    for (const Case& c : cases) {
        const DateTime time = Exts::kUnixEpochOrigin + TimeSpan::OfDays(c.days) + TimeSpan::OfMinutes(1);
        EXPECT_EQ((std::array{time.Year(), time.Month(), time.Day(), time.DayOfYear(), time.DayOfWeek()}),
                  (std::array{c.year, c.month, c.day, c.dayOfYear, c.dayOfWeek}));
    }
}

TEST_F(DateTimeTest, TheServersTimesAreOfItsPlace)
{
    struct Case {
        int64_t milliseconds;
        const char* text;
    };

    const Case cases[] = {
        {0, "0001-01-01T00:00:00"},         {1, "1970-01-01T09:00:00"},         {-86'400'000, "1969-12-31T09:00:00"},
        {INT64_MAX, "9999-12-31T23:59:59"}, {INT64_MIN, "0001-01-01T00:00:00"},
    };
    for (const Case& c : cases)
        EXPECT_EQ(Ombrine::Global::DateTime::ToString(Exts::ToDateTime(c.milliseconds), "s"), c.text);

    EXPECT_TRUE(Exts::IsZeroTime(Exts::ToDateTime(0)));
    EXPECT_EQ(Exts::ServerTimeToLocalSeconds(Exts::ToDateTime(1)), 0);
    EXPECT_EQ(Exts::ServerTimeToLocalSeconds(Exts::ToDateTime(-1'700'000'001'999)), -1'700'000'001);
    const DateTime local = Exts::UtcToServerLocal(Exts::kUnixEpochOrigin);
    EXPECT_EQ(local.Hour(), 9);
    EXPECT_EQ(Exts::UtcToServerLocal(local), local);
    EXPECT_EQ(Exts::ServerLocalToUtc(local), Exts::kUnixEpochOrigin);
    EXPECT_EQ(Exts::ToUnixEpoch(local), TimeSpan());
    EXPECT_EQ(Exts::ToUnixEpoch({local.ticks}), TimeSpan::OfHours(9));
}

TEST_F(DateTimeTest, ThePlayersClockHasAZoneAndASummerTimeOfItsOwn)
{
    setenv("TZ", "EST5EDT,M3.2.0,M11.1.0", 1);
    tzset();
    const auto shown = [](int64_t hours) {
        const DateTime time = Exts::ToDateTime(TimeSpan::OfHours(hours).TotalSeconds() * 1000);
        return Ombrine::Global::DateTime::ToString(Exts::ToDeviceTime(time), "s");
    };
    constexpr int64_t NewYear = 19723 * 24; // of 2024
    EXPECT_EQ(shown(NewYear + 4), "2023-12-31T23:00:00");
    EXPECT_EQ(shown(NewYear + 182 * 24 + 4), "2024-07-01T00:00:00");
    unsetenv("TZ");
    tzset();
}

TEST_F(DateTimeTest, WindowsOpenAndClose)
{
    const DateTime before = m_now - TimeSpan{1}, after = m_now + TimeSpan{1};
    EXPECT_TRUE(Exts::IsInServerTime(m_now, after));
    EXPECT_FALSE(Exts::IsInServerTime(before, m_now));
    EXPECT_TRUE(Exts::IsOpenTime(before));
    EXPECT_FALSE(Exts::IsOpenTime(m_now));
    EXPECT_TRUE(Exts::IsTimePassed(m_now));
    EXPECT_FALSE(Exts::IsTimePassed(after));
    EXPECT_EQ(Exts::GetRemainTime(before), TimeSpan{-1});
    Exts::ServerTimeNow = [] { return Exts::kZeroTime; };
    EXPECT_TRUE(Exts::IsOpenTime(Exts::kZeroTime));
    EXPECT_TRUE(Exts::IsTimePassed(Exts::kZeroTime));
}

TEST_F(DateTimeTest, TellsWhatRemains)
{
    StringFormatter::ByTag = [](std::string_view tag) {
        const bool hasOne =
            tag.find("Second") != tag.npos || tag.find("End") != tag.npos || tag.find("Text05") != tag.npos;
        return std::string(tag) + (hasOne ? " {0}" : " {0} {1}");
    };
    const std::string common = "System.Corvane.Common.Remain.", season = "System.Corvane.Lobby.Season.Remain.";
    const std::string limit = "System.ItemTimeLimit.ItemInfo.LimitTime.",
                      exchange = "System.Corvane.CurrencyExchange.Common.Remain.";

    struct Case {
        std::string (*tell)(TimeSpan);
        int64_t seconds;
        std::string text;
    };

    const Case cases[] = {
        {Exts::GetCommonRemainTime, 86400, common + "Day.01.Name 1 0"},
        {Exts::GetCommonRemainTime, 86399, common + "Hour.01.Name 23 59"},
        {Exts::GetCommonRemainTime, 61, common + "Minute.01.Name 1 1"},
        {Exts::GetCommonRemainTime, 59, common + "Second.01.Name 59"},
        {Exts::GetCommonRemainTime, -5, common + "End.01.Name -5"},
        {Exts::GetRemainTime, 3 * 86400 + 7200, exchange + "Day.Name 3 2"},
        {Exts::GetRemainTime, -5, exchange + "Second.Name -5"},
        {Exts::GetRemainTimeShortString, 86400, "System.Corvane.ReservedStamina.Day 1 1"},
        {Exts::GetRemainTimeShortString, 3600, "System.Corvane.ReservedStamina.Time 1 0"},
        {Exts::GetRemainTimeShortString, 90, "System.Corvane.Stamina.Time 1 30"},
        {Exts::GetRemainTimeShortString, -5, "System.Corvane.Stamina.Second 0"},
        {Exts::ToReadableStringTime, 7200, season + "Hour.Name 2 0"},
        {Exts::ToReadableStringTime, 0, season + "End.Name {0}"},
        {Exts::ToReadableStringTimeLimit, 30, limit + "Text04.Name 1 0"},
        {Exts::ToReadableStringTimeLimit, 7200, limit + "Text03.Name 2 0"},
        {Exts::ToReadableStringTimeLimit, -5, limit + "Text05.Name -5"},
    };
    for (const Case& c : cases)
        EXPECT_EQ(c.tell(TimeSpan::OfSeconds(c.seconds)), c.text);
}
