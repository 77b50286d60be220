#include "core/text/StringFormatter.h"
#include "tests/CpuStopwatch.h"

#include <gtest/gtest.h>

TEST(StringFormatter, ExpandsWhatDesignersWrite)
{
    StringFormatter::Instance().AddCustomFormatter("UserRank", [](std::string_view format) {
        return core::FormatInvariant("{0:" + std::string(format) + "}", 7);
    });
    StringFormatter::Instance().AddCustomFormatter("Echo", [](std::string_view content, std::string_view format) {
        return std::string(content) + "|" + std::string(format);
    });

    struct Case {
        const char* text;
        std::vector<core::FormatArgument> arguments;
        const char* shown;
    };

    const Case cases[] = {
        {"Hello [NameColor]Ann[-]", {}, "Hello [6799FF]Ann[-]"},
        {"[namecolor]", {}, "[6799FF]"},
        {"[[NameColor]]", {}, "[[6799FF]]"},
        {"[{UserRank}]", {}, "[7]"},
        {"no end [ {UserRank}", {}, "no end [ 7"},
        {"Lv.{UserRank:00} {userrank}", {}, "Lv.07 7"},
        {"{Echo x}", {}, "Echo x| x"},
        {"{Nothing}x", {}, "x"},
        {"{0} and {1}", {5, 6}, "5 and 6"},
        {"{0} and {1}", {5}, "{0} and {1}"},
        {"{0:0.##}", {1.5f}, "1.5"},
        {"a{b", {}, "ab"},
        {"{{0}}", {1}, "}"},
        {"one\\ntwo\\", {}, "one\ntwo\\"},
        {"{Echo:a\\nb}", {}, "Echo:a\nb|a\nb"},
    };
    for (const Case& c : cases)
        EXPECT_EQ(StringFormatter::Format(c.text, c.arguments), c.shown) << c.text;
}

// A description may name itself by mistake.
TEST(StringFormatter, ATextThatNamesItselfEnds)
{
    StringFormatter::ByTag = [](std::string_view tag) { return tag == "Loop" ? "x{Loop}" : ""; };
    StringFormatter::Instance().AddCustomFormatter("Loop", [](std::string_view) { return FormatTag("Loop"); });
    EXPECT_EQ(FormatTag("Loop"), "xxxxxxxx");
    EXPECT_EQ(FormatTag("Unknown"), "");

    StringFormatter::Instance().AddCustomFormatter(
        "Direct", [](std::string_view) { return StringFormatter::Format("y{Direct}"); });
    EXPECT_EQ(StringFormatter::Format("y{Direct}"), "yyyyyyyy");
}

TEST(StringFormatter, MarksThatNeverCloseAreReadOnce)
{
    constexpr size_t count = 3'000'000;
    for (const char mark : {'[', '{'}) {
        SCOPED_TRACE(mark);
        const CpuStopwatch stopwatch;
        EXPECT_EQ(StringFormatter::Format(std::string(count, mark)).size(), mark == '[' ? count : 0);
        EXPECT_LT(stopwatch.Seconds(), 15);
    }
}
