#include "../../WithSkills.h"
#include "battle/combat/hits/SkillImpactInfo.h"
#include "battle/combat/skills/ISkillFrameUpdater.h"
#include "battle/skillfx/projectile/SkillEffectFireProjectile.h"
#include "core/ids/battle.h"
#include "core/ids/core.h"
#include "core/ids/fighters.h"
#include "core/ids/tables.h"
#include "data/model/match/BaseRule.h"
#include "data/tables/battle/GameInfoModeTable.h"
#include "data/tables/fighters/SkillProto.h"
#include "tests/battle/support/ScriptedFight.h"

#include <gmock/gmock.h>

using SkillTest = WithSkills;

TEST_F(SkillTest, RunsEffectsByStartFrameThenPriorityThenPlace)
{
    struct LateEffect : TracingEffect {
        Priority priority() const override { return Priority::Low; }
    };

    Skill* skill = AddSkill("Skill");
    SkillEffectBase* low = AddEffect<LateEffect>(skill, 10);
    SkillEffectBase* first = AddEffect<TracingEffect>(skill, 10.00004f);
    SkillEffectBase* second = AddEffect<TracingEffect>(skill, 10);
    SkillEffectBase* zero = AddEffect<TracingEffect>(skill, 0);
    SkillEffectBase* unset = AddEffect<TracingEffect>(skill, -1);
    AddEffect<TracingEffect>(skill)->IsIgnoreSkillEffectBase = true;
    Prepare();

    const std::vector<SkillEffectBase*> order(skill->CastingEffects().begin(), skill->CastingEffects().end());
    EXPECT_EQ(order, (std::vector{unset, zero, first, second, low}));
    EXPECT_EQ(low->m_effectIndex, 4);
}

TEST_F(SkillTest, AFixedTimeSkillEndsInTheFrameThatReadsOne)
{
    Skill* skill = AddSkill("Skill");
    skill->m_bInvincible = true;
    const auto* effect = AddEffect<TracingEffect>(skill);
    Prepare();

    m_battle->CastingSkill(skill, false);
    Step(4);
    EXPECT_EQ(m_battle->currentSkill(), skill);
    EXPECT_TRUE(m_actor->IsInvincible());
    Step();
    EXPECT_EQ(m_battle->currentSkill(), nullptr);
    EXPECT_FALSE(m_actor->IsInvincible());
    EXPECT_EQ(effect->trace, "SUUUE");
}

TEST_F(SkillTest, ATableRowSaysWhetherItsHitsBreakAGuard)
{
    Skill* skill = AddSkill("Skill");
    const auto* volume = AddEffect<SkillImpactInfo>(skill);
    const SkillProto row{.guardCrash = 1};
    skill->Initialize(nullptr, nullptr, nullptr, &row, skill->state());
    EXPECT_TRUE(volume->m_isBreakDefense);
}

TEST_F(SkillTest, TheRangeInWhichAShotLooksForItsAnchorHitsNobody)
{
    Skill* skill = AddSkill("Skill");
    auto* shot = AddEffect<SkillEffectFireProjectile>(skill, 2);
    shot->m_isUseAttach = true;
    shot->m_checkRangeType = SkillImpactInfo::Type::Box;
    shot->m_checkRangeBoxSize = {1, 1, 1};
    Prepare();
    skill->RefreshAddons();
    EXPECT_EQ(skill->CastingEffects().size(), 1u);
    EXPECT_EQ(skill->FirstImpactFrame(), 2);
}

// An effect that ends its skill when it is itself ended by the skill must not end it a second time.
TEST_F(SkillTest, ACastEndsOnce)
{
    struct EndingEffect : SkillEffectBase {
        void EndEffect() override
        {
            SkillEffectBase::EndEffect();
            GetSkill()->CancelSkill(false, false);
        }
    };

    Skill* skill = AddSkill("Skill");
    AddEffect<EndingEffect>(skill);
    Prepare();
    std::vector<bool> ends;
    skill->skillAnimation()->endOfSkillCallBack.Add([&](AnimationState, bool isLinked) { ends.push_back(isLinked); });
    m_battle->CastingSkill(skill, false);
    Step();
    skill->CancelSkill(true, true);
    EXPECT_EQ(ends, std::vector{true});
}

