#pragma once

namespace SyncSimulation {
// Watches the frame rate of a duel, and tells the player once when the graphics options are too high.
class SimulationFrameAssistant {
public:
    static void EnterIngame();
    static void SimulationUpdate();
    static void OutIngame();
};
} // namespace SyncSimulation
