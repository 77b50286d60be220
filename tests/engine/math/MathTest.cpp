#include "engine/math/Curve.h"
#include "engine/math/Random.h"

#include <bit>
#include <limits>
#include <set>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

static uint32_t Bits(float value)
{
    return std::bit_cast<uint32_t>(value);
}

static void ExpectNear(Vec3 a, Vec3 b, float tolerance = 1e-5f)
{
    EXPECT_NEAR(a.x, b.x, tolerance);
    EXPECT_NEAR(a.y, b.y, tolerance);
    EXPECT_NEAR(a.z, b.z, tolerance);
}

// The floats nearest to the true values, so every machine must give them.
TEST(Math, FunctionsGiveFixedBits)
{
    struct Case {
        const char* what;
        float result;
        uint32_t bits;
    };

    const Case cases[] = {
        {"sin 0.5", Sin(0.5f), 0x3EF57744},         {"sin pi", Sin(3.1415927f), 0xB3BBBD2E},
        {"sin -100", Sin(-100), 0x3F01A12E},        {"sin 12345.678", Sin(12345.678f), 0xBF344B08},
        {"cos 0.5", Cos(0.5f), 0x3F60A940},         {"cos pi/2", Cos(1.5707964f), 0xB33BBD2E},
        {"cos -100", Cos(-100), 0x3F5CC0EE},        {"asin 0.3", ASin(0.3f), 0x3E9C00AD},
        {"acos 0.3", ACos(0.3f), 0x3FA20FAF},       {"acos -0.9999", ACos(-0.9999f), 0x40482821},
        {"a little over 1", ACos(1.0000001f), 0},   {"atan 1, 3", ATan2(1, 3), 0x3EA4BC7D},
        {"atan -2, -1", ATan2(-2, -1), 0xC0023454}, {"atan 0, -1", ATan2(0, -1), 0x40490FDB},
        {"root of 2", Pow(2, 0.5f), 0x3FB504F3},    {"1.1^37", Pow(1.1f, 37), 0x42080412},
        {"0.3^-2.5", Pow(0.3f, -2.5f), 0x41A249C4}, {"10^-40", Pow(10, -40), 0x000116C2},
        {"(-2)^3", Pow(-2, 3), Bits(-8)},           {"0^-1", Pow(0, -1), Bits(std::numeric_limits<float>::infinity())},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        EXPECT_EQ(Bits(c.result), c.bits);
    }
}