TEST_F(SkillTest, ALoopingEffectStartsOnceAndEndsInTheLastPass)
{
    Skill* skill = AddSkill("Skill");
    skill->m_isLoop = true;
    skill->m_loopType = SkillLoopType::Count;
    skill->m_loopValue = 1;
    skill->m_skillActions = {{.m_endFrame = 30}};
    const auto* once = AddEffect<TracingEffect>(skill, 0, 15);
    auto* looping = AddEffect<TracingEffect>(skill);
    looping->m_isLoop = true;
    Prepare();

    m_battle->CastingSkill(skill, false);
    Step(8);
    EXPECT_TRUE(skill->isCasting());
    Step();
    EXPECT_FALSE(skill->isCasting());
    EXPECT_EQ(once->trace, "SUE");
    EXPECT_EQ(looping->trace, "SUUUUUUUUE");
}

TEST_F(SkillTest, ActionsGoOnByABufferedPressOrAQuickRecast)
{
    Skill* skill = AddSkill("Skill", 3);
    skill->m_skillActions = {{.m_endFrame = 15}, {.m_endFrame = 30}, {.m_endFrame = 90}};
    skill->m_marginTime = 0.5f;
    Prepare();

    m_battle->CastingSkill(skill, false);
    EXPECT_EQ(skill->CurrentSkillAction(), 0);
    m_battle->SetReservedSkill(skill->state());
    Step(3);
    EXPECT_EQ(skill->CurrentSkillAction(), 1);
    Step(2);
    EXPECT_FALSE(skill->isCasting());

    m_battle->CastingSkill(skill, false);
    EXPECT_EQ(skill->CurrentSkillAction(), 2);
    m_battle->CancelCurrentSkill();
    Step(2);
    m_battle->CastingSkill(skill, false);
    EXPECT_EQ(skill->CurrentSkillAction(), 0);
}

TEST_F(SkillTest, TheComboButtonWalksTheChainAndStartsOver)
{
    Skill* first = AddSkill("Combo1");
    Skill* second = AddSkill("Combo2");
    first->m_linkedSkill = second;
    first->m_marginTime = 2;
    m_actor->AddTimer(TimerType::ComboLinkedKeep);
    Prepare();
    const SkillProto row{.activeSkillType = ActiveSkillType::Combo};
    first->Initialize(nullptr, nullptr, nullptr, &row, first->state());

    for (const Skill* expected : {first, second, first}) {
        m_battle->CastingSkill(first, false);
        EXPECT_EQ(m_battle->currentSkill(), expected);
        m_battle->CancelCurrentSkill();
    }
}

TEST_F(SkillTest, ChargingLevelsGetTheirTypes)
{
    Skill* start = AddSkill("Start");
    Skill* loop1 = AddSkill("Loop1");
    Skill* end1 = AddSkill("End1");
    Skill* loop2 = AddSkill("Loop2");
    Skill* end2 = AddSkill("End2");
    start->m_linkedSkill = loop1;
    loop1->m_isCharging = true;
    loop1->m_chargingSkills = {{0, end1}, {1, loop2}};
    loop2->m_isCharging = true;
    loop2->m_chargingSkills = {{0, end2}};
    Prepare();

    for (const Skill* skill : {start, loop1, end1, loop2, end2}) {
        EXPECT_EQ(NameOf(skill->ChargingSkillType), skill->object->name);
        EXPECT_EQ(skill->RootSkill(), start);
    }
}

TEST_F(SkillTest, AChainInACircleKeepsItsRootAndIsRaisedOnce)
{
    Skill* first = AddSkill("First");
    Skill* second = AddSkill("Second");
    first->m_linkedSkill = second;
    second->m_linkedSkill = first;
    Prepare();

    EXPECT_EQ(first->RootSkill(), first);
    EXPECT_EQ(second->RootSkill(), first);
    first->AddDamageValue(8, 0);
    EXPECT_EQ(float(first->DamageRatio()), 4);
    EXPECT_EQ(float(second->DamageRatio()), 2);
}

TEST(FighterSkills, AnExcludedSkillTakesThoseBelowItAlong)
{
    struct RuleWithoutMaxMode : BaseRule {
        bool UseSkillMaxMode() const override { return false; }
    };

    ScriptedFight fight({.beforeSkills = [](Character& fighter) {
        InGameManager::Instance()->SetRuleData(std::make_shared<RuleWithoutMaxMode>());
        const std::vector<Ref<Skill>> skills = fighter.object->FindAllBelow<Skill>(Which::All);
        const auto skillOf = [&](AnimationState state) {
            return *std::ranges::find(skills, state, [](const Skill* skill) { return skill->m_animationState; });
        };
        skillOf(AnimationState::Skill03)->transform->SetParent(skillOf(AnimationState::MaxModeSkill)->transform);
    }});
    for (int32_t frame = 0; frame < 5; ++frame)
        fight.Step();
    EXPECT_THAT(fight.errors, testing::IsEmpty());
    EXPECT_FALSE(fight.Left().battle->GetSkill(AnimationState::Skill03));
    EXPECT_TRUE(fight.Left().battle->GetSkill(AnimationState::Skill02));
}

