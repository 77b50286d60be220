#pragma once
// The strategies of a verification run: a whole round against an opponent who does nothing, within one fixed step.
// No mode uses this role yet: only NetCodeInitializer knows it.
#include "battle/netcode/loop/NetCodeAction.h"
#include "battle/netcode/loop/NetCodeInput.h"
#include "battle/netcode/loop/NetCodeUpdate.h"
#include "battle/netcode/roles/LocalRole.h"

using NetCodeAction_Tessivar = NetCodeAction_Base;
using NetCodeTCP_Tessivar = NetCodeTCP_Local;

// Lets a frame run when the other side has an input for it, and ends the round without waiting.
class NetCodeCondition_Tessivar : public NetCodeCondition {
public:
    using NetCodeCondition::NetCodeCondition;

    bool UpdateAvailable() const override;
    void CheckRoundEnd(bool checkPass) override;
};

// Simulates the round up to its end.
class NetCodeUpdate_Tessivar : public NetCodeUpdate_Base {
public:
    using NetCodeUpdate_Base::NetCodeUpdate_Base;

    void Update() override;
    void OnFastSimulation() override;

    // Without this flag a fixed step simulates one frame.
    bool fastSimulation = true;

private:
    void OnSimulation();
};

// Samples the local controls, and gives the other side an empty input for the same frame.
class NetCodeInput_Tessivar : public NetCodeInput {
public:
    using NetCodeInput::NetCodeInput;

    void EnqueueInputData() override;

    void ProcessInputKey() override { DeliverFrameAndFinish(); }
};
