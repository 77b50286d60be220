/*
 * Checks the fixed-point number Fixed64, an int64_t whose lower 32 bits are the fraction, so ONE
 * is 2^32 and the smallest step about 0.00000000023. Most expectations are raw values, because
 * results have to agree to the last bit; a comparison with == wouldn't do, as it allows a
 * tolerance. Tests cover arithmetic, rounding, conversion from floats and to text, comparison and
 * the elementary functions. Just the functions without a simple exact result are compared with
 * <cmath>, within a limit.
 */
#include "core/math/Decimal.h"
#include "core/math/Fixed64.h"

#include <cmath>
#include <limits>
#include <stdexcept>

#include <gtest/gtest.h>

static constexpr float Infinity = std::numeric_limits<float>::infinity();

static Fixed64 Raw(int64_t raw)
{
    return Fixed64::FromRaw(raw);
}

TEST(Fixed64, CalculatesToTheBit)
{
    const Fixed64 max = Fixed64::MaxValue, min = Fixed64::MinValue, one = 1;

    struct Case {
        const char* what;
        Fixed64 result;
        int64_t raw;
    };

    // Sums and differences stop at the ends of the range, while products wrap: the largest value
    // times 2 is 2^64 - 2, which reads as -2. A product is shifted down, so the tiny negative one
    // becomes -1 and not 0. The quotient 2 / 3 is 2863311530.67 steps and gets rounded. Clamp01
    // compares with the tolerance, so -100 steps pass as 0 and stay as they are, while -500000 are
    // clamped.
    const Case cases[] = {
        {"a sum stops at the top", max + one, INT64_MAX},
        {"and at the bottom", min - one, INT64_MIN},
        {"a difference too", max - -one, INT64_MAX},
        {"0 counts as positive there", 0 - min, INT64_MAX},
        {"minus the lowest is the highest", -min, INT64_MAX},
        {"its size too", Fixed64::Abs(min), INT64_MAX},
        {"the fast size wraps", Fixed64::FastAbs(min), INT64_MIN},
        {"a product wraps", max * 2, -2},
        {"a product", Fixed64(-1) * 0.5f, -int64_t{1} << 31},
        {"a product is cut downwards", Raw(-1) * Raw(1), -1},
        {"also above 0", Raw(1) * Raw(1), 0},
        {"a float is scaled as a float", one * 0.1f, 429496736},
        {"a double as a double", one * 0.1, 429496729},
        {"a third", one / 3, 1431655765},
        {"two thirds are rounded up", Fixed64(2) / 3, 2863311531},
        {"away from zero", Fixed64(-2) / 3, -2863311531},
        {"a quotient out of range", min / one, 0},
        {"a quotient of large values", max / Raw(3 * Fixed64::ONE), 3074457345618258602},
        {"a remainder has the sign of the dividend", Fixed64(-7) % 4, -3 * Fixed64::ONE},
        {"a remainder of 0 is the value", one % 0, Fixed64::ONE},
        {"the one remainder that could overflow", min % Raw(-1), 0},
        {"a fallback for a divisor from a table", DivideOr(5, 0, 7), 7 * Fixed64::ONE},
        {"between", Fixed64::Lerp(10, 20, 0.25f), 12 * Fixed64::ONE + Fixed64::ONE / 2},
        {"not beyond", Fixed64::Lerp(10, 20, 3), 20 * Fixed64::ONE},
        {"almost 0 is not clamped", Fixed64::Clamp01(Raw(-100)), -100},
        {"below 0 is", Fixed64::Clamp01(Raw(-500000)), 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        EXPECT_EQ(c.result.RawValue(), c.raw);
    }
    // 1e-20f is far less than one step, so as a divisor it becomes 0 too.
    EXPECT_THROW(one / 0, DivideByZero);
    EXPECT_THROW(one / 1e-20f, DivideByZero);
}

TEST(Fixed64, RoundsToWholeNumbers)
{
    struct Case {
        Fixed64 value;
        int32_t floor, ceiling, round;
    };

    // A half goes to the even number, but one step more than 2.5 already gives 3. The conversion
    // to int32_t is the floor, also below 0: -0.25 becomes -1, unlike a float, which would be cut
    // to 0.
    const Case cases[] = {
        {2.5f, 2, 3, 2},     {3.5f, 3, 4, 4},     {Raw(5 * Fixed64::ONE / 2 + 1), 2, 3, 3},
        {-1.5f, -2, -1, -2}, {-2.5f, -3, -2, -2}, {-0.5f, -1, 0, 0},
        {-0.25f, -1, 0, 0},  {1, 1, 1, 1},        {Raw(Fixed64::ONE + 1), 1, 2, 1},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.value.ToString());
        // Equals is exact. With == a result that is off by a few steps would pass.
        EXPECT_TRUE(Fixed64::Floor(c.value).Equals(c.floor));
        EXPECT_TRUE(Fixed64::Ceiling(c.value).Equals(c.ceiling));
        EXPECT_TRUE(Fixed64::Round(c.value).Equals(c.round));
        EXPECT_EQ(int32_t(c.value), c.floor);
    }
}

