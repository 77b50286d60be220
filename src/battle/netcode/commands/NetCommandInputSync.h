#pragma once
#include "battle/netcode/loop/InputData.h"

// The command that carries one frame's input between the clients.
class NetCommandInputSync {
public:
    // One instance serves every send and every receipt.
    static NetCommandInputSync* instance();

    // The packed input, and a byte that tells the side.
    std::string ToBytes() const;

    // Takes in a received input.
    void ReadCommand(std::string_view bytes);

    // Hands the received input to the netcode.
    void Excute();

    void Set(bool isLeft, const SyncSimulation::InputData& input, float localTime, int32_t confirmedFrame);
};
