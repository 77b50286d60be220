#include "app/startup/VelquorSLogic.h"

#include "core/diagnostics/NotBuilt.h"

bool VelquorSLogic::IsConnectedChannel()
{
    return NotBuilt("VelquorSLogic::IsConnectedChannel", false);
}
