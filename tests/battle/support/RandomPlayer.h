#pragma once
#include "core/ids/battle.h"
#include "engine/math/Random.h"
#include "tests/battle/support/ScriptedFight.h"

#include <cmath>

// Plays like a beginner: closes in, and holds any button for a few frames. The same seed plays the same fight.
class RandomPlayer {
public:
    explicit RandomPlayer(int32_t seed) { m_dice.Seed(seed); }

    PadInput Next(const Character& fighter, const Character& opponent)
    {
        if (--m_framesLeft <= 0)
            Choose(fighter, opponent);
        return m_held;
    }

private:
    void Choose(const Character& fighter, const Character& opponent)
    {
        using enum ids::Ombrine_AnimationState;
        static constexpr AnimationState buttons[] = {
            Combo,         Combo,         Combo,       Combo,        Skill01,      Skill01, Skill02, Skill02, Skill03,
            FinishSkill01, UltimateSkill, EscapeSkill, MaxModeSkill, DerivedSkill, Skill03, Guard,   Roll,
        };
        const float forward = StickTowards(fighter, opponent);
        const bool isFar = std::abs(fighter.position().x - opponent.position().x) > 1.5f;
        const int32_t chance = m_dice.Range(0, 100);
        m_framesLeft = m_dice.Range(2, chance % 10 == 0 ? 60 : 12);
        m_held = {};
        if (chance < (isFar ? 60 : 10))
            m_held.stick = forward;
        else if (chance >= 90)
            m_held.stick = -forward;
        if (m_dice.Range(0, 100) < (isFar ? 25 : 75))
            m_held.action = buttons[m_dice.Range(0, int32_t{std::size(buttons)})];
    }

    Random m_dice;
    PadInput m_held;
    int32_t m_framesLeft = 0;
};

// Both sides of a fight.
class RandomPlayers {
public:
    explicit RandomPlayers(int32_t seed) : m_left(seed), m_right(~seed) {}

    FrameInputs Next(const ScriptedFight& fight)
    {
        return {m_left.Next(fight.Left(), fight.Right()), m_right.Next(fight.Right(), fight.Left())};
    }

private:
    RandomPlayer m_left;
    RandomPlayer m_right;
};
