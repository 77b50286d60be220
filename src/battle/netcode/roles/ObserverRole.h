#pragma once
// The strategies of a spectator, who first catches up on the rounds played so far and then follows both sides' inputs.
// No mode uses this role yet: only NetCodeInitializer knows it.
#include "battle/netcode/roles/ReplayRole.h"

using NetCodeAction_Observer = NetCodeAction_Base;

// Lets a frame run when both sides' inputs for it are there. It ends no round.
class NetCodeCondition_Observer : public NetCodeCondition {
public:
    using NetCodeCondition::NetCodeCondition;

    bool UpdateAvailable() const override;
};

// Steps the duel only while the model's fast-forward flag is set.
class NetCodeUpdate_Observer : public NetCodeUpdate_Base {
public:
    using NetCodeUpdate_Base::NetCodeUpdate_Base;

    void Update() override;

    // Simulates as many frames as all played rounds have, and tells the server the frame that was reached. Nothing
    // begins the later rounds yet, so their frames only prolong the first one, without inputs.
    void OnFastSimulation() override;
};

// Like a replay's input, but takes no recorded inputs while the fast-forward flag is set.
class NetCodeInput_Observer : public NetCodeInput_Replay {
public:
    using NetCodeInput_Replay::NetCodeInput_Replay;

    void Reset() override;
};

// Stores the inputs of both sides, and sends nothing.
class NetCodeTCP_Observer : public NetCodeTCP {
public:
    using NetCodeTCP::NetCodeTCP;

    void ReceiveLeftInputData(std::span<const InputData> keyInputDatas) override;
    void ReceiveInputData(std::span<const InputData> keyInputDatas) override;

    void SendRoundEnd(std::string_view, int32_t, bool, NetCodeBase::RoundEndReason, int32_t) override
    {
        netCode->m_sendRoundEnd = true;
    }
};
