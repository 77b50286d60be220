#pragma once
#include "core/math/Fixed64.h"

// How much damage a hit does, before any guard. These rules know only numbers; `DescribeHit` in BattleHits.cpp collects
// them from the fighters. Both clients of a duel must reach the same bits, so the order of the operations matters.
namespace DamageFormula {
// What a hit consists of. A factor that doesn't apply is 1.
struct Hit {
    // The attacker's attack with its random part.
    Fixed64 attack;

    // The part of the skill's damage that this hit volume deals.
    Fixed64 share = 1;

    Fixed64 skillRatio = 1;

    // Differs from 1 only in a critical hit.
    Fixed64 criticalRatio = 1;

    // What the target's defence takes off, from 0 to 1. See DefenceShare.
    Fixed64 defenceShare = 0;

    // Falls as the target is hit by more moves in a row.
    Fixed64 comboRatio = 1;

    Fixed64 maxModeRatio = 1;
};

// Returns a whole number.
Fixed64 Damage(const Hit& hit);

// The first step of Damage: the whole number that is left of the attack behind the defence.
Fixed64 AttackBehindDefence(const Hit& hit);

// The second step: applies the ratios of the combo and of the max mode, without rounding.
Fixed64 ScaleDamage(Fixed64 damage, const Hit& hit);

// Approaches 0.95 as the defence grows, and is kept to three decimals. A defence equal to `optimum` gets half of that.
Fixed64 DefenceShare(Fixed64 defence, Fixed64 optimum);
} // namespace DamageFormula
