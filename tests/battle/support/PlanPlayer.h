#pragma once
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/projectiles/Projectile.h"
#include "battle/combat/projectiles/ProjectileManager.h"
#include "battle/combat/skills/Skill.h"
#include "tests/battle/support/RandomPlayer.h"

#include <algorithm>
#include <map>
#include <vector>

// What a fighter's move is for.
struct PlannedMove {
    enum class When {
        Any,

        // The opponent is attacking, and is near.
        Attacked,

        // A projectile of the opponent is on its way.
        ShotAt,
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
          {{Combo, 0, 1.8f, 3, 2, Combo}, {Skill01, 1, 2.3f, 3, 45}, {Skill02, 0, 1.5f, 4}, {Skill03, 0, 2, 3}}}},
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
         {3.8f, 40, {{Combo, 0, 1.8f, 3, 2, Combo}, {Skill01, 3, 5, 4}, {Skill02, 1.5f, 3.2f, 3}, {Skill03, 0, 2, 4}}}},
        // Waits for an attack, and answers it.
        {Fighter::Pike,
         {1.8f,
          35,
          {{Combo, 0, 1.8f, 3, 2, Combo},
           {Skill01, 0, 2.6f, 3, 2, None, When::Attacked},
           {Skill02, 0, 2.9f, 5},
           {Skill03, 0, 8, 30, 2, None, When::ShotAt},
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
        if (--m_framesLeft <= 0)
            Decide(fighter, opponent);
        // A button that is tapped comes up in between.
        if (m_isTapping && m_framesLeft % 4 < 2)
            return {m_held.stick, AnimationState::None};
        return m_held;
    }

private:
    void Hold(PadInput input, int32_t frames, bool isTapping = false)
    {
        m_held = input;
        m_framesLeft = frames;
        m_isTapping = isTapping;
    }

    static bool IsReady(const Character& fighter, AnimationState button)
    {
        const Skill* skill = fighter.battle->GetSkill(button);
        return skill && skill->IsEndOfCoolTime();
    }

    void Decide(const Character& fighter, const Character& opponent)
    {
        using enum ids::Ombrine_AnimationState;
        if (const AnimationState next = std::exchange(m_next, None); next != None)
            return Hold({0, next}, 40, /*isTapping=*/true);

        const float forward = StickTowards(fighter, opponent);
        const float distance = std::abs(fighter.position().x - opponent.position().x);
        const bool isAttacked = opponent.IsAttacking() && distance < 3;
        if (!fighter.IsIdle() && !fighter.IsAttacking() && m_dice.Range(0, 100) < 4)
            return Hold({0, EscapeSkill}, 2);
        if (isAttacked && m_dice.Range(0, 100) < m_plan.guard)
            return Hold({0, Guard}, m_dice.Range(16, 30));
        if (distance < 2.2f && m_dice.Range(0, 100) < 12)
            return Hold({0, m_dice.Range(0, 2) == 0 ? FinishSkill01 : UltimateSkill}, 2);
        if (const PlannedMove* move = Choose(fighter, opponent, distance, isAttacked)) {
            m_next = move->next;
            return Hold({0, move->button}, move->heldFrames);
        }

        const bool isInPlace = std::abs(distance - m_plan.distance) < 0.3f;
        Hold({isInPlace ? 0 : distance > m_plan.distance ? forward : -forward}, m_dice.Range(6, 16));
    }

    static bool IsShotAt(const Character& opponent)
    {
        return std::ranges::any_of(ProjectileManager::Instance()->projectiles(), [&](Projectile* projectile) {
            return projectile && projectile->Owner() == &opponent;
        });
    }

    const PlannedMove* Choose(const Character& fighter, const Character& opponent, float distance, bool isAttacked)
    {
        const auto isTime = [&](PlannedMove::When when) {
            return when == PlannedMove::When::Any || (when == PlannedMove::When::Attacked && isAttacked) ||
                   (when == PlannedMove::When::ShotAt && IsShotAt(opponent));
        };
        std::vector<const PlannedMove*> fitting;
        for (const PlannedMove& move : m_plan.moves)
            if (distance >= move.from && distance <= move.to && IsReady(fighter, move.button) && isTime(move.when))
                fitting.insert(fitting.end(), move.weight, &move);

        // Now and then a person only moves.
        if (fitting.empty() || m_dice.Range(0, 100) < 25)
            return nullptr;
        return fitting[m_dice.Range(0, static_cast<int32_t>(fitting.size()))];
    }

    const FighterPlan& m_plan;
    Random m_dice;
    PadInput m_held;
    int32_t m_framesLeft = 0;
    bool m_isTapping = false;
    AnimationState m_next = AnimationState::None;
};
