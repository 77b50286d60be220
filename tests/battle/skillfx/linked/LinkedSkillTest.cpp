#include "../../WithSkills.h"
#include "battle/skillfx/linked/SkillEffectInputKeyHoldLinkedSkill.h"
#include "battle/skillfx/linked/SkillEffectInputKeyLinkedSkill.h"

using LinkedSkillTest = WithSkills;

TEST_F(LinkedSkillTest, OnlyAPressInsideTheWindowCastsTheDerivedSkill)
{
    Skill* skill = AddSkill("Skill", 2);
    Skill* derived = AddSkill("Derived");
    skill->m_derivedSkill01 = derived;
    auto* window = AddEffect<SkillEffectInputKeyLinkedSkill>(skill);
    window->m_inputKeyStartFrame = 15;
    window->m_inputKeyEndFrame = 45;
    window->m_castingSkillFrame = 30;
    Prepare();

    m_battle->CastingSkill(skill, false);
    Step(2);
    m_battle->CheckCastingInputKeyLinkedSkill(AnimationState::DerivedSkill);
    EXPECT_FALSE(window->IsKeyInput());
    Step();
    m_battle->CheckCastingInputKeyLinkedSkill(AnimationState::DerivedSkill);
    Step();
    EXPECT_EQ(m_battle->currentSkill(), skill);
    Step();
    EXPECT_EQ(m_battle->currentSkill(), derived);
    EXPECT_FALSE(skill->isCasting());
}

TEST_F(LinkedSkillTest, AChargeCastsTheStepThatWasReached)
{
    Skill* charge = AddSkill("Charge", 10);
    Skill* weak = AddSkill("Weak");
    Skill* strong = AddSkill("Strong");
    charge->m_isCharging = true;
    charge->m_chargingSkills = {{0.5f, weak}, {1, strong}};
    auto* hold = AddEffect<SkillEffectInputKeyHoldLinkedSkill>(charge, 15);
    Prepare();

    struct Case {
        const char* what;
        float keepTime;
        int32_t heldFrames;
        bool isReleased;
        const Skill* cast;
    };

    const Case cases[] = {
        {"released before the first step", 0.5f, 0, true, nullptr},
        {"released between the steps", 0.5f, 2, true, weak},
        {"still within the keep time", 0.5f, 4, false, charge},
        {"held past the keep time", 0.5f, 5, false, strong},
        {"no limit", -1, 20, false, charge},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        charge->m_keepChargeTime = c.keepTime;
        m_battle->CastingSkill(charge, false);
        Step(2);
        ASSERT_EQ(m_battle->currentSkill(), charge) << "nothing is cast before the effect's start";

        hold->SetHoldState(true);
        Step(c.heldFrames);
        hold->SetHoldState(!c.isReleased);
        Step();
        EXPECT_EQ(m_battle->currentSkill(), c.cast);
        m_battle->CancelCurrentSkill();
    }
}
