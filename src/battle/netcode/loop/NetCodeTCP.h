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
    // Takes an input of a side that the player only watches, so that nothing has to be taken back. An input outside the
    // round is dropped with a warning, and so is a second one for a frame.
    void StoreUnverified(SyncSimulation::SideInputs& inputs, const InputData& input) const;
};
