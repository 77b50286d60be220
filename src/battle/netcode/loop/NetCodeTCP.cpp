#include "battle/netcode/loop/NetCodeTCP.h"

#include "engine/base/Log.h"

void NetCodeTCP::StoreUnverified(std::vector<InputData>& inputs, const InputData& input) const
{
    const int32_t frame = input.syncFrame;
    if (frame < 1 || frame > netCode->maxSyncFrame)
        return Log::Warning("An input was dropped: frame {} lies outside the round", frame);
    while (std::ssize(inputs) < frame)
        inputs.push_back({.syncFrame = static_cast<int32_t>(inputs.size()) + 1, .isPrediction = true});
    if (!inputs[frame - 1].isPrediction)
        return Log::Warning("An input was dropped: frame {} has one already", frame);
    inputs[frame - 1] = {input.joystickDir, input.animationState, frame};
}