TEST(Fixed64, ComesFromFloats)
{
    struct Case {
        float value;
        int64_t raw;
    };

    // The float is multiplied by 2^32 first, and that product decides. For 3e9 it is finite but
    // too large, so the value stops at the end of the range. For 1e30f it exceeds what a float can
    // hold and becomes infinite, and infinity of either sign gives the lowest value.
    const Case cases[] = {
        {0.1f, 429496736},  {-0.1f, -429496736},   {1.5f, 3 * Fixed64::ONE / 2},
        {NAN, 0},           {Infinity, INT64_MIN}, {-Infinity, INT64_MIN},
        {3e9f, INT64_MAX},  {-3e9f, INT64_MIN},    {1e20f, INT64_MAX},
        {1e30f, INT64_MIN},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.value);
        EXPECT_EQ(Fixed64(c.value).RawValue(), c.raw);
    }
    // The same rule for doubles, which overflow much later: 1e30 is still finite after scaling,
    // 1e300 isn't.
    EXPECT_EQ(Fixed64(1e30).RawValue(), INT64_MAX);
    EXPECT_EQ(Fixed64(1e300).RawValue(), INT64_MIN);
    EXPECT_EQ(float(Fixed64::FromRaw(429496736)), 0.1f);
}

TEST(Fixed64, ComparesWithTolerance)
{
    // The tolerance is 0.0001, which is 429496.7 steps, so these two lie directly on either side
    // of it.
    const Fixed64 zero = 0, near = Raw(429496), apart = Raw(429497);
    EXPECT_TRUE(zero == near && zero <= near && zero >= near);
    EXPECT_FALSE(zero < near || near > zero || zero != near);
    EXPECT_TRUE(zero < apart && apart > zero && zero != apart && zero <= apart);
    EXPECT_FALSE(zero == apart || zero >= apart);
    // The difference of the two ends wraps around to a single step, which is within the tolerance.
    // Values that far apart need Equals or CompareTo, which go by the raw value.
    EXPECT_TRUE(Fixed64::MinValue == Fixed64::MaxValue);
    EXPECT_FALSE(zero.Equals(Raw(1)));
    EXPECT_EQ(zero.CompareTo(Raw(1)), -1);
    EXPECT_NE(Difference(zero, Raw(1)), ""); // two runs of a fight are compared to the bit
}

TEST(Fixed64, BecomesTextAndDecimal)
{
    struct Case {
        Fixed64 value;
        const char* text;
    };

    // The text has up to ten places, rounded, without zeros at the end; those of 100 must stay.
    // One step below 1 is 0.99999999977 and so ends in 8.
    const Case cases[] = {
        {1.5f, "1.5"},
        {2, "2"},
        {-0.25f, "-0.25"},
        {Fixed64(1) / 3, "0.3333333333"},
        {Raw(Fixed64::ONE - 1), "0.9999999998"},
        {Fixed64::MinValue, "-2147483648"},
        {Raw(-1), "-0.0000000002"},
        {100, "100"},
    };
    for (const Case& c : cases)
        EXPECT_EQ(c.value.ToString(), c.text);
    EXPECT_EQ(core::Decimal(Fixed64(-0.25f)).ToString(), "-0.25");
    EXPECT_EQ(Fixed64(core::Decimal::Parse("0.3183098861837906715377675267").value()).RawValue(),
              Fixed64::PiInv.RawValue());
    // One step is 2^-32. That has 32 places, of which a Decimal keeps 28.
    EXPECT_EQ(Fixed64::Precision.ToString(), "0.0000000002328306436538696289");
    // 2^31 is just one step above the largest value. A Decimal that doesn't fit throws, unlike a
    // float, which is limited.
    EXPECT_THROW(Fixed64(core::Decimal(int64_t{1} << 31)), std::overflow_error);
}

