#include "net/web/LogCalls.h"

#include "core/diagnostics/NotBuilt.h"

void LogCalls::InternalResolveVelquorSLogQueue(uint64_t)
{
    return NotBuilt("LogCalls::InternalResolveVelquorSLogQueue");
}
