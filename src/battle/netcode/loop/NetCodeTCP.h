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
};
