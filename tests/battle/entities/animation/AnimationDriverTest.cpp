#include "../../WithDuelClock.h"
#include "../AnimatedFighter.h"
#include "app/messages/Telegram.h"
#include "battle/entities/animation/AnimationEffect.h"
#include "battle/skillfx/SkillEffectBase.h"
#include "core/ids/battle.h"

namespace {
// Each step lasts a quarter of a clip.
class AnimationDriver : public WithDuelClock {
protected:
    using State = AnimationState;
    using Flag = AnimatorFlag;

    Character* m_fighter = MakeBareFighter();
    CharacterAnimationController* m_animation = AddTestAnimation(*m_fighter);
};

TEST_F(AnimationDriver, TakesTheFirstBranchThatHolds)
{
    struct Case {
        const char* what;
        State from;
        float time;
        std::vector<Flag> set;
        State to;
        std::vector<Flag> left;
    };

    const Case cases[] = {
        {"a flinch comes before running", State::Idle_Battle, 0, {Flag::Run, Flag::Damage}, State::Damage, {Flag::Run}},
        {"one rule acts in a step", State::Damage, 0.75f, {Flag::Run}, State::Idle_Battle, {Flag::Run}},
        {"a stun holds past its clip", State::Stun, 3, {Flag::Stun}, State::Stun, {Flag::Stun}},
        {"a launch plays out before it lands",
         State::Float_Start,
         0,
         {Flag::Ground},
         State::Float_Start,
         {Flag::Ground}},
        {"and then lands", State::Float_Start, 0.75f, {Flag::Ground}, State::Float_End, {}},
        {"getting up uses both flags", State::KnockBack, 1, {Flag::Ground, Flag::DownRecover}, State::Down_Recover, {}},
        {"the dead stay down",
         State::Float_End,
         1,
         {Flag::Dead, Flag::DownRecover},
         State::Float_End,
         {Flag::Dead, Flag::DownRecover}},
        {"a roll off the ground keeps its flag", State::KnockBack, 1, {Flag::Roll}, State::Roll, {Flag::Roll}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        m_animation->animator()->Rebind();
        m_animation->PlayAnimation(c.from, 0, c.time);
        for (const Flag flag : c.set)
            m_animation->SetBool(flag, true);
        m_animation->LocalUpdate();

        EXPECT_TRUE(m_animation->IsPlaying(c.to));
        for (const Flag flag : c.set)
            EXPECT_EQ(m_animation->GetBool(flag), std::ranges::count(c.left, flag) > 0) << NameOf(flag);
    }
}

TEST_F(AnimationDriver, AChargeAGrabOrAPauseKeepsAFinishedAttack)
{
    const auto endsAttack = [this] {
        m_animation->PlayAnimation(State::Attack, 0, 1);
        m_animation->LocalUpdate();
        return !m_animation->IsAttack();
    };
    EXPECT_TRUE(endsAttack());

    m_animation->SetInputSkillCasting(true);
    EXPECT_FALSE(endsAttack());
    m_animation->SetInputSkillCasting(false);

    m_fighter->SetCondition(ActorConditions::Catched);
    EXPECT_FALSE(endsAttack());
    m_fighter->ClearConditions();

    SyncClock::current->m_fixedTime = 0;
    EXPECT_FALSE(endsAttack());
}

TEST_F(AnimationDriver, TheLatestOverrideOfTheHighestPriorityCounts)
{
    using Priority = AnimationSpeedAuth::Priority;
    m_animation->SetBaseAnimationSpeed(2);
    const auto first = m_animation->SetSpeedProcedural(0.1f, Priority::mid, 1);
    const auto second = m_animation->SetSpeedProcedural(0.2f, Priority::mid, 1);
    const auto low = m_animation->SetSpeedProcedural(0.5f, Priority::low, 1);
    EXPECT_FLOAT_EQ(m_animation->GetAnimationSpeed(), 0.2f);

    m_animation->RestoreSpeed(second);
    EXPECT_FLOAT_EQ(m_animation->GetAnimationSpeed(), 0.2f);
    m_animation->RestoreSpeed(first);
    EXPECT_FLOAT_EQ(m_animation->GetAnimationSpeed(), 1);
    m_animation->RestoreSpeed(low);
    EXPECT_FLOAT_EQ(m_animation->GetAnimationSpeed(), 2);
}

TEST_F(AnimationDriver, ABodyOffItsFeetJoinsALaunchLate)
{
    const std::pair<State, float> starts[] = {
        {State::Run, 0}, {State::Float_Start, 0.4f}, {State::Float_Bounce, 0.7f}, {State::Float_End, 0.9f}};
    for (const auto& [from, start] : starts) {
        m_animation->PlayAnimation(from);
        m_animation->OnDamage(State::Float_Start2);
        EXPECT_FLOAT_EQ(m_animation->GetAnimationNormalizedTime(State::Float_Start), start) << NameOf(from);
    }
}

TEST_F(AnimationDriver, ARestoreTakesBackSwappedClipsAndDodges)
{
    m_animation->m_damageVariation = {MakeClipOfOneSecond("First"), MakeClipOfOneSecond("Second")};
    m_animation->PlayAnimation(State::Attack, 0, 0.5f);
    CharacterAnimationControllerMemento saved;
    m_animation->CreateMemento(saved);

    m_animation->OnDamage(State::DamageType3);
    m_animation->OnDodgeUp();
    EXPECT_EQ(m_animation->GetCurrentAnimationName(), "Second");

    m_animation->SetMemento(saved);
    EXPECT_EQ(m_animation->GetAnimationNormalizedTime(State::Attack), 0.5f);
    EXPECT_EQ(m_animation->GetAnimationClip(State::Damage)->name, "Damage");
    EXPECT_FALSE(m_animation->GetBool(Flag::Dodge_Up));
}

struct CountedAnimationCue : SkillEffectBase {
    void StartEffect() override { ++starts; }

    int32_t starts = 0;
};

TEST_F(AnimationDriver, ALoopingEffectStartsOnceInEachRound)
{
    SceneObject* holder = SceneObject::Create("Steps", m_fighter->transform);
    const auto effect = holder->Add<AnimationEffect>();
    const auto cue = holder->Add<CountedAnimationCue>();
    cue->m_fStartFrame = 10;
    effect->m_state = State::Run;
    effect->m_loop = true;
    effect->Initialize(m_animation);

    m_animation->OnRun(true);
    m_animation->PlayAnimation(State::Run);
    effect->Run(State::Run);
    for (int32_t step = 0; step < 11; ++step) {
        m_animation->LocalUpdate();
        effect->LocalUpdate();
    }
    EXPECT_EQ(cue->starts, 3);

    effect->Cancel();
    EXPECT_TRUE(m_animation->SpeedListRaw().empty());
}
} // namespace
