#pragma once
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/hits/SkillImpactCounter.h"
#include "battle/combat/projectiles/Projectile.h"
#include "battle/combat/projectiles/ProjectileManager.h"
#include "battle/combat/skills/Skill.h"
#include "battle/skillfx/move/SetTargetPosition.h"
#include "battle/skillfx/object/TransformEffects.h"
#include "tests/battle/support/RandomPlayer.h"

#include <algorithm>
#include <functional>
#include <map>
#include <vector>

// What a fighter's move is for.
struct PlannedMove {
    enum class When {
        Any,

        // The opponent is attacking, and is near.
        Attacked,

        // A projectile of the opponent is on its way, and is near.
        ShotAt,

        // The opponent waits for a blow, to answer it.
        Awaited,
    };

    AnimationState button = AnimationState::None;

    // The distances between the fighters' centres from which the move makes sense.
    float from = 0;
    float to = 0;

    // How often it is chosen, compared to the others.
    int32_t weight = 1;

    int32_t heldFrames = 2;

    // Is tapped afterwards.
    AnimationState next = AnimationState::None;

    When when = When::Any;
};

// How a fighter is meant to be played.
struct FighterPlan {
    // Where the fighter likes to stand.
    float distance = 1.6f;

    // The share of attacks that are guarded, in percent.
    int32_t guard = 30;

    std::vector<PlannedMove> moves;
};

inline const FighterPlan& PlanOf(Fighter fighter)
{
    using enum ids::Ombrine_AnimationState;
    using When = PlannedMove::When;
    static const std::map<Fighter, FighterPlan> plans = {
        // Gets in and stays in.
        {Fighter::Ash,
         {1.5f,
          25,
          {{Combo, 0, 1.8f, 4, 2, Combo},
           {Skill01, 1.2f, 2.7f, 4, 2, DerivedSkill},
           {Skill02, 1.6f, 3, 4},
           {Skill03, 0, 1.7f, 2}}}},
        // Draws in and grabs.
        {Fighter::Slate,
         {1.4f,
          45,
          {{Combo, 0, 1.8f, 3, 2, Combo},
           {Skill01, 1, 2.3f, 3, 45},
           {Skill02, 0, 1.5f, 4},
           {Skill02, 0, 1.5f, 1, 2, None, When::Awaited},
           {Skill03, 0, 2.4f, 3}}}},
        // Shoots, charges, and appears behind the opponent.
        {Fighter::Bolt,
         {3,
          35,
          {{Combo, 0, 1.8f, 3, 2, Combo},
           {Skill01, 2.2f, 6, 3},
           {Skill02, 1.8f, 4, 3},
           {Skill03, 2, 3.8f, 2},
           {Skill03, 3.8f, 6, 3, 40}}}},
        // Keeps away.
        {Fighter::Wren,
         {3.8f,
          40,
          {{Combo, 0, 1.8f, 3, 2, Combo},
           {Skill01, 3, 5, 4, 2, DerivedSkill},
           {Skill02, 1.5f, 3.2f, 3},
           {Skill03, 0, 2, 4}}}},
        // Waits for an attack, and answers it.
        {Fighter::Pike,
         {1.8f,
          35,
          {{Combo, 0, 1.8f, 3, 2, Combo},
           {Skill01, 0, 2.6f, 3, 2, None, When::Attacked},
           {Skill02, 0, 2.9f, 5},
           {Skill03, 0, 8, 1, 2, None, When::ShotAt},
           {Skill03, 0, 1.8f, 2}}}},
        // Sets traps, and stays behind them.
        {Fighter::Moss,
         {2.5f,
          35,
          {{Combo, 0, 1.8f, 3, 2, Combo}, {Skill01, 2.5f, 4.5f, 4}, {Skill02, 1.8f, 3, 3}, {Skill03, 0, 1.9f, 3}}}},
    };
    return plans.at(fighter);
}

// Plays a fighter by its plan, with the reactions of a person: it decides a few times a second, by what it sees then.
// The same seed plays the same fight.
class PlanPlayer {
public:
    PlanPlayer(Fighter fighter, int32_t seed) : m_plan(PlanOf(fighter)) { m_dice.Seed(seed); }

    PadInput Next(const Character& fighter, const Character& opponent)
    {
        // Who is tapping for the next blow stops when there is none, or when it can't land.
        const bool isInVain = m_isTapping && (!fighter.IsAttacking() || Distance(fighter, opponent) > m_reach);
        if (--m_framesLeft <= 0 || isInVain)
            Decide(fighter, opponent);
        // A button that is tapped comes up in between.
        if (m_isTapping && m_framesLeft % 4 < 2)
            return {m_held.stick, AnimationState::None};
        return m_held;
    }

private:
    using When = PlannedMove::When;

    bool Chance(int32_t percent) { return m_dice.Range(0, 100) < percent; }

    void Hold(PadInput input, int32_t frames, bool isTapping = false)
    {
        m_held = input;
        m_framesLeft = frames;
        m_isTapping = isTapping;
    }

    void Decide(const Character& fighter, const Character& opponent)
    {
        using enum ids::Ombrine_AnimationState;
        if (const AnimationState next = std::exchange(m_next, None); next != None)
            return Hold({0, next}, 120, /*isTapping=*/true);
        if (fighter.IsDamaged())
            return Chance(1) ? Hold({0, EscapeSkill}, 2) : Hold({}, 1);
        if (!AvoidsDanger(fighter, opponent) && !Attacks(fighter, opponent))
            TakePosition(fighter, opponent);
    }

