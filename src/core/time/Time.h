#pragma once
#include "engine/Clock.h"
#include "engine/Fwd.h"

// The game's clock, in seconds; game code never reads the engine's own. In a duel over the network it goes on by whole
// simulated frames, and stands still in those that the netcode does not simulate.
struct Time {
    static inline float BattleSpeed = 1; // multiplies the clock; part of each frame's snapshot

    static float deltaTime();
    static float unscaledDeltaTime();
    static double realtimeSinceStartup();

    static double time() { return Clock::Time() * BattleSpeed; }

    static double unscaledTime() { return Clock::UnscaledTime() * BattleSpeed; }

    static double timeSinceLevelLoad() { return Clock::TimeInScene(); }

    static float smoothDeltaTime() { return Clock::SmoothDelta() * BattleSpeed; }

    static int32_t frameCount() { return Clock::FrameCount(); }

    // What is written here reaches the engine as it is.
    static float timeScale() { return Clock::TimeScale() * BattleSpeed; }

    static void SetTimeScale(float scale) { Clock::SetTimeScale(scale); }

    static float fixedDeltaTime() { return Clock::FixedDelta() * BattleSpeed; }

    static void SetFixedDeltaTime(float seconds) { Clock::SetFixedDelta(seconds); }

    static float maximumDeltaTime() { return Clock::MaximumDelta(); }

    static void SetMaximumDeltaTime(float seconds) { Clock::SetMaximumDelta(seconds); }
};
