#include "core/math/Fixed64.h"
#include "core/math/Percent.h"
#include "core/text/Format.h"

#include <gtest/gtest.h>

using core::Decimal, core::FormatForPlayer, core::FormatInvariant, core::NumberSeparators;

TEST(Format, WritesNumbers)
{
    struct Case {
        core::FormatArgument number;
        const char *format, *text;
    };

    const Case cases[] = {
        {1234567, "N0", "1,234,567"},
        {-999, "n1", "-999.0"},
        {7, "D2", "07"},
        {-7, "D3", "-007"},
        {0, "d1", "0"},
        {7, "00", "07"},
        {123, "00", "123"},
        {0.125f, "0.##", "0.13"},
        {33.333332f, "0.##", "33.33"},
        {2.0f, "0.#", "2"},
        {0.1f, "F02", "0.10"},
        {99.999, "F2", "100.00"},
        {1234.5, "", "1234.5"},
        {0.1f, "", "0.1"},
        {ToPercent(810), "", "8.1"},
        {ToPercent(10), "", "0.1"},
        {1e20, "", "1E+20"},
        {1e-5, "", "1E-05"},
        {0.1 + 0.2, "", "0.3"}, // noise of the calculation
        {33.333332f, "", "33.33333"},
        {1.005 * 100, "N0", "101"}, // 100.49999999999999
        {-0.001f, "0.0", "0.0"},
        {0.5, "#.##", ".5"},
        {1234.5, ".00", "1234.50"},
        {10, "X2", "0A"},
        {48879, "x", "beef"},
        {-1, "X2", "FFFFFFFF"},
        {1234.5, "E2", "1.23E+003"},
        {-0.09999, "e2", "-1.00e-001"},
        {0, "E", "0.000000E+000"},
        {1234567.891, "#,##0.0#", "1,234,567.89"},
        {1234, "0,0", "1,234"},
        {0.256f, "0.#%", "25.6%"},
        {0.5f, "P0", "50 %"},
        {5, "+0;-0;none", "+5"},
        {-5, "+0;-0;none", "-5"},
        {0, "+0;-0;none", "none"},
        {-0.3f, "+0;-0;none", "none"},
        {5, "'0#'0\\#", "0#5#"},
        {61234, "00:00", "612:34"},
        {Decimal::Parse("79228162514264337593543950335").value(), "N0", "79,228,162,514,264,337,593,543,950,335"},
        {Decimal::Parse("0.0005").value(), "0.###", "0.001"},
        {std::numeric_limits<double>::infinity(), "N0", "Infinity"},
        {Fixed64(1.5f), "", "1.5"},
        {Fixed64(1.5f), "N3", "1.500"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.format);
        EXPECT_EQ(c.number.ToString(c.format, NumberSeparators()), c.text);
    }
}

TEST(Format, WritesNumbersForThePlayerAsHisLanguageDoes)
{
    struct Case {
        const char *language, *text;
    };

    const Case cases[] = {
        {"en", "1,234.5 1,234 0.5 0.25"},           {"es", "1,234.5 1,234 0.5 0.25"},
        {"th", "1,234.5 1,234 0.5 0.25"},           {"zh_tw", "1,234.5 1,234 0.5 0.25"},
        {"ar", "1,234.5 1,234 0.5 0.25"},           {"de", "1.234,5 1.234 0,5 0,25"},
        {"pt", "1.234,5 1.234 0,5 0,25"},           {"fr", "1\u202F234,5 1\u202F234 0,5 0,25"},
        {"ru", "1\u202F234,5 1\u202F234 0,5 0,25"},
    };
    const auto write = [](auto format) {
        return format("{0:N1} {1:#,0} {2} {3}", 1234.5, 1234, 0.5f, Decimal::Parse("0.25").value());
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.language);
        NumberSeparators::ForPlayer = NumberSeparators::Of(c.language);
        EXPECT_EQ(write([](const auto&... all) { return FormatForPlayer(all...); }), c.text);
        EXPECT_EQ(write([](const auto&... all) { return FormatInvariant(all...); }), cases[0].text);
    }
}

TEST(Format, ReadsWhatThePlayerTypesAsHeReadsNumbers)
{
    struct Case {
        const char* typed;
        std::optional<int32_t> inEnglish;
        std::optional<int32_t> inGerman;
        std::optional<int32_t> inFrench;
    };

    constexpr std::nullopt_t none = std::nullopt;
    const Case cases[] = {
        {"1234", 1234, 1234, 1234},
        {" -12 ", -12, -12, -12},
        {"1,234", 1234, none, none},
        {"1.234", none, 1234, none},
        {"01.234", none, 1234, none},
        {"1 234", 1234, 1234, 1234},
        {"1\u202F234\u202F567", 1234567, 1234567, 1234567},
        {"１２３４", 1234, 1234, 1234},
        {"１，２３４", 1234, none, none},
        {"๑๒๓", 123, 123, 123},
        {"1,234,567", 1234567, 1234567, 1234567},
        {"1.234.567", 1234567, 1234567, 1234567},
        {"1.234,5", none, none, none},
        {"1,234.567", none, none, none},
        {"1234.5", none, none, none},
        {"1,5", none, none, none},
        {"1.2345", none, none, none},
        {"0.500", none, none, none},
        {"0,500", none, none, none},
        {"9.999.999.999", none, none, none},
        {"", none, none, none},
        {"12x", none, none, none},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.typed);
        for (const auto& [language, number] : {std::pair{"en", c.inEnglish}, {"de", c.inGerman}, {"fr", c.inFrench}}) {
            NumberSeparators::ForPlayer = NumberSeparators::Of(language);
            EXPECT_EQ(core::ReadTypedNumber(c.typed), number) << language;
        }
    }
}

TEST(Format, FillsInPlaceholders)
{
    EXPECT_EQ(FormatInvariant("{0} and {1}", 5, 6), "5 and 6");
    EXPECT_EQ(FormatInvariant("{1:00}:{0:0.#}s", 2.0f, 7), "07:2s");
    EXPECT_EQ(FormatInvariant("[{0,5}|{0,-5}|{1,3}]", "né", 12345), "[   né|né   |12345]");
    EXPECT_EQ(FormatInvariant("{{{0}}}", std::string("x")), "{x}");
    EXPECT_EQ(FormatInvariant("no arguments"), "no arguments");
    for (const char* malformed :
         {"{1}", "{0", "{0 x}", "{x}", "}", "{", "{-1}", "{0,}", "{0,99999999}", "{0:Z}", "{99999999999}"}) {
        EXPECT_EQ(FormatInvariant(malformed, 1), malformed);
    }
}
