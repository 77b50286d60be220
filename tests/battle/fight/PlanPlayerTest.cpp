// How the computer's players answer a finish. They play the right side from then on, and only watch before.
#include "battle/combat/skills/Skill.h"
#include "bots/opponents/PlanPlayer.h"
#include "tests/battle/support/ScriptedFight.h"

#include <gtest/gtest.h>

namespace {
class FinishAgainstPlanPlayer {
public:
    FinishAgainstPlanPlayer(float distance, int32_t seed) : m_player(Fighter::Bolt, seed)
    {
        fight.Left().ResetPosition(fight.Right().position() + Vec3{distance, 0, 0});
    }

    // Taps the left side's button until something has happened.
    template <class Condition>
    void TapUntil(AnimationState button, const Condition& hasHappened)
    {
        while (!hasHappened() && fight.Frame() < 300)
            Step({0, fight.Frame() % 4 < 2 ? button : AnimationState::None});
        EXPECT_TRUE(hasHappened());
    }

    void CastFinish()
    {
        TapUntil(AnimationState::FinishSkill01, [&] { return IsFinishing(); });
        while (IsFinishing())
            Step();
    }

    ScriptedFight fight{{.hasFullRage = true}};

private:
    bool IsFinishing() const
    {
        const Skill* skill = fight.Left().currentSkill();
        return skill && skill->IsFinishSkill();
    }

    void Step(const PadInput& left = {})
    {
        const PadInput right = m_player.Next(fight.Right(), fight.Left());
        fight.Step({left, IsFinishing() ? right : PadInput{}});
    }

    bots::PlanPlayer m_player;
};

TEST(PlanPlayer, RollsOutOfAFinishAlsoFromTheGround)
{
    FinishAgainstPlanPlayer duel(1.3f, 1);
    const Character& player = duel.fight.Right();
    duel.TapUntil(AnimationState::Combo, [&] { return player.IsDown(); });
    const Fixed64 before = player.currentHp();
    duel.CastFinish();
    EXPECT_EQ(player.currentHp(), before);
}

TEST(PlanPlayer, GuardsAFinishAndStrikesBack)
{
    constexpr int32_t Rounds = 8;
    int32_t answers = 0;
    for (int32_t seed = 0; seed < Rounds; ++seed) {
        FinishAgainstPlanPlayer duel(1.5f, seed);
        duel.CastFinish();
        EXPECT_GT(float(duel.fight.Right().normalizedHp()), 0.95f) << "seed " << seed;
        answers += duel.fight.Left().normalizedHp() < 1;
    }
    EXPECT_GE(answers, Rounds / 2);
}
} // namespace