TEST(FighterSkills, TheFirstActionSetsTheSpeedOfTheCast)
{
    ScriptedFight fight;
    Skill* skill = fight.Left().battle->GetSkill(AnimationState::Skill01);
    skill->m_skillActions.front().m_animationSpeed = 1.5f;
    fight.Step({.left = {0, AnimationState::Skill01}});
    EXPECT_EQ(fight.Left().currentSkill(), skill);
    EXPECT_EQ(fight.Left().animationDriver->GetAnimationSpeed(), 1.5f);
}

TEST(FighterSkills, ALoopRepeatsTheClip)
{
    ScriptedFight fight;
    Skill* skill = fight.Left().battle->GetSkill(AnimationState::Skill01);
    skill->m_isLoop = true;
    skill->SetLoopInfo(SkillLoopType::Count, 1);
    fight.Step({.left = {0, AnimationState::Skill01}});
    EXPECT_TRUE(skill->isCasting());
    while (skill->isCasting() && fight.Frame() < 200)
        fight.Step();
    EXPECT_FALSE(skill->isCasting());
    EXPECT_EQ(skill->CurrentLoopCount(), 2) << "the passes that are over";
}

TEST(FighterSkills, OnlyAFreshGuardProtectsTheAnswer)
{
    struct Guard {
        int32_t framesAgo;
        bool isFresh;
    };

    ScriptedFight fight;
    TableData::GameInfoModeTable::SetRows(
        {{.gameinfoModeIndex = int32_t(GameInfoModeType::GuardSuccessCheckFrame), .modeSetting1 = "30"},
         {.gameinfoModeIndex = int32_t(GameInfoModeType::GuardSuccessCancelFrameAdd), .modeSetting1 = "1"}});
    fight.Step({.left = {0, AnimationState::Skill01}});
    ASSERT_TRUE(fight.Left().currentSkill());

    // A practice starts its frames over, and then the last guard seems to lie ahead.
    for (const auto& [framesAgo, isFresh] : {Guard{0, true}, Guard{30, true}, Guard{31, false}, Guard{-5000, false}}) {
        fight.Left().battle->SetLastGuardFrame(fight.Frame() - framesAgo);
        EXPECT_EQ(fight.Left().currentSkill()->isDamageCancel(), !isFresh) << framesAgo;
    }
}

TEST_F(SkillTest, ASkillWithoutLengthOrActionsEndsAtOnce)
{
    Skill* skill = AddSkill("Skill", -1);
    skill->m_marginTime = 5;
    skill->m_extraAnimFrame = 10;
    Prepare();

    for (int32_t cast = 0; cast < 2; ++cast) {
        m_battle->CastingSkill(skill, false);
        EXPECT_TRUE(skill->isDamageCancel());
        Step();
        EXPECT_FALSE(skill->isCasting());
    }
}

TEST_F(SkillTest, ARestoreTakesBackTheElapsedTimeAndUndoneCasts)
{
    struct ShownEffect : TracingEffect, IMementoExeclude {};

    Skill* skill = AddSkill("Skill");
    const auto* saved = AddEffect<TracingEffect>(skill);
    const auto* shown = AddEffect<ShownEffect>(skill);
    Prepare();
    SkillBaseInfoMemento idle;
    SkillBaseInfoMemento begun;
    skill->SetBaseMementoInfo(idle);
    const int32_t idleFrame = SyncClock::current->m_currentFrame;
    Step();
    m_battle->CastingSkill(skill, false);
    Step();
    skill->SetBaseMementoInfo(begun);

    Step(2);
    skill->DeSerializeBaseInfo(begun);
    Step();
    EXPECT_EQ(skill->NormalizedTime(), 0.25f);

    SyncClock::current->m_currentFrame = idleFrame;
    skill->DeSerializeBaseInfo(idle);
    EXPECT_FALSE(saved->IsRunning());
    EXPECT_FALSE(saved->trace.ends_with('E'));
    EXPECT_TRUE(shown->trace.ends_with('E'));
}
