#include "app/messages/MessageDispatcher.h"
#include "tests/battle/support/ForceStat.h"
#include "tests/battle/support/RandomPlayer.h"

#include <gmock/gmock.h>

namespace {
bool AreInReach(const ScriptedFight& fight)
{
    return std::abs(fight.Left().position().x - fight.Right().position().x) < 1.3f;
}

// Walks up to the opponent, and taps the button there.
PadInput Attack(const ScriptedFight& fight, const Character& attacker, const Character& victim, AnimationState button)
{
    if (!AreInReach(fight))
        return {StickTowards(attacker, victim)};
    return fight.Frame() % 8 < 4 ? PadInput{0, button} : PadInput{};
}

TEST(KnockOut, AnyFighterCanBeatAnyOther)
{
    for (int32_t winner = 1; winner <= 6; ++winner) {
        for (int32_t loser = 1; loser <= 6; ++loser) {
            const bool isWinnerLeft = winner <= loser;
            SCOPED_TRACE(fmt::format("{} beats {}", NameOf(Fighter(winner)), NameOf(Fighter(loser))));
            ScriptedFight fight({Fighter(isWinnerLeft ? winner : loser), Fighter(isWinnerLeft ? loser : winner)});
            Character& attacker = isWinnerLeft ? fight.Left() : fight.Right();
            Character& victim = isWinnerLeft ? fight.Right() : fight.Left();

            // A few combos are enough to show that blows land, and that the victim gets up in between.
            victim.SetCurrentHP(victim.MaxHp() / 4);
            for (int32_t frame = 0; frame < fight.Service().maxSyncFrame && !fight.IsOver(); ++frame) {
                const PadInput input = Attack(fight, attacker, victim, AnimationState::Combo);
                fight.Step(isWinnerLeft ? FrameInputs{.left = input} : FrameInputs{.right = input});
            }
            ASSERT_TRUE(fight.IsOver());
            EXPECT_LE(victim.currentHp(), 0);
            EXPECT_EQ(attacker.currentHp(), attacker.MaxHp());
            EXPECT_EQ(fight.outcome->loser, isWinnerLeft ? "right" : "left");
            EXPECT_THAT(fight.errors, testing::IsEmpty());
        }
    }
}

// A blow that throws a body on out of its bounce plays only the end of the clip.
TEST(KnockOut, ABodyFallsToTheGround)
{
    ScriptedFight fight({.hasFullRage = true});
    Character& victim = fight.Right();
    const auto isBouncing = [&] { return victim.animationDriver->IsPlaying(AnimationState::Float_Bounce); };
    fight.Left().ResetPosition(victim.position() + Vec3{1.2f, 0, 0});
    victim.SetCurrentHP(1);
    MessageDispatcher::DispatchMessage(0, victim.entityID(), TelegramMessage::Actor::Damaged,
                                       int32_t(AnimationState::Float_Start));
    victim.movement->SetForce({0, 7, 0});
    for (int32_t frame = 0; frame < 200 && !fight.IsOver(); ++frame)
        fight.Step({.left = {0, isBouncing() ? AnimationState::EscapeSkill : AnimationState::None}});
    ASSERT_TRUE(fight.IsOver());
    ASSERT_GT(victim.position().y, 0.1f);

    ScriptedFight::Service().action->CharacterRoundEnd();
    ScriptedFight::TickTimes(120);
    EXPECT_EQ(victim.position().y, 0);
}

TEST(KnockOut, ABlowThatKnocksBackThrowsWhoeverStood)
{
    ScriptedFight fight({.hasFullRage = true});
    const Character& victim = fight.Right();
    fight.Left().ResetPosition(victim.position() + Vec3{1.2f, 0, 0});
    fight.Right().SetCurrentHP(1);
    for (int32_t frame = 0; frame < 60 && !fight.IsOver(); ++frame)
        fight.Step({.left = {0, frame == 0 ? AnimationState::EscapeSkill : AnimationState::None}});
    ASSERT_TRUE(fight.IsOver());
    const float start = victim.position().x;

    ScriptedFight::Service().action->CharacterRoundEnd();
    ScriptedFight::TickTimes(120);
    EXPECT_GT(std::abs(victim.position().x - start), 0.5f);
}

// The attack is 1000. Defence takes off 0.95 * defence / (defence + 10000), kept to three decimals.
TEST(KnockOut, ABlowDoesTheDamageOfTheFormula)
{
    struct Case {
        const char* what;
        AnimationState button;
        int32_t defence;
        bool isCritical;
        int32_t damage;
    };

    const Case cases[] = {
        {"a jab: 1000 * 0.45", AnimationState::Combo, 0, false, 450},
        {"with defence: 450 * (1 - 0.158)", AnimationState::Combo, 2000, false, 379},
        {"with much defence: 450 * (1 - 0.475)", AnimationState::Combo, 10000, false, 236},
        {"critical: 450 * 1.5 * (1 - 0.158)", AnimationState::Combo, 2000, true, 568},
        {"a skill: 1000 * 0.6 * (1 - 0.158)", AnimationState::Skill01, 2000, false, 505},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        ScriptedFight fight({Fighter::Ash, Fighter::Bolt});
        Character& attacker = fight.Left();
        Character& victim = fight.Right();
        ForceStat(attacker, BattleStat::Attack, BattleStat::AttackV, 1000);
        ForceStat(attacker, BattleStat::AttackBalance, BattleStat::AttackBalance, 0);
        ForceStat(attacker, BattleStat::AttackBalanceMax, BattleStat::AttackBalanceMax, 0);
        ForceStat(attacker, BattleStat::CriRate, BattleStat::CriRateV, c.isCritical ? 1 : 0);
        ForceStat(attacker, BattleStat::CriDmgRate, BattleStat::CriDmgRateV, Fixed64(1.5f));
        ForceStat(victim, BattleStat::Defence, BattleStat::DefenceV, c.defence);
        for (int32_t frame = 0; frame < 300 && victim.currentHp() == victim.MaxHp(); ++frame)
            fight.Step({.left = Attack(fight, attacker, victim, c.button)});
        EXPECT_EQ(float(victim.MaxHp() - victim.currentHp()), c.damage);
    }
}

// Nobody could press anything to end it, and the next round would never begin. It ends at the same place on both
// clients, so neither lets the other fighter finish first.
TEST(KnockOut, AnEndlessLoopEndsAtOnceWithTheRound)
{
    for (const bool isLocalLeft : {true, false}) {
        ScriptedFight fight({.isLocalLeft = isLocalLeft, .beforeSkills = [](Character& fighter) {
                                 if (const Transform* drive = fighter.transform->FindBelow("Drive"))
                                     drive->object->Get<Skill>()->m_isLoop = true;
                             }});
        fight.Step({.left = {0, AnimationState::Skill01}, .right = {0, AnimationState::Skill01}});
        for (int32_t frame = 0; frame < 5; ++frame)
            fight.Step();
        const Skill* loop = fight.Left().currentSkill();
        ASSERT_TRUE(loop && loop->isCasting());
        ASSERT_TRUE(fight.Right().IsAttacking());
        fight.Service().SetEnableSync(false);
        const RoutineHandle wait = fight.Left().StartRoutine(InGameManager::Instance()->PVPWaitSkillEnd());
        EXPECT_FALSE(loop->isCasting());
        fight.TickTimes(90);
        EXPECT_FALSE(wait.IsRunning());
    }
}
} // namespace
