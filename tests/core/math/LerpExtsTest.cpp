#include "core/math/LerpExts.h"

#include <gtest/gtest.h>

TEST(LerpExts, FollowsItsCurves)
{
    struct Case {
        const char* what;
        float (*lerp)(float, float, float);
        float from, to, t, result;
    };

    const Case cases[] = {
        {"out quad", LerpExts::LerpEaseOutQuad.Lerp, 0, 10, 0.5f, 7.5f},
        {"in quad is clamped", LerpExts::LerpEaseInQuad.Lerp, 0, 10, 2, 10},
        {"linear is clamped", LerpExts::LerpLinear.Lerp, 0, 10, -1, 0},
        {"in cubic", LerpExts::LerpEaseInCubic.Lerp, 0, 1, 0.5f, 0.125f},
        {"out cubic", LerpExts::LerpEaseOutCubic.Lerp, 0, 1, 0.5f, 0.875f},
        {"out quart", LerpExts::LerpEaseOutQuart.Lerp, 0, 1, 0.5f, 0.9375f},
        {"out quint", LerpExts::LerpEaseOutQuint.Lerp, 0, 1, 0.5f, 0.96875f},
        {"in-out quad, first half", LerpExts::LerpEaseInOutQuad.Lerp, 0, 1, 0.25f, 0.125f},
        {"in-out quad, middle", LerpExts::LerpEaseInOutQuad.Lerp, 0, 1, 0.5f, 0.5f},
        {"in-out quad, second half", LerpExts::LerpEaseInOutQuad.Lerp, 0, 1, 0.75f, 0.875f},
        {"in-out quint, second half", LerpExts::LerpEaseInOutQuint.Lerp, 0, 1, 0.75f, 0.984375f},
        {"out bounce ends", LerpExts::LerpEaseOutBounce.Lerp, 0, 1, 1, 1},
        {"in bounce starts", LerpExts::LerpEaseInBounce.Lerp, 0, 1, 0, 0},
        {"in-out bounce, middle", LerpExts::LerpEaseInOutBounce.Lerp, 0, 1, 0.5f, 0.5f},
        {"out elastic starts", LerpExts::LerpEaseOutElastic.Lerp, 0, 1, 0, 0},
        {"out elastic overshoots", LerpExts::LerpEaseOutElastic.Lerp, 0, 1, 0.15f, 1.3535534f},
        {"in elastic ends", LerpExts::LerpEaseInElastic.Lerp, 0, 1, 1, 1},
        {"in-out elastic, middle", LerpExts::LerpEaseInOutElastic.Lerp, 0, 1, 0.5f, 0.5f},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        EXPECT_NEAR(c.lerp(c.from, c.to, c.t), c.result, 1e-5f);
    }
    EXPECT_EQ(LerpExts::LerpEaseInQuad(Vec3{0, 4, 8}, Vec3{4, 4, 0}, 0.5f), (Vec3{1, 4, 6}));
    const Quat half = LerpExts::LerpEaseInQuad(Quat{}, Quat::Euler(0, 90, 0), 0.70710678f);
    EXPECT_NEAR(half.Euler().y, 45, 1e-3f);
}
