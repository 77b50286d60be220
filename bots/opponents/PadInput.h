#pragma once
#include "battle/entities/fighter/Character.h"

namespace bots {
// What a player does in one frame. The left fighter starts at the larger x, and goes forward with a stick of 1.
struct PadInput {
    float stick = 0;
    AnimationState action = AnimationState::None;
};

// The stick that takes a fighter towards a place.
inline float StickTowards(const Character& fighter, float x)
{
    return x < fighter.position().x ? 1 : -1;
}

// The stick that takes a fighter towards its opponent.
inline float StickTowards(const Character& fighter, const Character& opponent)
{
    return StickTowards(fighter, opponent.position().x);
}
} // namespace bots
