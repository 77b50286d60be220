#pragma once
#include "battle/Fwd.h"
#include "core/math/FloatCompare.h"
#include "engine/math/Math.h"

#include <optional>
#include <span>
#include <utility>

// What the effects that move something along keys share.
struct MoveSteps {
    enum class Opponent { Ignore, Push };

    // Returns the displacement that `time` adds on the way along `keys`, or nothing when it moves nothing. The keys
    // stand in order of time, and each holds the displacement since the one before.
    //
    // `index` is the current key, and `lastPos` how much of its displacement has been applied. `reachedOf(key,
    // progress)` returns how much of it is due now.
    template <class Key, class Reached>
    static std::optional<Vec3> Advance(std::span<const Key> keys, float Key::* keyTime, int32_t& index, Vec3& lastPos,
                                       float time, Reached reachedOf)
    {
        if (size_t(index) >= keys.size())
            return std::nullopt;
        const Key& key = keys[index];
        std::optional<Vec3> step;
        if (const auto progress = Progress(index > 0 ? keys[index - 1].*keyTime : 0, key.*keyTime, time)) {
            const Vec3 reached = reachedOf(key, *progress);
            step = reached - std::exchange(lastPos, reached);
        }
        if (FloatCompare::LessThan(key.*keyTime, time)) {
            ++index;
            lastPos = {};
        }
        return step;
    }

    // Returns how much of the way from one key to the next lies behind at `time`, from 0 to 1. Keys that are too close
    // together give nothing, and move nothing.
    static std::optional<float> Progress(float previousKeyTime, float keyTime, float time);

    // Hands a step to the owner's movement. Only a fighter who steps forward pushes the opponent.
    static void Apply(Actor& owner, Vec3 step, Opponent opponent);
};
