#pragma once
// How the computer plays each fighter: with which moves, from where, and when.
#include "battle/Fwd.h"
#include "core/ids/battle.h"
#include "engine/base/Fields.h"

#include <cstdint>
#include <vector>

namespace bots {
// The content's fighters, by their index in the table.
enum class Fighter { Ash = 1, Bolt, Slate, Wren, Pike, Moss };
NAMES(Fighter, Ash, Bolt, Slate, Wren, Pike, Moss)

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

    // How often a decision under attack is to guard, in percent. Against a shot it is twice as often.
    int32_t guard = 30;

    std::vector<PlannedMove> moves;
};

const FighterPlan& PlanOf(Fighter fighter);
} // namespace bots