TEST(Math, RotationsTurnAboutZThenXThenY)
{
    const Quat rotation = Quat::Euler(10, 20, 30);
    EXPECT_EQ(Bits(rotation.x), 0x3E02BE66u);
    EXPECT_EQ(Bits(rotation.w), 0x3F7398AFu);
    const Vec3 turned = rotation * Vec3{1, 2, 3};
    ExpectNear(turned, {1.0171415f, 1.6771966f, 3.1862888f});
    EXPECT_EQ(Bits(turned.x), 0x3F8231B2u);
    ExpectNear(Quat::Euler(0, 90, 0) * Vec3{0, 0, 1}, {1, 0, 0});
    ExpectNear(rotation.Inverse() * turned, {1, 2, 3});

    struct Case {
        const char* what;
        Quat rotation;
        Vec3 angles;
    };

    const Case cases[] = {
        {"each angle reads back", rotation, {10, 20, 30}},
        {"from 0 to 360", Quat::Euler(-10, -20, -30), {350, 340, 330}},
        {"straight down keeps no third angle", Quat::Euler(90, 50, 20), {90, 30, 0}},
        {"about any axis", Quat::AngleAxis(90, {0, 3, 0}), {0, 90, 0}},
        {"about none", Quat::AngleAxis(90, {}), {0, 0, 0}},
        {"looks to the left", Quat::Look({-2, 0, 0}), {0, 270, 0}},
        {"looks up", Quat::Look({0, 1, 0}), {270, 0, 0}},
        {"looks back", Quat::Look({0, 0, -1}), {0, 180, 0}},
        {"looks nowhere", Quat::Look({}), {0, 0, 0}},
        {"half way", Slerp(Quat::Euler(0, 10, 0), Quat::Euler(0, 70, 0), 0.5f), {0, 40, 0}},
        {"the short way round", Slerp(Quat::Euler(0, 350, 0), Quat::Euler(0, 20, 0), 0.5f), {0, 5, 0}},
        {"not beyond the end", Lerp(Quat(), Quat::Euler(0, 70, 0), 2), {0, 70, 0}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        ExpectNear(c.rotation.Euler(), c.angles, 1e-3f);
    }
}

TEST(Math, VectorsAndBoxes)
{
    EXPECT_EQ(Normalize({1e-6f, 0, 0}), Vec3());
    EXPECT_EQ(ProjectOnPlane({1, 2, 3}, {0, 5, 0}), (Vec3{1, 0, 3}));
    EXPECT_EQ(ProjectOnPlane({1, 2, 3}, {}), (Vec3{1, 2, 3}));
    EXPECT_EQ(Lerp(Vec3{0, 0, 0}, {2, 4, 6}, 1.5f), (Vec3{2, 4, 6}));
    EXPECT_EQ(Mix({0, 0, 0}, {2, 4, 6}, 1.5f), (Vec3{3, 6, 9}));

    const Bounds box{{0, 0, 0}, {1, 1, 1}}, nothing;
    EXPECT_TRUE(box.Intersects({{2, 0, 0}, {1, 1, 1}})); // they touch
    EXPECT_FALSE(box.Intersects({{2.1f, 0, 0}, {1, 1, 1}}));
    EXPECT_FALSE(nothing.Intersects({{0, 0, 0}, {9, 9, 9}}) || nothing.Contains({0, 0, 0}));
    EXPECT_TRUE(box.Contains({1, -1, 0.5f}));
}

TEST(Math, SmoothDampArrivesWithoutOvershooting)
{
    float value = 0, velocity = 0;
    for (int32_t frame = 0; frame < 120; ++frame) {
        const float next = SmoothDamp(value, 10, velocity, 0.3f, 1 / 60.0f);
        ASSERT_GE(next, value);
        value = next;
    }
    EXPECT_NEAR(value, 10, 1e-2f);
    EXPECT_EQ(SmoothDamp(3, 10, velocity, 0.3f, 0), 3);
}

TEST(Math, ColorsAreRead)
{
    struct Case {
        const char* text;
        std::optional<std::array<int32_t, 4>> color;
    };

    const Case cases[] = {
        {"#f08", {{255, 0, 136, 255}}},
        {"#F080", {{255, 0, 136, 0}}},
        {"#6799FF", {{103, 153, 255, 255}}},
        {"#6799ff80", {{103, 153, 255, 128}}},
        {"6799FF", {}},
        {"#6799F", {}},
        {"#67G9FF", {}},
        {"", {}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.text);
        const std::optional<Color> read = ParseColor(c.text);
        ASSERT_EQ(read.has_value(), c.color.has_value());
        if (!read)
            continue;
        EXPECT_EQ(read->r, (*c.color)[0] / 255.0f);
        EXPECT_EQ(read->g, (*c.color)[1] / 255.0f);
        EXPECT_EQ(read->b, (*c.color)[2] / 255.0f);
        EXPECT_EQ(read->a, (*c.color)[3] / 255.0f);
    }
}

TEST(Curve, RunsThroughItsKeys)
{
    const AnimationCurve curve{{{0, 1, 0, 0}, {1, 3, 0, 0}, {1, 5, 0, 2}, {3, 9, 2, 0}}};

    struct Case {
        float time, value;
    };

    for (const Case& c : {Case{-1, 1}, {0, 1}, {0.5f, 2}, {0.25f, 1.3125f}, {1, 5}, {2, 7}, {3, 9}, {4, 9}}) {
        SCOPED_TRACE(c.time);
        EXPECT_NEAR(curve.Evaluate(c.time), c.value, 1e-6f);
    }
    EXPECT_EQ(AnimationCurve().Evaluate(1), 0);
    const Gradient gradient{{{0, {0, 0, 0, 1}}, {0.5f, {1, 0, 0, 0}}}};
    EXPECT_EQ(gradient.Evaluate(0.25f).r, 0.5f);
    EXPECT_EQ(gradient.Evaluate(1).a, 0);
}

TEST(Random, DrawsTheSameEverywhere)
{
    Random random;
    random.Seed(42);
    for (uint32_t expected : {0xC2F57BD6u, 0x6B07C4A9u, 0x72B7B29Bu, 0x44215383u})
        EXPECT_EQ(random.Next(), expected);
    random.Seed(-1);
    EXPECT_EQ(random.Next(), 0x64C7A822u);
    random.Seed(42);
    for (int32_t expected : {0, -3, -2, -4})
        EXPECT_EQ(random.Range(-5, 2), expected);
    random.Seed(42);
    EXPECT_EQ(Bits(random.Range(-1.0f, 1.0f)), 0x3F05EAF8u);
    EXPECT_EQ(Bits(random.Range(-1.0f, 1.0f)), 0xBE27C1DCu);
    EXPECT_EQ(random.Range(5, 5), 5);
    EXPECT_EQ(random.Range(5, 1), 5);
    const int32_t wide = random.Range(INT32_MIN, INT32_MAX);
    EXPECT_LT(wide, INT32_MAX);
}

TEST(Random, ShufflesWithoutLosingAnything)
{
    Random random;
    random.Seed(7);
    std::set<std::vector<int32_t>> orders;
    for (int32_t i = 0; i < 200; ++i) {
        std::vector<int32_t> list{1, 2, 3};
        random.Shuffle(list);
        EXPECT_THAT(list, testing::UnorderedElementsAre(1, 2, 3));
        orders.insert(list);
        ASSERT_LE(Length(random.InsideSphere()), 1);
    }
    EXPECT_EQ(orders.size(), 6u);
}
