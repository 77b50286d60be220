#pragma once
#include <cstdint>

namespace engine {
// The engine's own time, in seconds. The game reads it through its game clock.
struct Clock {
    static float Delta(); // of the frame or, inside a fixed step, of the step; scaled
    static float UnscaledDelta();
    static float SmoothDelta();
    static double Time();
    static double UnscaledTime();
    static double TimeInScene(); // as of this frame
    static double RealTime();    // runs on within a frame
    static int32_t FrameCount();
    static float TimeScale();
    static void SetTimeScale(float scale);
    static float FixedDelta();
    static void SetFixedDelta(float seconds); // 1/60
    static float MaximumDelta();
    static void SetMaximumDelta(float seconds); // 1/3
    static int64_t UtcTicks();
    static int64_t LocalTicks(); // 100 ns since 0001-01-01
};
} // namespace engine