    // Answers what the opponent does, and tells whether there was anything to answer.
    bool AvoidsDanger(const Character& fighter, const Character& opponent)
    {
        using enum ids::Ombrine_AnimationState;
        const float forward = StickTowards(fighter, opponent);
        if (IsAwaited(opponent) && Chance(70)) {
            if (!Performs(When::Awaited, fighter, opponent))
                Hold({}, m_dice.Range(8, 16));
            return true;
        }
        if (IsOnDangerousGround(fighter, opponent) && Chance(60)) {
            Hold({Distance(fighter, opponent) > m_plan.distance ? forward : -forward, Roll}, 12);
            return true;
        }
        const bool isShotAt = IsShotAt(fighter, opponent);
        if (isShotAt && Chance(70) && Performs(When::ShotAt, fighter, opponent))
            return true;
        // A shot leaves more time than a blow.
        const int32_t guard = isShotAt ? 2 * m_plan.guard : IsAttacked(fighter, opponent) ? m_plan.guard : 0;
        if (Chance(guard)) {
            Hold({0, Guard}, m_dice.Range(16, 30));
            return true;
        }
        if (isShotAt && Chance(35)) {
            Hold({forward, Roll}, 6);
            return true;
        }
        return false;
    }

    bool Attacks(const Character& fighter, const Character& opponent)
    {
        using enum ids::Ombrine_AnimationState;
        if (Distance(fighter, opponent) < 2.2f && Chance(12)) {
            Hold({0, Chance(50) ? FinishSkill01 : UltimateSkill}, 2);
            return true;
        }
        // Now and then a person only moves.
        return Chance(75) && Performs(When::Any, fighter, opponent);
    }

    // Goes where the fighter likes to stand. Who is behind late in the round must get closer.
    void TakePosition(const Character& fighter, const Character& opponent)
    {
        constexpr int32_t LateFrame = 20 * 60;
        const bool isInNeed = ScriptedFight::Frame() > LateFrame && fighter.normalizedHp() < opponent.normalizedHp();
        const float wayToGo = Distance(fighter, opponent) - (isInNeed ? 1.5f : m_plan.distance);
        const float forward = StickTowards(fighter, opponent);
        Hold({std::abs(wayToGo) < 0.3f ? 0 : wayToGo > 0 ? forward : -forward}, m_dice.Range(6, 16));
    }

    // Chooses among the moves for this situation, and tells whether one makes sense now.
    bool Performs(When when, const Character& fighter, const Character& opponent)
    {
        const float distance = Distance(fighter, opponent);
        const bool isAttacked = IsAttacked(fighter, opponent);
        std::vector<const PlannedMove*> fitting;
        for (const PlannedMove& move : m_plan.moves) {
            const bool isTime = move.when == when || (when == When::Any && move.when == When::Attacked && isAttacked);
            if (isTime && distance >= move.from && distance <= move.to && IsReady(fighter, move.button))
                fitting.insert(fitting.end(), move.weight, &move);
        }
        if (fitting.empty())
            return false;
        const PlannedMove& move = *fitting[m_dice.Range(0, static_cast<int32_t>(fitting.size()))];
        m_next = move.next;
        m_reach = move.to + 0.5f;
        Hold({0, move.button}, move.heldFrames);
        return true;
    }

    static float Distance(const Character& fighter, const Character& opponent)
    {
        return std::abs(fighter.position().x - opponent.position().x);
    }

    static bool IsReady(const Character& fighter, AnimationState button)
    {
        const Skill* skill = fighter.battle->GetSkill(button);
        return skill && skill->IsEndOfCoolTime();
    }

    // Tells whether the opponent's current skill has an effect of this kind for which `test` holds.
    template <class Effect>
    static bool Shows(const Character& opponent, const std::function<bool(const Effect&)>& test = {})
    {
        const Skill* skill = opponent.battle->currentSkill();
        return skill && skill->isCasting() &&
               std::ranges::any_of(skill->CastingEffects(), [&](SkillEffectBase* effect) {
                   const auto* shown = dynamic_cast<const Effect*>(effect);
                   return shown && (!test || test(*shown));
               });
    }

    // A fighter who vanishes strikes from anywhere.
    static bool IsAttacked(const Character& fighter, const Character& opponent)
    {
        return opponent.IsAttacking() && (Distance(fighter, opponent) < 3 || Shows<SkillEffectSetPosition>(opponent));
    }

    static bool IsAwaited(const Character& opponent)
    {
        return Shows<SkillImpactCounter>(opponent, [](const auto& counter) { return counter.IsOpen(); });
    }

    static bool HasProjectileNear(const Character& fighter, const Character& opponent, float distance, bool isFlying)
    {
        return std::ranges::any_of(ProjectileManager::Instance()->projectiles(), [&](const Projectile* projectile) {
            return projectile && projectile->Owner() == &opponent &&
                   (projectile->movement()->speed() > 0) == isFlying &&
                   std::abs(projectile->transform->Position().x - fighter.position().x) < distance;
        });
    }

    static bool IsShotAt(const Character& fighter, const Character& opponent)
    {
        return HasProjectileNear(fighter, opponent, 2.5f, /*isFlying=*/true);
    }

    // A trap lies there, or the ground glows.
    static bool IsOnDangerousGround(const Character& fighter, const Character& opponent)
    {
        return HasProjectileNear(fighter, opponent, 1.2f, /*isFlying=*/false) ||
               Shows<SetTargetPosition>(opponent, [&](const auto& mark) {
                   return std::abs(mark.TargetPosition().x - fighter.position().x) < 0.8f;
               });
    }

    const FighterPlan& m_plan;
    Random m_dice;
    PadInput m_held;
    int32_t m_framesLeft = 0;
    bool m_isTapping = false;
    AnimationState m_next = AnimationState::None;
    float m_reach = 0;
};
