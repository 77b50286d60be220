#pragma once
#include "battle/Fwd.h"
#include "engine/base/Fields.h"
#include "engine/math/Math.h"

namespace SyncSimulation {
// What one player did in one frame.
struct InputData {
    Vec2 joystickDir;

    // The action button, or None.
    AnimationState animationState = AnimationState::None;

    int32_t syncFrame = 0;

    // The input is a guess.
    bool isPrediction = false;

    void Init() { *this = {}; }

    // Keeps the frame and the flag.
    void Reset() { *this = {.syncFrame = syncFrame, .isPrediction = isPrediction}; }

    InputData Clone() const { return *this; }

    FIELDS(InputData, joystickDir, animationState, syncFrame, isPrediction)
};
} // namespace SyncSimulation
