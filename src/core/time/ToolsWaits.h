#pragma once
#include "engine/scene/Routine.h"

// Waits for routines, and the frame rate by which they count.
namespace Ombrine::Tools {
// Skills without a clip are authored at this rate. Waits and slow motion count a duel's frames by it too, whatever
// rate the duel itself runs at.
inline constexpr float FrameRate = 30;
inline constexpr float FixedTime = 1 / 30.0f; // seconds

// Waits in real time. While a round runs, in practice too, it waits for as many simulated frames as `time` holds of
// FixedTime, and one more. A round has 60 frames a second, so that is only half of `time`. The wait ends early when the
// round does.
Routine WaitForRealSeconds(float time);
} // namespace Ombrine::Tools
