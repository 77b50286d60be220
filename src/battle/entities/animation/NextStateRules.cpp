// The rules by which one animation follows another. They run inside the battle's step. The animator's controller has
// transitions only for what they leave out, such as the end of a dodge.
#include "battle/combat/skills/Skill.h"
#include "battle/entities/actor/Actor.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "core/math/FloatCompare.h"

namespace NextStateRules {
using enum AnimatorFlag;
using State = AnimationState;

// A set of things that are true of an animator: its flags, and the two facts below.
struct Facts {
    constexpr Facts() = default;

    constexpr Facts(AnimatorFlag flag) : bits(1u << static_cast<int32_t>(flag)) {}

    constexpr explicit Facts(uint32_t set) : bits(set) {}

    constexpr bool HasAll(Facts facts) const { return (bits & facts.bits) == facts.bits; }

    constexpr bool HasAny(Facts facts) const { return (bits & facts.bits) != 0; }

    uint32_t bits = 0;
};

constexpr Facts operator|(Facts left, Facts right)
{
    return Facts(left.bits | right.bits);
}

constexpr Facts operator|(AnimatorFlag left, AnimatorFlag right)
{
    return Facts(left) | Facts(right);
}

// The clip has run through.
constexpr Facts Done(1u << AnimatorFlagCount);

// The skill outlasts its clip: a held button charges it, or it loops.
constexpr Facts SkillGoesOn(2u << AnimatorFlagCount);

// One way out of a state. Of a state's branches the first that holds is taken.
struct Branch {
    Facts when;
    Facts unless;
    State play = State::None;
    Facts clear;
};

constexpr Branch NextAnimationPlay_IdleBattle[] = {
    {.when = Stun, .play = State::Stun},
    {.when = Damage, .play = State::Damage, .clear = Damage},
    {.when = Run, .play = State::Run},
    {.when = Guard, .play = State::Guard, .clear = Guard},
    {.when = Roll, .play = State::Roll, .clear = Roll},
    {.when = KnockBack, .play = State::KnockBack, .clear = KnockBack},
    {.when = Float01_Start, .play = State::Float_Start, .clear = Float01_Start},
    {.when = Done | Tag_In, .play = State::Tag_In, .clear = Tag_In},
    {.when = Done | Tag_Out, .play = State::Tag_Out, .clear = Tag_Out},
    {.when = Dead, .play = State::Dead},
    {.when = Back_Step, .play = State::Back_Step, .clear = Back_Step},
};

constexpr Branch NextAnimationPlay_Attack[] = {
    {.when = Falling | Dead, .play = State::Float_Start, .clear = Falling},
    {.when = GoToIdle, .play = State::Idle_Battle, .clear = GoToIdle},
    {.when = Done, .unless = SkillGoesOn, .play = State::Idle_Battle},
    {.when = Roll, .play = State::Roll, .clear = Roll},
};

constexpr Branch NextAnimationPlay_Stun[] = {
    {.when = Dead, .play = State::Dead},
    {.unless = Stun, .play = State::Idle_Battle},
};

constexpr Branch NextAnimationPlay_Spawn[] = {
    {.when = Done, .play = State::Idle_Battle},
};

constexpr Branch NextAnimationPlay_Intro[] = {
    {.when = Done, .play = State::Idle_Battle},
};

constexpr Branch NextAnimationPlay_Run[] = {
    {.when = Dead, .play = State::Dead},
    {.when = Stun, .play = State::Stun},
    {.when = Roll, .play = State::Roll, .clear = Roll},
    {.when = Damage, .play = State::Damage, .clear = Damage},
    {.when = KnockBack, .play = State::KnockBack, .clear = KnockBack},
    {.when = Float01_Start, .play = State::Float_Start, .clear = Float01_Start},
    {.when = Guard, .play = State::Guard, .clear = Guard},
    {.unless = Run, .play = State::Idle_Battle},
    {.when = Done | Back_Step, .play = State::Back_Step, .clear = Back_Step},
};

constexpr Branch NextAnimationPlay_Roll[] = {
    {.when = Dead, .play = State::Dead},
    {.when = Done | Run, .play = State::Run},
    {.when = Done, .play = State::Idle_Battle},
};

constexpr Branch NextAnimationPlay_Guard[] = {
    {.when = Dead, .play = State::Dead},
    {.when = Stun, .play = State::Stun},
    {.when = GoToIdle, .play = State::Idle_Battle, .clear = GoToIdle},
    {.when = Run, .play = State::Run},
    {.when = Done | Roll, .play = State::Roll, .clear = Roll},
    {.when = Done | Back_Step, .play = State::Back_Step, .clear = Back_Step},
};

constexpr Branch NextAnimationPlay_BackStep[] = {
    {.when = Done | Dead, .play = State::Dead},
    {.when = Done | Run, .play = State::Run},
    {.when = Done, .play = State::Idle_Battle},
};

constexpr Branch NextAnimationPlay_Idle[] = {
    {.when = Done | Select, .play = State::Select, .clear = Select},
};

constexpr Branch NextAnimationPlay_Select[] = {
    {.when = Done, .play = State::Idle},
};

constexpr Branch NextAnimationPlay_TagIn[] = {
    {.when = Done, .play = State::Idle_Battle},
};

constexpr Branch NextAnimationPlay_TagOut[] = {
    {.when = Done, .play = State::Idle_Battle},
};

constexpr Branch NextAnimationPlay_Damage[] = {
    {.when = Done | Stun, .play = State::Stun},
    {.when = Roll, .play = State::Roll, .clear = Roll},
    {.when = Done, .play = State::Idle_Battle},
    {.when = GoToIdle, .play = State::Idle_Battle, .clear = GoToIdle},
    {.when = Float01_Start, .play = State::Float_Start, .clear = Float01_Start},
};

constexpr Branch NextAnimationPlay_KnockBack[] = {
    {.when = GoToIdle, .play = State::Idle_Battle, .clear = GoToIdle},
    {.when = Done | Ground | DownRecover, .unless = Dead, .play = State::Down_Recover, .clear = Ground | DownRecover},
    {.when = Done | Roll, .play = State::Roll},
    {.when = Done | Dodge_Up, .play = State::Dodge_Up},
    {.when = Done | Dodge_Down, .play = State::Dodge_Down},
};

constexpr Branch NextAnimationPlay_KnockDown[] = {
    {.when = GoToIdle, .play = State::Idle_Battle, .clear = GoToIdle},
    {.when = Done | Ground | DownRecover,
     .unless = Dead,
     .play = State::KnockDown_Recover,
     .clear = Ground | DownRecover},
    {.when = Done | Roll, .play = State::Roll},
    {.when = Done | Dodge_Up, .play = State::Dodge_Up},
    {.when = Done | Dodge_Down, .play = State::Dodge_Down},
};

constexpr Branch NextAnimationPlay_DownRecover[] = {
    {.when = Done, .play = State::Idle_Battle},
    {.when = Roll, .play = State::Roll, .clear = Roll},
    {.when = Stun, .play = State::Stun},
};

constexpr Branch NextAnimationPlay_KnockDownRecover[] = {
    {.when = Done, .play = State::Idle_Battle},
    {.when = Roll, .play = State::Roll, .clear = Roll},
    {.when = Stun, .play = State::Stun},
};

constexpr Branch NextAnimationPlay_FloatStart[] = {
    {.when = Done | GoToIdle, .play = State::Idle_Battle, .clear = GoToIdle},
    {.when = Done | Ground, .play = State::Float_End, .clear = Ground},
    {.when = KnockBack, .play = State::KnockBack, .clear = KnockBack},
};

constexpr Branch NextAnimationPlay_FloatBounce[] = {
    {.when = Roll, .play = State::Roll, .clear = Roll},
    {.when = Ground, .play = State::Float_End, .clear = Ground},
};

constexpr Branch NextAnimationPlay_FloatEnd[] = {
    {.when = Done | DownRecover, .unless = Dead, .play = State::Down_Recover, .clear = DownRecover},
    {.when = Roll, .play = State::Roll, .clear = Roll},
};

constexpr Branch NextAnimationPlay_GalleryIdle[] = {
    {.when = Gallery_Win, .play = State::Gallery_Win, .clear = Gallery_Win},
    {.when = Gallery_Fail, .play = State::Gallery_Fail, .clear = Gallery_Fail},
    {.when = Gallery_Dead, .play = State::Gallery_Dead, .clear = Gallery_Dead},
};

constexpr Branch NextAnimationPlay_GalleryWin[] = {
    {.when = Done | Gallery_Idle, .play = State::Gallery_Idle, .clear = Gallery_Idle},
};

constexpr Branch NextAnimationPlay_GalleryFail[] = {
    {.when = Done | Gallery_Idle, .play = State::Gallery_Idle, .clear = Gallery_Idle},
};

struct Rule {
    State state;
    std::span<const Branch> branches;
};

constexpr Rule Rules[] = {
    {State::Idle_Battle, NextAnimationPlay_IdleBattle},
    {State::Attack, NextAnimationPlay_Attack},
    {State::Stun, NextAnimationPlay_Stun},
    {State::Spawn, NextAnimationPlay_Spawn},
    {State::Intro, NextAnimationPlay_Intro},
    {State::Run, NextAnimationPlay_Run},
    {State::Roll, NextAnimationPlay_Roll},
    {State::Guard, NextAnimationPlay_Guard},
    {State::Back_Step, NextAnimationPlay_BackStep},
    {State::Idle, NextAnimationPlay_Idle},
    {State::Select, NextAnimationPlay_Select},
    {State::Tag_In, NextAnimationPlay_TagIn},
    {State::Tag_Out, NextAnimationPlay_TagOut},
    {State::Damage, NextAnimationPlay_Damage},
    {State::KnockBack, NextAnimationPlay_KnockBack},
    {State::KnockDown, NextAnimationPlay_KnockDown},
    {State::Down_Recover, NextAnimationPlay_DownRecover},
    {State::KnockDown_Recover, NextAnimationPlay_KnockDownRecover},
    {State::Float_Start, NextAnimationPlay_FloatStart},
    {State::Float_Bounce, NextAnimationPlay_FloatBounce},
    {State::Float_End, NextAnimationPlay_FloatEnd},
    {State::Gallery_Idle, NextAnimationPlay_GalleryIdle},
    {State::Gallery_Win, NextAnimationPlay_GalleryWin},
    {State::Gallery_Fail, NextAnimationPlay_GalleryFail},
};

static bool IsInLoop(const Actor* actor)
{
    const Skill* skill = actor ? actor->currentSkill() : nullptr;
    return skill && skill->isCasting() && skill->m_isLoop && !skill->IsEndLoop();
}

static Facts ReadFacts(const ActorAnimationDriver& driver, const Actor* owner)
{
    Facts facts;
    for (size_t flag = 0; flag < AnimatorFlagCount; ++flag)
        if (driver.GetBool(static_cast<AnimatorFlag>(flag)))
            facts = facts | static_cast<AnimatorFlag>(flag);
    if (FloatCompare::LessOrEqualTo(1, driver.GetCurrentNormalizedTime(0)))
        facts = facts | Done;
    if (driver.IsInputSkillCasting() || IsInLoop(owner))
        facts = facts | SkillGoesOn;
    return facts;
}

static const Branch* FindBranch(const ActorAnimationDriver& driver, const Actor* owner)
{
    const auto rule =
        std::ranges::find_if(Rules, [&](const Rule& each) { return driver.IsCurrentAnimation(each.state); });
    if (rule == std::end(Rules))
        return nullptr;
    const Facts facts = ReadFacts(driver, owner);
    for (const Branch& branch : rule->branches)
        if (facts.HasAll(branch.when) && !facts.HasAny(branch.unless))
            return &branch;
    return nullptr;
}
} // namespace NextStateRules

void ActorAnimationDriver::NextAnimationPlayUpdate()
{
    const NextStateRules::Branch* branch =
        IsIgnoreTransitionState() ? nullptr : NextStateRules::FindBranch(*this, m_owner);
    if (!branch)
        return;
    PlayAnimation(branch->play);
    for (size_t flag = 0; flag < AnimatorFlagCount; ++flag)
        if (branch->clear.HasAny(static_cast<AnimatorFlag>(flag)))
            SetBool(static_cast<AnimatorFlag>(flag), false);
}
