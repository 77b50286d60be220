#pragma once
#include "core/ids.h"

// What the program reads of a duel's clock. The services of the netcode derive from it: these are their own fields.
struct SyncClock {
    bool m_enableSync = false;
    SyncSimulation_SyncState IsSync{};
    float m_fixedTime = 1 / 30.0f; // seconds of a simulated frame
    float m_realtimeSinceStartup = 0;
    int32_t m_currentFrame = 0;
    static SyncClock* current; // of the service in use; never null
};
