#include "tests/battle/support/ScriptedFight.h"

#include <gtest/gtest.h>

namespace {
// Taps on "Attack" at that pace in front of an opponent, each time for a fifteenth of a second, and returns how many
// blows land.
int32_t BlowsAfter(int32_t taps, int32_t tapsPerSecond)
{
    constexpr int32_t HeldFrames = 4;
    ScriptedFight fight;
    fight.Left().ResetPosition(fight.Right().position() + Vec3{1.3f, 0, 0});
    int32_t blows = 0;
    for (int32_t frame = 0; frame < 180; ++frame) {
        // Counted in sixtieths of the time between two taps.
        const int32_t progress = frame * tapsPerSecond;
        const bool isDown = progress / 60 < taps && progress % 60 < HeldFrames * tapsPerSecond;
        const Fixed64 before = fight.Right().currentHp();
        fight.Step({.left = {0, isDown ? AnimationState::Combo : AnimationState::None}});
        blows += fight.Right().currentHp() < before;
    }
    EXPECT_TRUE(fight.Left().IsIdle());
    return blows;
}

TEST(Combo, EachTapBringsABlowHoweverQuicklyItFollows)
{
    for (const int32_t tapsPerSecond : {3, 4, 6, 8}) {
        SCOPED_TRACE(fmt::format("{} taps a second", tapsPerSecond));
        for (const int32_t taps : {1, 2, 3})
            EXPECT_EQ(BlowsAfter(taps, tapsPerSecond), taps);
    }
    EXPECT_EQ(BlowsAfter(6, 8), 3) << "The combo has no fourth blow";
}
} // namespace
