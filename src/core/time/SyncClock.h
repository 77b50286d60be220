#pragma once
#include "core/ids.h"

// The state of a duel's clock, in practice and in the skill preview too. The netcode services derive from this class
// and write its fields, which lets core read them without depending on the netcode.
struct SyncClock {
    // A round is running: Time follows the duel's simulated frames instead of the engine's clock.
    bool m_enableSync = false;

    // The clock advances only in frames whose state is Success.
    SyncSimulation_SyncState IsSync{};

    // The length of one simulated frame, in seconds.
    float m_fixedTime = 1 / 30.0f;

    // Replaces the engine's real time during a duel, in seconds.
    float m_realtimeSinceStartup = 0;

    // The number of the simulated frame. Each round counts from 0.
    int32_t m_currentFrame = 0;

    // A frame is being simulated right now, for the first time or again.
    bool m_isInFrame = false;

    // Call this for each frame that is simulated for the first time.
    void CountFrame();

    // The frames that have been simulated for the first time since the last rendered frame.
    int32_t FramesSinceRendering() const;

    // The number of new frames that were simulated during the rendered frame `m_countedFor`.
    int32_t m_newFrames = 0;
    int32_t m_countedFor = 0;

    // The clock of the netcode service in use. The pointer is never null and doesn't own the clock. At start-up and
    // after a restart it points to an idle clock.
    static SyncClock* current;
};
