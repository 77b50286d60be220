#pragma once
#include "battle/netcode/loop/InputData.h"

// The command that carries one frame's input between the clients.
class NetCommandInputSync {
public:
    // One instance serves every send and every receipt.
    static NetCommandInputSync* instance();

    void Set(bool isLeft, const SyncSimulation::InputData& input, float localTime, int32_t confirmedFrame);
};
