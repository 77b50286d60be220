// What lies outside the state hash, and must all the same survive a rollback or the start of another match.
#include "battle/combat/projectiles/Projectile.h"
#include "core/ids/battle.h"
#include "core/pool/ObjectPoolManager.h"
#include "tests/battle/support/RandomPlayer.h"

#include <gmock/gmock.h>

namespace {
constexpr FrameInputs LeftPresses(AnimationState button)
{
    return {.left = {.action = button}};
}

void LetFramesPass(ScriptedFight& fight, int32_t frames)
{
    for (int32_t frame = 0; frame < frames; ++frame)
        fight.Step();
}

TEST(RoundHistory, TheRecordKeepsOnlyWhatReallyHappened)
{
    for (const AnimationState button : {AnimationState::Roll, AnimationState::MaxModeSkill}) {
        SCOPED_TRACE(NameOf(button));
        ScriptedFight fight({.hasFullRage = true});
        const InGameFighterData& record = *fight.Left().InGameData;
        LetFramesPass(fight, 20);

        for (int32_t guess = 0; guess < 3; ++guess)
            fight.Guess(LeftPresses(button));
        EXPECT_EQ(record.GetProgress().actionCount, 1);
        fight.Restore(20);
        EXPECT_EQ(record.GetProgress().actionCount, 0);
        EXPECT_EQ(record.GetProgress().skillCount, 0);

        for (int32_t frame = 0; frame < 3; ++frame)
            fight.Step(LeftPresses(button));
        EXPECT_EQ(record.GetProgress().actionCount, 1);
    }
}

TEST(RoundHistory, MaxModeDrainsTheSameWhateverFrameTheLastMatchEndedIn)
{
    const auto rageAfterMaxMode = [](int32_t lastMatchLength) {
        ScriptedFight fight({.hasFullRage = true, .beforeSkills = [=](Character&) {
                                 ScriptedFight::Service().m_currentFrame = lastMatchLength;
                             }});
        LetFramesPass(fight, 5);
        fight.Step(LeftPresses(AnimationState::MaxModeSkill));
        LetFramesPass(fight, 150);
        EXPECT_TRUE(fight.Left().HasCondition(ActorConditions::MaxMode));
        return float(fight.Left().BattleController()->CurrentRagePoint());
    };
    EXPECT_EQ(rageAfterMaxMode(4321), rageAfterMaxMode(0));
}

TEST(RoundHistory, ASpentProjectileReturnsToItsPoolWhenNoSnapshotNamesIt)
{
    ScriptedFight fight({.left = Fighter::Bolt, .right = Fighter::Ash});
    fight.Step(LeftPresses(AnimationState::Skill01));
    LetFramesPass(fight, 200);
    const SkillImpactInfo* lastHit = fight.Right().m_state.lastDamagedSkillImpactInfo;
    ASSERT_TRUE(lastHit && lastHit->Projectile);
    const Projectile* shot = lastHit->Projectile;
    const auto isPooled = [shot] { return ObjectPoolManager::IsInPool(shot->object->name, shot->object); };
    EXPECT_FALSE(shot->IsFired());
    EXPECT_FALSE(isPooled());

    fight.Right().m_state.lastDamagedSkillImpactInfo = nullptr;
    LetFramesPass(fight, fight.Service().MaxPrediction);
    EXPECT_FALSE(isPooled());
    LetFramesPass(fight, 2);
    EXPECT_TRUE(isPooled());
}
} // namespace
