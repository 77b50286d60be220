#include "battle/entities/states/fighter/CharacterFSMSelector.h"
#include "tests/battle/support/ScriptedFight.h"

#include <set>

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

TEST(Combo, ATapInTheFrameInWhichABlowEndsBringsOneMore)
{
    ScriptedFight fight;
    fight.Left().ResetPosition(fight.Right().position() + Vec3{1.3f, 0, 0});
    const auto tap = [&] {
        for (int32_t frame = 0; frame < 4; ++frame)
            fight.Step({.left = {0, AnimationState::Combo}});
    };
    tap();
    const Skill* blow = fight.Left().currentSkill();
    while (fight.Left().currentSkill())
        fight.Step({});
    fight.Restore(fight.Frame() - 1);
    tap();
    for (; fight.Left().currentSkill(); fight.Step({}))
        ASSERT_EQ(fight.Left().currentSkill(), blow) << "a second blow follows";
}

// Taps three times during the first blow, then holds the next button, and counts the blows of the combo. A knock-out
// ends the round.
size_t BlowsAfterThreeTapsAnd(AnimationState next, bool isKnockOut = false)
{
    ScriptedFight fight;
    fight.Left().ResetPosition(fight.Right().position() + Vec3{1.3f, 0, 0});
    if (isKnockOut)
        fight.Right().SetCurrentHP(1);
    std::set<const Skill*> blows;
    const auto countBlow = [&] {
        if (const Skill* blow = fight.Left().currentSkill())
            blows.insert(blow);
    };
    for (int32_t frame = 0; frame < 130 && !fight.IsOver(); ++frame) {
        const AnimationState tap = frame % 5 < 2 ? AnimationState::Combo : AnimationState::None;
        fight.Step({.left = {0, frame < 15 ? tap : next}});
        countBlow();
    }
    if (fight.IsOver())
        ScriptedFight::Service().action->CharacterRoundEnd();
    for (int32_t frame = 0; frame < 130 && fight.IsOver(); ++frame) {
        ScriptedFight::Tick();
        countBlow();
    }
    EXPECT_FALSE(fight.Left().currentSkill());
    return blows.size();
}

TEST(Combo, TapsThatStillWaitAreForgotten)
{
    using enum ids::Ombrine_AnimationState;
    EXPECT_EQ(BlowsAfterThreeTapsAnd(AnimationState::None), 3u);
    EXPECT_EQ(BlowsAfterThreeTapsAnd(Guard), 1u) << "the player defends himself";
    EXPECT_EQ(BlowsAfterThreeTapsAnd(Roll), 1u);
    EXPECT_EQ(BlowsAfterThreeTapsAnd(AnimationState::None, /*isKnockOut=*/true), 1u) << "the round is over";
}

// Strikes a blow, taps on "Roll" in that frame of it, and returns the frame in which the blow ends.
int32_t EndOfBlowWithRollAt(ScriptedFight& fight, int32_t tap)
{
    for (int32_t frame = 0;; ++frame) {
        AnimationState pressed = frame < 2 ? AnimationState::Combo : AnimationState::None;
        if (frame >= tap && frame < tap + 4)
            pressed = AnimationState::Roll;
        fight.Step({.left = {0, pressed}});
        if (!fight.Left().currentSkill())
            return frame;
    }
}

TEST(Roll, ATapAtAnyTimeOfABlowCounts)
{
    for (int32_t tap = 2; tap < 40; tap += 4) {
        SCOPED_TRACE(fmt::format("in frame {}", tap));
        ScriptedFight fight;
        EndOfBlowWithRollAt(fight, tap);
        EXPECT_TRUE(FSMChecker::IsRoll(&fight.Left()));
    }
}

TEST(Roll, DoesntWaitUntilItsButtonIsLetGo)
{
    ScriptedFight fight;
    constexpr int32_t Tap = 25;
    EXPECT_EQ(EndOfBlowWithRollAt(fight, Tap), Tap);
}

TEST(Roll, EndsNoBlowWhileItCoolsDown)
{
    constexpr int32_t Never = 1000;
    for (const int32_t tap : {8, 36}) {
        ScriptedFight fight;
        const int32_t whole = EndOfBlowWithRollAt(fight, Never);
        fight.Step({.left = {-1, AnimationState::Roll}});
        for (int32_t frame = 0; frame < 60; ++frame)
            fight.Step();
        EXPECT_EQ(EndOfBlowWithRollAt(fight, tap), whole);
    }
}

// The right fighter presses "Max mode" during a skill, and the left one an ultimate in that frame. Returns the frame in
// which the max mode begins.
int32_t BeginOfKeptMaxMode(ScriptedFight& fight, AnimationState during, int32_t ultimate)
{
    using enum ids::Ombrine_AnimationState;
    for (int32_t frame = 1; frame < 300; ++frame) {
        const bool isUltimatePressed = frame >= ultimate && frame < ultimate + 4;
        const AnimationState pressed = frame < 4 ? during : frame < 13 ? MaxModeSkill : None;
        fight.Step({{0, isUltimatePressed ? UltimateSkill : None}, {0, pressed}});
        if (const Skill* skill = fight.Right().currentSkill(); skill && skill->state() == MaxModeSkill)
            return frame;
    }
    return 0;
}

// Two fighters who froze each other would never move again.
TEST(MaxMode, WaitsWhileItsFighterIsFrozen)
{
    constexpr int32_t Never = 1000;
    const FightSetUp setUp{.right = Fighter::Slate, .hasFullRage = true};

    // A blow lets the max mode follow before it ends. A grip that misses ends at once.
    for (const AnimationState during : {AnimationState::Skill03, AnimationState::Skill02}) {
        SCOPED_TRACE(NameOf(during));
        const int32_t begin = BeginOfKeptMaxMode(*std::make_unique<ScriptedFight>(setUp), during, Never);
        ASSERT_GT(begin, 0);
        ScriptedFight fight(setUp);
        EXPECT_GT(BeginOfKeptMaxMode(fight, during, begin), begin);
        for (int32_t frame = 0; frame < 300; ++frame)
            fight.Step();
        EXPECT_TRUE(fight.Left().IsIdle());
        EXPECT_TRUE(fight.Right().IsIdle());
    }
}

// An escape withstands the blows of an ultimate, and goes on under them.
TEST(MaxMode, WaitsWhileAnUltimateHoldsItsFighter)
{
    using enum ids::Ombrine_AnimationState;
    ScriptedFight fight({.hasFullRage = true});
    fight.Left().ResetPosition(fight.Right().position() + Vec3{1, 0, 0});
    const Fixed64 before = fight.Right().currentHp();
    for (int32_t frame = 0; frame < 8; ++frame)
        fight.Step({{0, frame < 6 ? None : UltimateSkill}, {0, frame < 4 ? EscapeSkill : MaxModeSkill}});
    for (; fight.Left().currentSkill(); fight.Step()) {
        ASSERT_EQ(fight.Left().currentSkill()->state(), UltimateSkill);
        const Skill* skill = fight.Right().currentSkill();
        ASSERT_FALSE(skill && skill->state() == MaxModeSkill);
    }
    EXPECT_LT(fight.Right().currentHp(), before);
}
} // namespace
