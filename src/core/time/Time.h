#pragma once
#include "engine/base/Fwd.h"
#include "engine/system/Clock.h"

// The game clock, in seconds. What belongs to a fight reads this, because it stands still while the netcode waits for
// the opponent. What must go on meanwhile, such as a time-out, reads the engine's Clock.
//
// While a round runs, deltaTime, unscaledDeltaTime and realtimeSinceStartup follow the simulated frames, in practice
// and in the skill preview too. The other readings always follow the engine.
struct Time {
    // Multiplies every reading except timeSinceLevelLoad, frameCount and maximumDeltaTime, even the unscaled ones. The
    // value is part of each frame's snapshot, and a restart resets it to 1. Nothing sets another value yet.
    static inline float BattleSpeed = 1;

    // Returns the scaled length of this frame or fixed step. While a round runs it counts the simulated frames:
    // - inside a fixed step, or while a frame is simulated, it is one of them, or 0 when the netcode has to wait;
    // - in a rendered frame it is all that were simulated since the last one, without those that ran again.
    static float deltaTime();

    // Works like deltaTime, but ignores the engine's time scale.
    static float unscaledDeltaTime();

    // Ignores the engine's time scale. Outside a round, this reading advances even within a frame.
    static double realtimeSinceStartup();

    static double time() { return Clock::Time() * BattleSpeed; }

    static double unscaledTime() { return Clock::UnscaledTime() * BattleSpeed; }

    static int32_t frameCount() { return Clock::FrameCount(); }

    // timeScale and fixedDeltaTime include BattleSpeed, but their setters pass the value to the engine unchanged.
    // Writing back a value that was read therefore applies BattleSpeed twice.
    static float timeScale() { return Clock::TimeScale() * BattleSpeed; }

    static void SetTimeScale(float scale) { Clock::SetTimeScale(scale); }

    static float fixedDeltaTime() { return Clock::FixedDelta() * BattleSpeed; }

    static void SetFixedDeltaTime(float seconds) { Clock::SetFixedDelta(seconds); }

    // Nothing calls these yet.
    static double timeSinceLevelLoad() { return Clock::TimeInScene(); }

    static float smoothDeltaTime() { return Clock::SmoothDelta() * BattleSpeed; }

    static float maximumDeltaTime() { return Clock::MaximumDelta(); }

    static void SetMaximumDeltaTime(float seconds) { Clock::SetMaximumDelta(seconds); }

    // The frame rate that a recording tool asks for, or 0. The engine is not told.
    static inline int32_t captureFramerate = 0;
};
