#include "battle/netcode/loop/SimulationFrameAssistant.h"

#include "core/diagnostics/NotBuilt.h"

namespace SyncSimulation {
void SimulationFrameAssistant::EnterIngame()
{
    return NotBuilt("SimulationFrameAssistant::EnterIngame");
}

void SimulationFrameAssistant::SimulationUpdate()
{
    return NotBuilt("SimulationFrameAssistant::SimulationUpdate");
}

void SimulationFrameAssistant::OutIngame()
{
    return NotBuilt("SimulationFrameAssistant::OutIngame");
}

} // namespace SyncSimulation
