/*
 * Turns what the player saw of the opponent a moment ago into one pad input a frame. Next records
 * a Sight and keeps the last input until its frames run out; then Decide chooses anew, with a
 * follow-up first, then defence, an attack and at last a better place. A finish that comes into
 * view, or a good moment to spend rage, breaks in on a held input. The chances come from m_dice,
 * so an added or moved roll changes the rest of the fight for a given seed.
 */
#include "bots/opponents/PlanPlayer.h"

#include "battle/combat/controllers/Battle.h"
#include "battle/combat/hits/SkillImpactCounter.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/projectiles/Projectile.h"
#include "battle/combat/projectiles/ProjectileManager.h"
#include "battle/combat/projectiles/ProjectileMovement.h"
#include "battle/combat/skills/Skill.h"
#include "battle/skillfx/move/SetTargetPosition.h"
#include "battle/skillfx/object/TransformEffects.h"

#include <algorithm>

namespace bots {
static bool IsNear(const std::vector<float>& places, float x, float distance)
{
    return std::ranges::any_of(places, [&](float place) { return std::abs(place - x) < distance; });
}

static bool IsReady(const Character& fighter, AnimationState button)
{
    const Skill* skill = fighter.battle->GetSkill(button);
    return skill && skill->IsEndOfCoolTime();
}

// Copies plain values instead of keeping pointers, because a sight is read frames later, when the
// projectiles or the skill it came from may be gone.
PlanPlayer::Sight PlanPlayer::Sight::Of(const Character& opponent)
{
    Sight sight{.x = opponent.position().x,
                .normalizedHp = static_cast<float>(opponent.normalizedHp()),
                .isAttacking = opponent.IsAttacking(),
                .isHelpless = opponent.IsDamaged() && !opponent.battle->isEndOfCooltimeRoll(),
                .isInvincible = opponent.IsInvincible()};
    const Skill* skill = opponent.battle->currentSkill();
    if (skill && skill->isCasting()) {
        sight.isFinishing = skill->IsFinishSkill();
        for (SkillEffectBase* effect : skill->CastingEffects()) {
            // A counter matters only while it is open, and one open counter among several effects
            // is enough.
            if (const auto* counter = dynamic_cast<const SkillImpactCounter*>(effect))
                sight.isAwaiting |= counter->IsOpen();
            if (const auto* mark = dynamic_cast<const SetTargetPosition*>(effect))
                sight.marks.push_back(mark->TargetPosition().x);
            sight.isVanishing |= dynamic_cast<const SkillEffectSetPosition*>(effect) != nullptr;
        }
    }
    for (const Projectile* projectile : ProjectileManager::Instance()->projectiles())
        if (projectile && projectile->Owner() == &opponent) {
            const bool isFlying = projectile->movement()->speed() > 0;
            (isFlying ? sight.shots : sight.traps).push_back(projectile->transform->Position().x);
        }
    return sight;
}

PlanPlayer::PlanPlayer(Fighter fighter, int32_t seed, const OpponentSkill& skill)
    : m_plan(PlanOf(fighter)), m_skill(skill)
{
    // The seed has to come before ChooseSpecial, which already rolls the dice.
    m_dice.Seed(seed);
    ChooseSpecial();
}

PadInput PlanPlayer::Next(const Character& fighter, const Character& opponent)
{
    ++m_frame;
    m_sights.push_back(Sight::Of(opponent));
    // With reactionFrames at 12 the queue holds 13 sights, so the first is 12 frames old. Until
    // the queue is full, the player acts upon its very first sight.
    if (std::ssize(m_sights) > m_skill.reactionFrames + 1)
        m_sights.pop_front();

    // Who is tapping for the next blow stops when there is none, or when it can't land.
    const bool isInVain = m_isTapping && (!fighter.IsAttacking() || Distance(fighter) > m_reach);
    // Compares with the frame before, so a finish is answered once, when it comes into view, and
    // not again in each frame it lasts.
    const bool hasSeenFinish = std::exchange(m_seesFinish, m_sights.front().isFinishing);
    if (m_seesFinish && !hasSeenFinish)
        AnswerFinish(fighter);
    else if (--m_framesLeft <= 0 || isInVain)
        Decide(fighter);
    // Runs in each frame, not just when a decision is due, because a good moment may be over
    // before the held input ends.
    if (SpendsRage(fighter))
        return m_held;
    // A button that is tapped comes up in between.
    if (m_isTapping && m_framesLeft % 4 < 2)
        return {m_held.stick, AnimationState::None};
    return m_held;
}

bool PlanPlayer::Chance(int32_t percent)
{
    return m_dice.Range(0, 100) < percent;
}

// The count includes this frame: an input for 12 frames goes out now and in the next 11, then Next
// decides again.
void PlanPlayer::Hold(PadInput input, int32_t frames, bool isTapping)
{
    m_held = input;
    m_framesLeft = frames;
    m_isTapping = isTapping;
}

void PlanPlayer::Decide(const Character& fighter)
{
    using enum ids::Ombrine_AnimationState;
    // Taps for up to 120 frames, unless Next finds it in vain. As 120 % 4 is 0, the button is up
    // in the first frame, down at 119 and 118, up at 117 and 116, and so on.
    if (const AnimationState next = std::exchange(m_next, None); next != None)
        return Hold({0, next}, 120, /*isTapping=*/true);
    // Otherwise holds nothing for a single frame, so that the player decides again as soon as it
    // no longer reels.
    if (fighter.IsDamaged())
        return Chance(1) ? Hold({0, EscapeSkill}, 2) : Hold({}, 1);
    if (Chance(m_skill.hesitation))
        return Hesitate(fighter);
    if (!AvoidsDanger(fighter) && !Attacks(fighter))
        TakePosition(fighter);
}

void PlanPlayer::Hesitate(const Character& fighter)
{
    const float forward = StickTowards(fighter, m_sights.front().x);
    const bool isFar = Distance(fighter) > m_plan.distance + 1;
    const float stick = isFar || Chance(25) ? forward : Chance(33) ? -forward : 0;
    Hold({stick}, m_dice.Range(10, 25));
}

bool PlanPlayer::AvoidsDanger(const Character& fighter)
{
    using enum ids::Ombrine_AnimationState;
    const float forward = StickTowards(fighter, m_sights.front().x);
    if (m_sights.front().isAwaiting && Chance(70)) {
        if (!Performs(When::Awaited, fighter))
            Hold({}, m_dice.Range(8, 16));
        return true;
    }
    if (IsOnDangerousGround(fighter) && Chance(60)) {
        Hold({Distance(fighter) > m_plan.distance ? forward : -forward, Roll}, 12);
        return true;
    }
    const bool isShotAt = IsShotAt(fighter);
    if (isShotAt && Chance(70) && Performs(When::ShotAt, fighter))
        return true;
    // A shot leaves more time than a blow.
    const int32_t guard = isShotAt ? 2 * m_plan.guard : IsAttacked(fighter) ? m_plan.guard : 0;
    // A planned guard of 40 at full skill gives 40 in 100 against a blow and 80 against a shot; at
    // a skill of 10 it gives 4 and 8.
    if (Chance(guard * m_skill.guard / 100)) {
        Hold({0, Guard}, m_dice.Range(16, 30));
        return true;
    }
    if (isShotAt && Chance(35)) {
        Hold({forward, Roll}, 6);
        return true;
    }
    return false;
}

// A finish holds the fighter still until shortly before its blow, so there is time to think. Whoever reels from a blow
// can only roll away, and whoever lies gets up in time only with the stick.
void PlanPlayer::AnswerFinish(const Character& fighter)
{
    constexpr int32_t UntilAfterTheBlow = 50; // frames
    using enum ids::Ombrine_AnimationState;
    const PadInput roll{StickTowards(fighter, m_sights.front().x), Roll};
    const PadInput answer = fighter.IsDamaged() ? roll : PadInput{0, Guard};
    Hold(Chance(m_skill.guard) ? answer : PadInput{}, UntilAfterTheBlow);
}

bool PlanPlayer::Attacks(const Character& fighter)
{
    // Now and then a person only moves.
    return Chance(75) && Performs(When::Any, fighter);
}

bool PlanPlayer::SpendsRage(const Character& fighter)
{
    using enum ids::Ombrine_AnimationState;

    // No finish or ultimate starts while another one lasts, whoever casts it.
    if (InGameManager::Instance()->isUltimateSkill)
        return false;
    const bool isCasting = m_held.action == FinishSkill01 || m_held.action == UltimateSkill;
    const Skill* skill = fighter.battle->GetSkill(m_special);
    if (isCasting || fighter.IsDamaged() || fighter.IsRoll() || !skill || !skill->IsEndOfCoolTime() ||
        !skill->CheckUseGauge())
        return false;

    const Sight& opponent = m_sights.front();
    const bool isUltimate = m_special == UltimateSkill;
    // A finish waits until the opponent attacks or reels without a roll; an ultimate needs no such
    // opening, but a shorter distance.
    const bool canBeAnswered = !isUltimate && !opponent.isAttacking && !opponent.isHelpless;
    const float reach = isUltimate ? 1.65f : 2.1f;
    if (canBeAnswered || opponent.isInvincible || Distance(fighter) > reach)
        return false;
    // Takes one good frame in specialFrames: with 5 the player waits about 5 of them, with 300
    // about 300.
    if (m_dice.Range(0, m_skill.specialFrames) > 0)
        return false;
    // Hold has to read m_special before ChooseSpecial replaces it with the next one to save for.
    Hold({0, m_special}, 2);
    ChooseSpecial();
    return true;
}

void PlanPlayer::ChooseSpecial()
{
    m_special = Chance(50) ? AnimationState::UltimateSkill : AnimationState::FinishSkill01;
}

void PlanPlayer::TakePosition(const Character& fighter)
{
    constexpr int32_t LateFrame = 20 * 60;
    const bool isInNeed =
        m_frame > LateFrame && static_cast<float>(fighter.normalizedHp()) < m_sights.front().normalizedHp;
    // At a distance of 4 with 3 planned the rest is 1, so the player goes forward; at 2 it is -1,
    // and the player backs off.
    const float wayToGo = Distance(fighter) - (isInNeed ? 1.5f : m_plan.distance);
    const float forward = StickTowards(fighter, m_sights.front().x);
    Hold({std::abs(wayToGo) < 0.3f ? 0 : wayToGo > 0 ? forward : -forward}, m_dice.Range(6, 16));
}

bool PlanPlayer::Performs(When when, const Character& fighter)
{
    const float distance = Distance(fighter);
    const bool isAttacked = IsAttacked(fighter);
    std::vector<const PlannedMove*> fitting;
    for (const PlannedMove& move : m_plan.moves) {
        const bool isTime = move.when == when || (when == When::Any && move.when == When::Attacked && isAttacked);
        // A move goes in as often as its weight says: with weights 3 and 1 the first is drawn
        // three times in four.
        if (isTime && distance >= move.from && distance <= move.to && IsReady(fighter, move.button))
            fitting.insert(fitting.end(), move.weight, &move);
    }
    if (fitting.empty())
        return false;
    // Relies on Range leaving out its upper end, as the index must stay below the size.
    const PlannedMove& move = *fitting[m_dice.Range(0, static_cast<int32_t>(fitting.size()))];
    m_next = Chance(m_skill.followUp) ? move.next : AnimationState::None;
    // The slack lets the tapping go on when the opponent has moved slightly out of range: a move
    // that reaches 2 is followed up to 2.5.
    m_reach = move.to + 0.5f;
    Hold({0, move.button}, move.heldFrames);
    return true;
}

float PlanPlayer::Distance(const Character& fighter) const
{
    return std::abs(fighter.position().x - m_sights.front().x);
}

// A fighter who vanishes strikes from anywhere.
bool PlanPlayer::IsAttacked(const Character& fighter) const
{
    return m_sights.front().isAttacking && (Distance(fighter) < 3 || m_sights.front().isVanishing);
}

bool PlanPlayer::IsShotAt(const Character& fighter) const
{
    return IsNear(m_sights.front().shots, fighter.position().x, 2.5f);
}

// A trap lies there, or the ground glows.
bool PlanPlayer::IsOnDangerousGround(const Character& fighter) const
{
    return IsNear(m_sights.front().traps, fighter.position().x, 1.2f) ||
           IsNear(m_sights.front().marks, fighter.position().x, 0.8f);
}
} // namespace bots
