#include "battle/combat/hits/SkillImpactInfo.h"
#include "battle/combat/skills/Skill.h"
#include "battle/combat/stats/DamagedComboManager.h"
#include "battle/skillfx/projectile/SkillEffectProjectile.h"

#include <gtest/gtest.h>

TEST(DamagedCombo, LongChainsLoseStrength)
{
    struct Case {
        const char* what;
        float step;
        float bound;
        int32_t threshold;
        int32_t moves;
        float ratio;
    };

    const Case cases[] = {
        {"below the threshold", 0.1f, 0.5f, 3, 2, 1.0f},
        {"the move that reaches it", 0.1f, 0.5f, 3, 3, 0.9f},
        {"stops at the bound", 0.1f, 0.5f, 3, 9, 0.5f},
        {"threshold 0 counts as 1", 0.1f, 0.5f, 0, 1, 0.9f},
        {"a bonus stops at its own bound", -0.1f, -0.2f, 1, 5, 1.2f},
        {"a bound of the other sign is ignored", -0.1f, 0.2f, 1, 5, 1.5f},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        DamagedComboManager combo;
        combo.Initialize(c.step, c.bound, c.threshold);
        combo.SetMemento({.comboCount = c.moves});
        EXPECT_NEAR(float(combo.GetDamageRatio()), c.ratio, 1e-4f);
    }
}

TEST(DamagedCombo, AMoveCountsOnce)
{
    SceneObject* fighter = SceneObject::Create("Fighter");
    const auto hitOf = [&](const Ref<Skill>& skill) {
        const Ref<SkillImpactInfo> impact = fighter->Add<SkillImpactInfo>();
        impact->SetSkill(skill);
        skill->FirstSkillProjectile = fighter->Add<SkillEffectProjectile>();
        skill->FirstSkillProjectile->m_fStartFrame = 5;
        return impact;
    };
    const Ref<Skill> drive = fighter->Add<Skill>();
    const Ref<Skill> rise = fighter->Add<Skill>();

    DamagedComboManager combo;
    combo.Initialize(0.1f, 0.5f, 1);

    // Two hits of one move count once, and another move counts again.
    combo.AddCombo(*hitOf(drive));
    combo.AddCombo(*hitOf(drive));
    EXPECT_EQ(combo.ComboCount(), 1);
    combo.AddCombo(*hitOf(rise));
    EXPECT_EQ(combo.ComboCount(), 2);
    DamagedComboMgrMemento before;
    combo.CreateMemento(before);

    // A reset forgets both the count and the last move.
    combo.ResetCombo();
    combo.AddCombo(*hitOf(rise));
    EXPECT_EQ(combo.ComboCount(), 1);

    // A rollback brings both back, so the last move still doesn't count twice.
    combo.SetMemento(before);
    combo.AddCombo(*hitOf(rise));
    EXPECT_EQ(combo.ComboCount(), 2);

    // The same move counts again when the attacker starts it anew.
    combo.ResetLastSkill();
    combo.AddCombo(*hitOf(rise));
    EXPECT_EQ(combo.ComboCount(), 3);
}
