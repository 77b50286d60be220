#pragma once
#include "battle/netcode/loop/NetCodeStrategies.h"

// The network strategy that sends nothing and ignores what it receives.
class NetCodeTCP : public NetCodeStrategy<INetCodeTCP> {
public:
    using NetCodeStrategy::NetCodeStrategy;

    void SendInputData() override {}

    void ReceiveLeftInputData(std::span<const InputData>) override {}

    void ReceiveInputData(std::span<const InputData>) override {}

    void SendRoundEnd(std::string_view, int32_t, bool, NetCodeBase::RoundEndReason, int32_t) override {}

    void SendJitterState(SyncSimulation::JitterState) override {}

    void SendRoundResult() override {}

protected:
    // Puts an input in its place in a list on which nothing is guessed. A gap before it is filled with entries that are
    // marked as predictions. An input outside the round is dropped, and so is a second one for a frame.
    void StoreUnverified(std::vector<InputData>& inputs, const InputData& input) const;
};
