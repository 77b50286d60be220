#pragma once
#include "battle/Fwd.h"
#include "engine/math/Math.h"

#include <optional>

// What the effects that move something along keys share.
struct MoveSteps {
    enum class Opponent { Ignore, Push };

    // Returns how much of the way from one key to the next lies behind at `time`, from 0 to 1. Keys that are too close
    // together give nothing, and move nothing.
    static std::optional<float> Progress(float previousKeyTime, float keyTime, float time);

    // Hands a step to the owner's movement. Only a fighter who steps forward pushes the opponent.
    static void Apply(Actor& owner, Vec3 step, Opponent opponent);
};
