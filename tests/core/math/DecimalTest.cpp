/*
 * Checks the decimal numbers: reading and writing, arithmetic, rounding to places, comparison and
 * conversion. A value has up to 28 places, and its digits without the point may not exceed
 * 79228162514264337593543950335, which is 2^96 - 1. What doesn't fit is rounded, with an exact
 * half going to the even digit, unless the whole part is too large, which is an error. The tables
 * hold their numbers as text, because a double literal would already have lost digits.
 */
#include "core/math/Decimal.h"
#include "core/math/DivideByZero.h"

#include <gtest/gtest.h>

using core::Decimal;

// Throws std::bad_optional_access if the text is no number, so a typing error in a table fails its
// test.
static Decimal Of(std::string_view text)
{
    return Decimal::Parse(text).value();
}

TEST(Decimal, ReadsAndWrites)
{
    struct Case {
        const char* what;
        const char* text;
        const char* written;
    };

    // Zeros at the end aren't written, and there is no minus before 0. At the last place, 2.5
    // becomes 2 because 2 is even, while 2.51 is past the half and becomes 3. 9007199254740993 is
    // 2^53 + 1, the first whole number that a double can't hold. An exponent too large for an int
    // must be refused and not wrap around. No value at all, written as nullptr, means that Parse
    // refuses the text.
    const Case cases[] = {
        {"a price", "12.50", "12.5"},
        {"a fraction below 0", "-0.001", "-0.001"},
        {"groups and white space", " 1,234,567.8\n", "1234567.8"},
        {"an exponent", "1.5E-3", "0.0015"},
        {"a large exponent", "12e3", "12000"},
        {"minus nothing", "-0.00", "0"},
        {"all 28 places", "0.0000000000000000000000000001", "0.0000000000000000000000000001"},
        {"a half behind the last place goes to even", "0.00000000000000000000000000025",
         "0.0000000000000000000000000002"},
        {"more than a half goes up", "0.000000000000000000000000000251", "0.0000000000000000000000000003"},
        {"the largest", "79228162514264337593543950335", "79228162514264337593543950335"},
        {"a double would lose its digits", "9007199254740993.123", "9007199254740993.123"},
        {"too large", "79228162514264337593543950336", nullptr},
        {"far too large", "1e999999999999", nullptr},
        {"no digits", "-.", nullptr},
        {"a word", "12a", nullptr},
        {"two points", "1.2.3", nullptr},
        {"nothing", "", nullptr},
        {"an exponent without a number", "1e", nullptr},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        const std::optional<Decimal> read = Decimal::Parse(c.text);
        EXPECT_EQ(read ? read->ToString() : "none", c.written ? c.written : "none");
    }
}

TEST(Decimal, Calculates)
{
    struct Case {
        const char* a;
        char op;
        const char* b;
        const char* result;
    };

    // Results are rounded to what fits. The largest value minus 0.5 would end in 334.5, and with
    // no room for the place the half goes to the even 334. A third times 0.5 ends in ...65 and
    // drops the 5 for the same reason. 100 / 7 gets 27 places, not 28, since one more digit would
    // exceed the limit.
    const Case cases[] = {
        {"0.1", '+', "0.2", "0.3"},
        {"1", '-', "0.999", "0.001"},
        {"-5", '+', "2.5", "-2.5"},
        {"79228162514264337593543950335", '-', "0.5", "79228162514264337593543950334"},
        {"1.25", '*', "-8", "-10"},
        {"1234567890123.456", '*', "987654321.123456", "1219326311400699355296.4573839"},
        {"0.3333333333333333333333333333", '*', "0.5", "0.1666666666666666666666666666"},
        {"1", '/', "3", "0.3333333333333333333333333333"},
        {"-2", '/', "3", "-0.6666666666666666666666666667"},
        {"1", '/', "0.0001", "10000"},
        {"100", '/', "7", "14.285714285714285714285714286"},
        {"1", '/', "4294967296", "0.0000000002328306436538696289"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(testing::Message() << c.a << ' ' << c.op << ' ' << c.b);
        const Decimal a = Of(c.a), b = Of(c.b);
        const Decimal result = c.op == '+' ? a + b : c.op == '-' ? a - b : c.op == '*' ? a * b : a / b;
        EXPECT_EQ(result.ToString(), c.result);
    }
    // Division by 0 has an exception of its own, and a sum beyond the largest value throws instead
    // of wrapping around.
    EXPECT_THROW(Decimal(1) / Decimal(0), DivideByZero);
    EXPECT_THROW(Of("79228162514264337593543950335") + 1, std::overflow_error);
}

TEST(Decimal, KeepsPlaces)
{
    struct Case {
        const char* value;
        int32_t places;
        const char *floor, *ceiling, *truncated, *rounded;
    };

    // Floor and Ceiling go by the number line, Truncate towards 0: at two places -1.231 has the
    // floor -1.24 but is truncated to -1.23. Round sends a half to the even neighbour, so 2.5
    // gives 2 and -3.5 gives -4.
    const Case cases[] = {
        {"1.239", 2, "1.23", "1.24", "1.23", "1.24"},
        {"-1.231", 2, "-1.24", "-1.23", "-1.23", "-1.23"},
        {"5", 0, "5", "5", "5", "5"},
        {"2.5", 0, "2", "3", "2", "2"},
        {"-3.5", 0, "-4", "-3", "-3", "-4"},
        {"0.0004", 3, "0", "0.001", "0", "0"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.value);
        const Decimal value = Of(c.value);
        EXPECT_EQ(value.Floor(c.places).ToString(), c.floor);
        EXPECT_EQ(value.Ceiling(c.places).ToString(), c.ceiling);
        EXPECT_EQ(value.Truncate(c.places).ToString(), c.truncated);
        EXPECT_EQ(value.Round(c.places).ToString(), c.rounded);
    }
}

TEST(Decimal, ComparesByValue)
{
    EXPECT_EQ(Of("1.10"), Of("1.1"));
    EXPECT_LT(Of("-2"), Of("-1.9999"));
    EXPECT_LT(Of("0.1"), Of("0.11"));
    EXPECT_GT(Of("3"), Of("-4"));
    // A float is taken with 7 significant digits, which removes the noise behind them: 0.05f is
    // really 0.0500000007. A double is taken with 15, so 1234.5678901234567 is rounded after the
    // eleventh place.
    EXPECT_EQ(Decimal(0.05f), Of("0.05"));
    EXPECT_EQ(Decimal(1234.5678901234567), Of("1234.56789012346"));
    // The conversion cuts towards 0, where Fixed64 rounds down.
    EXPECT_EQ(int64_t(Of("-7.9")), -7);
    EXPECT_EQ(double(Of("0.125")), 0.125);
    EXPECT_THROW(Decimal(1e30f), std::overflow_error);
}
