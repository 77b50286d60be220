#include "battle/combat/controllers/DamageFormula.h"

#include <gtest/gtest.h>

namespace {
TEST(DamageFormula, WorkedExamples)
{
    struct Case {
        const char* what;
        DamageFormula::Hit hit;
        int32_t damage;
    };

    const Case cases[] = {
        {"the bare attack", {.attack = 1000}, 1000},
        {"half of a skill: 1000 * 0.5 * 1.3", {.attack = 1000, .share = 0.5f, .skillRatio = 1.3f}, 650},
        {"critical: 1000 * 1.5", {.attack = 1000, .criticalRatio = 1.5f}, 1500},
        {"with defence: 1000 * (1 - 0.158)", {.attack = 1000, .defenceShare = 0.158f}, 842},
        {"late in a combo: 1000 * 0.7", {.attack = 1000, .comboRatio = 0.7f}, 700},
        {"in max mode: 1000 * 1.2", {.attack = 1000, .maxModeRatio = 1.2f}, 1200},
        {"all of them: 1000 * 0.5 * 1.3 * 1.5 * (1 - 0.158) is 821, and 821 * 0.7 * 1.2 is 689.6",
         {1000, 0.5f, 1.3f, 1.5f, 0.158f, 0.7f, 1.2f},
         690},
        {"a half goes to the even number, before the last ratios: 250.5 * 2",
         {.attack = 501, .share = 0.5f, .maxModeRatio = 2},
         500},
        {"a negative attack doesn't heal", {.attack = -1000}, 0},
    };
    for (const Case& c : cases)
        EXPECT_EQ(float(DamageFormula::Damage(c.hit)), c.damage) << c.what;
}

TEST(DamageFormula, DefenceTakesItsShare)
{
    struct Case {
        int32_t defence;
        int32_t optimum;
        float share;
    };

    const Case cases[] = {
        {0, 10000, 0}, {2000, 10000, 0.158f}, {10000, 10000, 0.475f}, {1000000, 10000, 0.941f}, {-2000, 10000, 0},
        {0, 0, 0},
    };
    for (const Case& c : cases)
        EXPECT_NEAR(float(DamageFormula::DefenceShare(c.defence, c.optimum)), c.share, 1e-6f)
            << c.defence << " with an optimum of " << c.optimum;
}
} // namespace
