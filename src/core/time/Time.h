#pragma once
#include "engine/base/Fwd.h"
#include "engine/system/Clock.h"

// The game clock, in seconds. Game code reads this instead of the engine's Clock.
//
// In a network duel, deltaTime, unscaledDeltaTime and realtimeSinceStartup follow the simulated frames. The other
// readings always follow the engine.
struct Time {
    // Multiplies every reading except timeSinceLevelLoad, frameCount and maximumDeltaTime, even the unscaled ones. The
    // value is part of each frame's snapshot, and a restart resets it to 1.
    static inline float BattleSpeed = 1;

    // Returns the scaled length of this frame or fixed step. In a network duel it counts the simulated frames:
    // - inside a fixed step, or while a frame is simulated, it is one of them, or 0 when the netcode has to wait;
    // - in a rendered frame it is all that were simulated since the last one, without those that ran again.
    static float deltaTime();

    // Works like deltaTime, but ignores the engine's time scale.
    static float unscaledDeltaTime();

    // Ignores the engine's time scale. Outside a duel, this reading advances even within a frame.
    static double realtimeSinceStartup();

    static double time() { return Clock::Time() * BattleSpeed; }

    static double unscaledTime() { return Clock::UnscaledTime() * BattleSpeed; }

    static double timeSinceLevelLoad() { return Clock::TimeInScene(); }

    static float smoothDeltaTime() { return Clock::SmoothDelta() * BattleSpeed; }

    static int32_t frameCount() { return Clock::FrameCount(); }

    // timeScale and fixedDeltaTime include BattleSpeed, but their setters pass the value to the engine unchanged.
    // Writing back a value that was read therefore applies BattleSpeed twice.
    static float timeScale() { return Clock::TimeScale() * BattleSpeed; }

    static void SetTimeScale(float scale) { Clock::SetTimeScale(scale); }

    static float fixedDeltaTime() { return Clock::FixedDelta() * BattleSpeed; }

    static void SetFixedDeltaTime(float seconds) { Clock::SetFixedDelta(seconds); }

    static float maximumDeltaTime() { return Clock::MaximumDelta(); }

    static void SetMaximumDeltaTime(float seconds) { Clock::SetMaximumDelta(seconds); }

    // The frame rate that a recording tool asks for, or 0. The engine is not told.
    static inline int32_t captureFramerate = 0;
};
