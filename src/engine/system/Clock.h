#pragma once
#include <cstdint>

namespace engine {
// The engine's own time, in seconds. The game also has a clock of its own, which may stand still.
// Scaled time runs at TimeScale() times the speed of unscaled time. RealTime and UtcTicks may be read from any thread,
// everything else from the main thread only.
struct Clock {
    // The length of this frame or, inside a fixed step, of the step. Delta is scaled.
    static float Delta();
    static float UnscaledDelta();

    // The scaled length of a frame, as a moving average over the last few frames. Nothing calls this yet.
    static float SmoothDelta();

    // The sum of all frames so far, this one included. The values stay the same throughout a frame and its fixed steps.
    static double Time();
    static double UnscaledTime();

    // The scaled time since the scene was loaded, as of this frame. Nothing calls this yet.
    static double TimeInScene();

    // The time since the start, which under Application::Run also advances within a frame.
    // Under Application::Step it advances by the steps alone.
    static double RealTime();

    // The same, but it goes on while the computer sleeps.
    static double RealTimeWithSleep();

    // The number of this frame: 1 in the first frame, and 0 before it.
    static int32_t FrameCount();

    // At a time scale of 0, frames and fixed steps go on and only scaled time stands still.
    // A negative scale counts as 0.
    static float TimeScale();
    static void SetTimeScale(float scale);

    // A fixed step is running.
    static bool IsInFixedStep();

    // The length of a fixed step, 1/60 by default. A length of 0 or less is ignored.
    // Fixed steps follow unscaled time, so slow motion shortens Delta but never makes the steps fewer. A step may run
    // up to a quarter of its length early, so that frames which are about as long as one or two steps hold just as
    // many.
    static float FixedDelta();
    static void SetFixedDelta(float seconds);

    // Under Application::Run, a longer frame counts as this long. The default is 1/3.
    static float MaximumDelta();

    // Nothing calls this yet.
    static void SetMaximumDelta(float seconds);

    // The wall clock, in ticks of 100 ns since 0001-01-01. Under Application::Step it advances by the steps alone.
    static int64_t UtcTicks();
    static int64_t LocalTicks();
};
} // namespace engine
