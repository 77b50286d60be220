#pragma once
#include "battle/netcode/loop/NetCodeStrategies.h"

// The stepping strategy that does nothing.
class NetCodeUpdate : public NetCodeStrategy<IUpdatable> {
public:
    using NetCodeStrategy::NetCodeStrategy;

    void Update() override {}

    void SimulationSync(int32_t) override {}

    void OnFastSimulation() override {}
};

// The steps of a frame, which all roles share.
class NetCodeUpdate_Base : public NetCodeUpdate {
public:
    using NetCodeUpdate::NetCodeUpdate;

    // Stops early at a frame that has to wait, and when the round's end has been sent.
    void SimulationSync(int32_t frame) override;

    // Simulates the current frame and saves it. Does nothing unless two fighters are in the update list.
    void SimulationUpdate();

protected:
    enum class Guessing { Allowed, Never };

    static bool HasTwoFighters();

    // Moves on to the next frame and simulates it, without any test.
    void SimulateNextFrame();

    // Moves on to the next frame, simulates it and tests for the round's end. Returns false, and changes nothing, when
    // the frame has to wait.
    bool AdvanceFrame(Guessing guessing);

    // The parts of a frame in their order, from the local player's input to the timers.
    void GameLogicUpdate();
    static void GameUpdate();
};
