#pragma once
#include "core/ids.h"

#include <cstdint>

// The calls that write to the publisher's game log.
class LogCalls {
public:
    // Sends the entries that were queued while the player's number was unknown. Does nothing for 0.
    void InternalResolveVelquorSLogQueue(uint64_t usn);

    void Send_VSL_Funnel(VelquorFunnelType step);
};
