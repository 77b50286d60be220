#include "modes/tutorial/TutorialDuel.h"
#include "tests/battle/support/ScriptedFight.h"

#include <gtest/gtest.h>

TEST(TutorialDuel, AnExplanationForgetsWhatWasPressedBefore)
{
    ScriptedFight fight;
    fight.Step({.left = {0, AnimationState::Skill03}});
    for (int32_t frame = 0; frame < 10; ++frame)
        fight.Step({.left = {0, AnimationState::Skill01}});
    ASSERT_EQ(fight.Left().battle->ReservedSkill(), AnimationState::Skill01);

    TutorialDuel::HoldInput();
    for (int32_t frame = 0; frame < 120; ++frame)
        fight.Step();
    TutorialDuel::ReleaseInput();
    for (int32_t frame = 0; frame < 5; ++frame)
        fight.Step();
    EXPECT_FALSE(fight.Left().currentSkill());
}
