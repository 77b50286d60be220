// What lies outside the state hash, and must all the same survive a rollback or the start of another match.
#include "battle/combat/projectiles/Projectile.h"
#include "battle/combat/stats/ComboManager.h"
#include "battle/entities/abilities/AbilityManager.h"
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

TEST(RoundHistory, ACombosLengthDoesNotDependOnRollbacks)
{
    const auto play = [](int32_t framesBetweenRollbacks) {
        ScriptedFight fight;
        const auto inputs = [&](int32_t frame) -> FrameInputs {
            return {{1, frame % 10 == 0 ? AnimationState::Combo : AnimationState::None}, {-1}};
        };
        std::vector<int32_t> counter;
        for (int32_t frame = 1; frame <= 400; ++frame) {
            if (frame % framesBetweenRollbacks == 0) {
                for (int32_t ahead = 0; ahead < 4; ++ahead)
                    fight.Guess(inputs(frame + ahead));
                fight.Restore(frame - 1);
            }
            fight.Step(inputs(frame));
            counter.push_back(fight.Left().Team->ComboMgr()->CurrCombo());
        }
        std::vector<int32_t> combosOfAtLeast;
        for (int32_t hits = 1; hits <= 12; ++hits)
            combosOfAtLeast.push_back(fight.Left().InGameData->GetComboCompleteCount(hits));
        return std::pair(combosOfAtLeast, counter);
    };
    const auto straight = play(1000);
    EXPECT_GT(straight.first.at(2), 0);
    EXPECT_EQ(play(5), straight);
}

TEST(RoundHistory, MaxModeEndsWithTheRound)
{
    ScriptedFight fight({.hasFullRage = true});
    const Character& fighter = fight.Left();
    fight.Step(LeftPresses(AnimationState::MaxModeSkill));
    LetFramesPass(fight, 60);
    ASSERT_TRUE(fighter.CheckMaxMode());

    fight.Service().Reset();
    EXPECT_FALSE(fighter.CheckMaxMode());
    EXPECT_THAT(fighter.AbilityManager->abilities(),
                testing::Each(testing::Pointee(testing::Property(&AbilityBase::IsActive, false))));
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
    const SkillImpactInfo* lastHit = fight.Right().LastDamagedSkillImpactInfo();
    ASSERT_TRUE(lastHit && lastHit->Projectile);
    const Projectile* shot = lastHit->Projectile;
    const auto isPooled = [shot] { return ObjectPoolManager::IsInPool(shot->object->name, shot->object); };
    EXPECT_FALSE(shot->IsFired());
    EXPECT_FALSE(isPooled());

    fight.Right().ForgetLastDamagedSkillImpactInfo();
    LetFramesPass(fight, fight.Service().MaxPrediction);
    EXPECT_FALSE(isPooled());
    LetFramesPass(fight, 2);
    EXPECT_TRUE(isPooled());
}
} // namespace