TEST(Fixed64, HasElementaryFunctions)
{
    struct Case {
        const char* what;
        Fixed64 result;
        int64_t raw;
    };

    // These must be right to the last bit. The smallest value is 2^-32, and its root 2^-16 is
    // 65536 steps. 2^31 doesn't fit and stops at the top. Acos forgives a value a few steps above
    // 1, as rounding may leave in a normalised vector, and takes it as 1.
    const Case exact[] = {
        {"root of the smallest", Fixed64::Sqrt(Raw(1)), 65536},
        {"root, rounded", Fixed64::Sqrt(Raw(2)), 92682},
        {"root of 4", Fixed64::Sqrt(4), 2 * Fixed64::ONE},
        {"root of the largest", Fixed64::Sqrt(Fixed64::MaxValue), 199032864766430},
        {"2^1", Fixed64::Pow2(1), 2 * Fixed64::ONE},
        {"2^-1", Fixed64::Pow2(-1), Fixed64::ONE / 2},
        {"2^31", Fixed64::Pow2(31), INT64_MAX},
        {"log of 1", Fixed64::Log2(1), 0},
        {"log of a half", Fixed64::Log2(0.5f), -Fixed64::ONE},
        {"0^2", Fixed64::Pow(0, 2), 0},
        {"no direction", Fixed64::Atan2(0, 0), 0},
        {"down", Fixed64::Atan2(-1, 0), -Fixed64::PI_OVER_2},
        {"left", Fixed64::Atan2(0, -1), Fixed64::PI},
        {"almost up", Fixed64::Atan2(65536, 1), Fixed64::PI_OVER_2},
        {"acos 0", Fixed64::Acos(0), Fixed64::PI_OVER_2},
        {"acos of the smallest", Fixed64::Acos(Raw(1)), Fixed64::PI_OVER_2},
        {"acos 1", Fixed64::Acos(1), 0},
        {"acos a little above 1", Fixed64::Acos(Raw(Fixed64::ONE + 100)), 0},
    };
    for (const Case& c : exact) {
        SCOPED_TRACE(c.what);
        EXPECT_EQ(c.result.RawValue(), c.raw);
    }
    EXPECT_NEAR(double(Fixed64::Pow(3, 2.5f)), std::pow(3, 2.5), 1e-6);
    EXPECT_NEAR(double(Fixed64::Ln(10)), std::log(10), 1e-8);
    EXPECT_NEAR(double(Fixed64::Atan(-3)), std::atan(-3), 1e-8);
    EXPECT_NEAR(double(Fixed64::Acos(-0.3f)), std::acos(-0.3), 1e-7);
    // Atan2 is a much coarser approximation than Atan, hence the wide limit.
    EXPECT_NEAR(double(Fixed64::Atan2(2, -3)), std::atan2(2, -3), 0.005);
    EXPECT_THROW(Fixed64::Log2(0), std::out_of_range);
    EXPECT_THROW(Fixed64::Sqrt(-1), std::out_of_range);
    EXPECT_THROW(Fixed64::Acos(1.01f), std::out_of_range);
    EXPECT_THROW(Fixed64::Pow(0, -1), DivideByZero);

    bool isHorizontal = false, isVertical = false; // 200 degrees: past half a turn, before three quarters
    const int64_t angle = Fixed64::PI + Fixed64::PI / 9;
    // Three full turns are taken off first, then half a turn, which leaves 20 degrees and sets
    // isVertical. The angle is made of whole steps, so PI / 9 is cut the same way on both sides
    // and the result can be compared exactly.
    EXPECT_EQ(Fixed64::ClampSinValue(angle + 3 * Fixed64::PI_TIMES_2, isHorizontal, isVertical), Fixed64::PI / 9);
    EXPECT_TRUE(isVertical && !isHorizontal);
}

TEST(Fixed64, TellsOfACarryIntoTheSignBit)
{
    struct Case {
        int64_t x;
        int64_t y;
        int64_t sum;
        bool carries;
    };

    // The flag reports a carry into the sign bit, which isn't the same as an overflow. -1 + -1
    // fits well and still sets it; the lowest value added to itself overflows to 0 and doesn't.
    const Case cases[] = {
        {1, 2, 3, false},
        {INT64_MAX, 1, INT64_MIN, true},
        {-1, -1, -2, true},
        {INT64_MIN, INT64_MIN, 0, false},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.x);
        bool flag = false;
        EXPECT_EQ(Fixed64::AddOverflowHelper(c.x, c.y, flag), c.sum);
        EXPECT_EQ(flag, c.carries);
    }
}
