// What is left of looks and sounds once a rollback has taken back a wrong guess about them.
#include "app/sound/SoundManager.h"
#include "battle/combat/hits/SkillAdditionImpact.h"
#include "battle/combat/hits/SkillImpactInfo.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/animation/AnimationEffect.h"
#include "battle/entities/fighter/Pet.h"
#include "battle/entities/traits/ActorTraits.h"
#include "battle/entities/visuals/ShownEffects.h"
#include "battle/skillfx/object/SkillEffectCreateTemplate.h"
#include "core/ids/settings.h"
#include "engine/audio/Audio.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/World.h"
#include "tests/battle/support/ScriptedFight.h"

#include <gtest/gtest.h>

namespace {
bool IsMusicQuiet()
{
    return SoundManager::Instance()->IsChangedVolume(ids::SettingType::BGM);
}

// Looks for a cloud, a spark or the like by the name of its outermost object.
bool IsSeen(std::string_view name)
{
    return std::ranges::any_of(World::FindAll<ParticleSystem>(), [=](const ParticleSystem* each) {
        return each->IsPlaying() && each->transform->Root()->object->name == name;
    });
}

bool IsHedgeGone()
{
    return !IsSeen("Fx_Root");
}

// Returns how many frames pass until then.
int32_t StepUntil(ScriptedFight& fight, bool (*isSo)())
{
    int32_t frames = 0;
    for (; frames < 300 && !isSo(); ++frames)
        fight.Step({});
    return frames;
}

bool IsMusicLoud()
{
    return !IsMusicQuiet();
}

TEST(UndoneLooks, TheDustOfAFallOutlastsAGuessedSecondFall)
{
    ScriptedFight fight;
    AnimationEffect* fall = nullptr;
    for (AnimationEffect* each : fight.Right().object->FindAllBelow<AnimationEffect>(Which::All))
        if (each->m_state == AnimationState::KnockDown)
            fall = each;
    ASSERT_TRUE(fall);
    fight.Step({});
    fall->Effects().front()->Run();
    fall->Effects().front()->StartEffect();
    fight.Step({});
    ASSERT_TRUE(IsSeen("Dust"));

    const int32_t frame = fight.Frame();
    fight.Guess({});
    fall->Run(AnimationState::KnockDown);
    fight.Restore(frame);
    fight.Step({});
    EXPECT_TRUE(IsSeen("Dust"));
}

TEST(UndoneLooks, AFollowUpThatStrikesAnewIsSeenAgain)
{
    ScriptedFight fight({.beforeSkills = [](Character& fighter) {
        for (const SkillImpactInfo* hit : fighter.object->FindAllBelow<SkillImpactInfo>(Which::All)) {
            if (!hit->m_SkillAdditionImpact)
                continue;
            SceneObject* glow = Instantiate(hit->m_hitEffect.Get());
            glow->name = "Glow";
            glow->SetActive(false);
            SkillEffectCreateTemplate* effect =
                SceneObject::Create("Effect", hit->m_SkillAdditionImpact->transform)->Add<SkillEffectCreateTemplate>();
            effect->m_template = glow;
            effect->m_isLockPosition = true;
        }
    }});
    fight.Left().ResetPosition(fight.Right().position() + Vec3{1.7f, 0, 0});
    fight.Step({.left = {.action = AnimationState::Skill03}});
    bool isGuessed = false;
    while (!isGuessed && fight.Frame() < 200) {
        const int32_t frame = fight.Frame();
        fight.Guess({});
        isGuessed = IsSeen("Glow");
        fight.Restore(frame);
        fight.Step();
    }
    EXPECT_TRUE(isGuessed);
    ShownEffects::RemoveWrongOnes();
    EXPECT_TRUE(IsSeen("Glow"));
}

// A pet lives beside the simulation: no frame that runs again shows its effects once more.
TEST(UndoneLooks, ARollbackLeavesThePetsEffects)
{
    ScriptedFight fight({.left = Fighter::Wren});
    SkillEffectBase* dust = nullptr;
    for (AnimationEffect* each : fight.Left().object->FindAllBelow<AnimationEffect>(Which::All))
        if (each->m_state == AnimationState::KnockDown)
            dust = each->Effects().front();
    ASSERT_TRUE(dust);
    fight.Step({});
    const int32_t frame = fight.Frame();
    fight.Guess({});
    const Ref petsDust = Instantiate(dust->object, fight.Left().m_petList.front()->transform)->Get<SkillEffectBase>();
    petsDust->Run();
    petsDust->StartEffect();
    ASSERT_TRUE(IsSeen("Dust"));
    fight.Restore(frame);
    fight.Step({});
    ShownEffects::RemoveWrongOnes();
    EXPECT_TRUE(IsSeen("Dust"));
}

TEST(UndoneLooks, AHedgeWhoseEndWasGuessedStandsNoLonger)
{
    const auto framesAfterCancel = [](bool isEndGuessed) {
        ScriptedFight fight({.left = Fighter::Moss});
        fight.Step({.left = {0, AnimationState::Skill03}});
        for (int32_t i = 0; i < 75; ++i)
            fight.Step({});
        EXPECT_FALSE(IsHedgeGone());
        if (isEndGuessed) {
            const int32_t frame = fight.Frame();
            while (!IsHedgeGone() && fight.Frame() < frame + 12)
                fight.Guess({});
            EXPECT_TRUE(IsHedgeGone());
            fight.Restore(frame);
        }
        fight.Step({});
        fight.Left().currentSkill()->CancelSkill(false, false);
        return StepUntil(fight, IsHedgeGone);
    };
    EXPECT_EQ(framesAfterCancel(true), framesAfterCancel(false));
}

TEST(UndoneLooks, AnAuraWhoseEndWasGuessedGoesOnWithItsSound)
{
    ScriptedFight fight({.hasFullRage = true});
    fight.Step({.left = {0, AnimationState::UltimateSkill}});
    StepUntil(fight, [] { return World::FindByName("AshAura") != nullptr; });
    const int32_t firstFrame = fight.Frame();
    while (fight.Frame() < firstFrame + 75)
        fight.Step({});

    const int32_t frame = fight.Frame();
    fight.Guess({});
    fight.Left().currentSkill()->CancelSkill(false, false);
    EXPECT_FALSE(World::FindByName("AshAura"));
    fight.Restore(frame);
    fight.Step({});
    fight.Step({});
    const SceneObject* aura = World::FindByName("AshAura");
    ASSERT_TRUE(aura);
    EXPECT_NEAR(aura->Get<AudioSource>()->Time(), float(fight.Frame() - firstFrame) / 60, 0.05f);
}

TEST(UndoneLooks, AnAuraThatWasBroughtBackOutlastsAnotherRollback)
{
    ScriptedFight fight({.hasFullRage = true});
    const auto isSeen = [] { return World::FindByName("AshAura") != nullptr; };
    fight.Step({.left = {0, AnimationState::UltimateSkill}});
    const int32_t frame = StepUntil(fight, isSeen) + 75;
    while (fight.Frame() < frame)
        fight.Step({});

    fight.Guess({});
    fight.Left().currentSkill()->CancelSkill(false, false);
    for (int32_t rollback = 0; rollback < 2; ++rollback) {
        fight.Restore(frame);
        fight.Step({});
        EXPECT_TRUE(isSeen());
    }
}

TEST(UndoneLooks, AChargeGoesOnGlowingAfterAGuessedHit)
{
    const FrameInputs hold{.left = {0, AnimationState::Skill03}};
    for (const FrameInputs& guess : {hold, FrameInputs{}}) {
        ScriptedFight fight({.left = Fighter::Bolt});
        const Renderer* chest = fight.Left().transform->FindBelow("Taper")->object->Get<Renderer>();
        const auto glow = [chest] { return chest->materials.front()->Get("_RimPower").x; };
        while (fight.Frame() < 17)
            fight.Step(hold);
        const int32_t frame = fight.Frame();
        const float glowBefore = glow();
        EXPECT_GT(glowBefore, 0);

        fight.Guess(guess);
        ActorOnHitColor().HitColor(&fight.Left());
        fight.Restore(frame);
        while (fight.Frame() < frame + 10)
            fight.Step(hold);
        EXPECT_EQ(glow(), glowBefore);
    }
}

TEST(UndoneLooks, AMarkOnTheGroundWhoseEndWasGuessedIsSeenAgain)
{
    ScriptedFight fight({.left = Fighter::Moss});
    const auto isSeen = [] { return IsSeen("BriarMark"); };
    fight.Step({.left = {0, AnimationState::Skill01}});
    StepUntil(fight, isSeen);
    const int32_t frame = fight.Frame();
    fight.Guess({});
    fight.Left().currentSkill()->CancelSkill(false, false);
    EXPECT_FALSE(isSeen());
    fight.Restore(frame);
    fight.Step({});
    EXPECT_TRUE(isSeen());
}

// They have sunk into the ground by then.
TEST(UndoneLooks, ThornsWhoseEndWasGuessedDontGrowAgain)
{
    ScriptedFight fight({.left = Fighter::Moss});
    const auto seenThorns = [] { return World::FindByName("Thorns"); };
    fight.Step({.left = {0, AnimationState::Skill03}});
    while (fight.Frame() < 80)
        fight.Step({});

    const int32_t frame = fight.Frame();
    while (seenThorns() && fight.Frame() < frame + 12)
        fight.Guess({});
    EXPECT_FALSE(seenThorns());
    fight.Restore(frame);
    fight.Step({});
    ASSERT_TRUE(seenThorns());
    EXPECT_EQ(seenThorns()->transform->LocalScale().y, 0);
}

TEST(UndoneLooks, AnUltimateThatWasGuessedTooEarlyLeavesTheMusicQuietForTheRealOne)
{
    const FrameInputs ultimate{.left = {0, AnimationState::UltimateSkill}};
    const auto quietFrames = [&](bool isGuessedBefore) {
        ScriptedFight fight({.hasFullRage = true});
        fight.Step({});
        if (isGuessedBefore) {
            const int32_t frame = fight.Frame();
            while (!IsMusicQuiet() && fight.Frame() < frame + 10)
                fight.Guess(ultimate);
            EXPECT_TRUE(IsMusicQuiet());
            fight.Restore(frame);
            EXPECT_FALSE(IsMusicQuiet());
        }
        for (int32_t i = 0; i < 20; ++i)
            fight.Step({});
        fight.Step(ultimate);
        StepUntil(fight, IsMusicQuiet);
        return StepUntil(fight, IsMusicLoud);
    };
    EXPECT_EQ(quietFrames(true), quietFrames(false));
}

TEST(UndoneLooks, MusicThatIsLoudAgainStaysSoWhenTheSkillGoesOn)
{
    ScriptedFight fight({.hasFullRage = true});
    fight.Left().ResetPosition(fight.Right().position() + Vec3{1.5f, 0, 0});
    fight.Step({.left = {0, AnimationState::UltimateSkill}});
    StepUntil(fight, IsMusicQuiet);
    StepUntil(fight, IsMusicLoud);
    fight.Step({});
    ASSERT_TRUE(fight.Left().currentSkill());

    const int32_t frame = fight.Frame();
    fight.Guess({});
    fight.Left().currentSkill()->CancelSkill(false, false);
    fight.Restore(frame);
    ASSERT_TRUE(fight.Left().currentSkill());
    for (int32_t i = 0; i < 3; ++i) {
        fight.Step({});
        EXPECT_FALSE(IsMusicQuiet());
    }
}
} // namespace
