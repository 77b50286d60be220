/*
 * Checks float comparisons that overlook small noise, and conversions to whole numbers built on
 * the same idea. Both round to four places first, so a value that is off by a few
 * hundred-thousandths acts like the one that was meant. The tables put values directly on either
 * side of a rounding border and add NaN, infinity and numbers beyond the range of int32_t.
 */
#include "core/math/FloatCompare.h"

#include <limits>

#include <gtest/gtest.h>

static constexpr float Endless = std::numeric_limits<float>::infinity();

TEST(FloatCompare, CountsNoiseAsEqual)
{
    struct Case {
        float left, right;
        bool isNear, isLess, isGreater;
    };

    // NaN is neither equal to, less than nor greater than a number. Infinity isn't even equal to
    // itself, since the difference of the two is NaN, but it is greater than 1.
    const Case cases[] = {
        {0.12344f, 0.12336f, true, false, false}, // both 0.1234
        {0.0001f, 0, true, false, false},         // one step
        {1.0001f, 1, false, false, true},         // one step, but floats near 1 lie a little further apart
        {0.99996f, 1, true, false, false},        {0.99995f, 1, false, true, false}, // just below the half: 0.9999
        {3e9f, 3e9f, true, false, false},         {-5, 7, false, true, false},       {NAN, 1, false, false, false},
        {Endless, Endless, false, false, false},  {Endless, 1, false, false, true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(testing::Message() << c.left << " and " << c.right);
        EXPECT_EQ(FloatCompare::Equal(c.left, c.right), c.isNear);
        // NotEqual is the exact opposite of Equal, so it holds for NaN, where the other five
        // comparisons are false.
        EXPECT_EQ(FloatCompare::NotEqual(c.left, c.right), !c.isNear);
        EXPECT_EQ(FloatCompare::LessThan(c.left, c.right), c.isLess);
        EXPECT_EQ(FloatCompare::GreaterThan(c.left, c.right), c.isGreater);
        EXPECT_EQ(FloatCompare::LessOrEqualTo(c.left, c.right), c.isLess || c.isNear);
        EXPECT_EQ(FloatCompare::GreaterOrEqualTo(c.left, c.right), c.isGreater || c.isNear);
    }
}

TEST(FloatConvert, RoundsToFourPlacesFirst)
{
    struct Case {
        float value;
        int32_t floor, ceiling, round;
    };

    constexpr int32_t min = INT32_MIN, max = INT32_MAX;
    // 1.99996 becomes 2.0000 before the floor is taken and gives 2, not 1. 2.49996 becomes 2.5, so
    // its ceiling is 3 and its half goes to the even 2. Finite values stop at the ends of the
    // range, but infinity of either sign gives the lowest number, and NaN gives 0.
    const Case cases[] = {
        {1.99996f, 2, 2, 2},   {-0.00004f, 0, 0, 0},   {2.00004f, 2, 2, 2},      {2.5f, 2, 3, 2},
        {3.5f, 3, 4, 4},       {2.49996f, 2, 3, 2},    {Endless, min, min, min}, {-Endless, min, min, min},
        {3e9f, max, max, max}, {-3e9f, min, min, min}, {NAN, 0, 0, 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.value);
        EXPECT_EQ(FloatConvert::FloorToInt(c.value), c.floor);
        // The overload for double must agree with the one for float.
        EXPECT_EQ(FloatConvert::FloorToInt(double{c.value}), c.floor);
        EXPECT_EQ(FloatConvert::CeilToInt(c.value), c.ceiling);
        EXPECT_EQ(FloatConvert::RoundToInt(c.value), c.round);
    }
}
