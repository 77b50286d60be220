#include "core/text/Global.h"
#include "core/time/DateTime.h"
#include "core/time/DateTimeExts.h"

#include <stdexcept>

#include <gtest/gtest.h>

using Ombrine::Global;

TEST(Global, ReadsNumbers)
{
    struct Case {
        const char* text;
        int32_t style;
        std::optional<int32_t> whole;
        std::optional<float> real;
    };

    constexpr int32_t whole = NumberStyles::Integer, real = NumberStyles::Float;
    const Case cases[] = {
        {" -12\t", whole, -12, -12.0f},
        {"1.5", whole, {}, {}},
        {"1,234.5", real, {}, 1234.5f},
        {"1,234.0", real, 1234, 1234.0f},
        {"1.5e2", real, 150, 150.0f},
        {"2147483648", real, {}, 2147483648.0f},
        {"1e50", real, {}, {}},
        {"12-", real, {}, {}},
        {"12-", real | NumberStyles::TrailingSign, -12, -12.0f},
        {"(12)", real | NumberStyles::Parentheses, -12, -12.0f},
        {"1,000", NumberStyles::Thousands, 1000, 1000.0f},
        {"-1,000", NumberStyles::Thousands, {}, {}},
        {" 1", NumberStyles::Thousands, {}, {}},
        {"", real, {}, {}},
        {"-", real, {}, {}},
        {"1e", real, {}, {}},
        {"nan", real, {}, {}},
        {"0x10", real, {}, {}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.text);
        int32_t asWhole = 7;
        float asReal = 7;
        EXPECT_EQ(Global::TryParseInt(c.text, c.style, asWhole), c.whole.has_value());
        EXPECT_EQ(asWhole, c.whole.value_or(0));
        EXPECT_EQ(Global::TryParseFloat(c.text, c.style, asReal), c.real.has_value());
        EXPECT_EQ(asReal, c.real.value_or(0));
    }
    EXPECT_EQ(Global::ParseFloat("1e-60"), 0);
    EXPECT_EQ(Global::ParseLong("9223372036854775807"), INT64_MAX);
    EXPECT_EQ(Global::ParseInt("FFFFFFFF", NumberStyles::Hexadecimal), -1);
    EXPECT_THROW(Global::ParseInt("12x"), std::invalid_argument);
    EXPECT_THROW(Global::ParseInt("2147483648"), std::out_of_range);
}

TEST(Global, WritesDates)
{
    constexpr DateTime time{638'527'410'051'234'567}; // 2024-05-31 08:30:05
    EXPECT_EQ(Global::DateTime::ToString(time), "05/31/2024 08:30:05");
    EXPECT_EQ(Global::DateTime::ToString(time, "s"), "2024-05-31T08:30:05");
    EXPECT_EQ(Global::DateTime::ToString(time, "d"), "05/31/2024");
    EXPECT_EQ(Global::DateTime::ToString(time, "g"), "05/31/2024 08:30");
    EXPECT_EQ(Global::DateTime::ToString(time, "yy-M-d H:mm"), "24-5-31 8:30");
    EXPECT_EQ(Global::DateTime::ToString(time + TimeSpan::OfHours(12), "ddd, MMMM d 'at' h:mm tt"),
              "Fri, May 31 at 8:30 PM");
    EXPECT_EQ(Global::DateTime::ToString(DateTime(), "s"), "0001-01-01T00:00:00");
}

TEST(Global, WritesFractionsOfSecondsAndOffsets)
{
    struct Case {
        int32_t serverOffset; // hours
        const char* pattern;
        const char* text;
    };

    const Case cases[] = {
        {0, "ss.fff", "01.059"},          {0, "ss.ff", "01.05"},
        {9, "HH:mm zzz", "09:00 +09:00"}, {-5, "z zz zzz", "-5 -05 -05:00"},
        {0, "u", "1970-01-01 00:00:01Z"},
    };
    for (const Case& c : cases) {
        DateTimeExts::SetServerTimeOffset(c.serverOffset);
        EXPECT_EQ(Ombrine::Global::DateTime::ToString(DateTimeExts::ToDateTime(1059), c.pattern), c.text);
    }
    DateTimeExts::SetServerTimeOffset(9);
    EXPECT_EQ(Ombrine::Global::DateTime::ToString(DateTimeExts::kUnixEpochOrigin, "zzz"), "+00:00");
}
