#include "net/web/LogCalls.h"

#include "core/diagnostics/NotBuilt.h"

void LogCalls::InternalResolveVelquorSLogQueue(uint64_t)
{
    return NotBuilt("LogCalls::InternalResolveVelquorSLogQueue");
}

void LogCalls::Send_VSL_Funnel(VelquorFunnelType)
{
    return NotBuilt("LogCalls::Send_VSL_Funnel");
}
