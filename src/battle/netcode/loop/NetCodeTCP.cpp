#include "battle/netcode/loop/NetCodeTCP.h"

#include "engine/base/Log.h"

void NetCodeTCP::StoreUnverified(SyncSimulation::SideInputs& inputs, const InputData& input) const
{
    const int32_t frame = input.syncFrame;
    if (frame < 1 || frame > netCode->maxSyncFrame)
        return Log::Warning("An input was dropped: frame {} lies outside the round", frame);
    if (!inputs.Receive(input))
        Log::Warning("An input was dropped: frame {} has one already", frame);
}
