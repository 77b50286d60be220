#pragma once
// The strategies that play a recorded duel back from the service's NetCodeModel. The local side is the left one.
#include "battle/netcode/loop/NetCodeAction.h"
#include "battle/netcode/loop/NetCodeInput.h"
#include "battle/netcode/loop/NetCodeUpdate.h"
#include "battle/netcode/roles/LocalRole.h"

using NetCodeAction_Replay = NetCodeAction_Base;

// Ends each round at its recorded end frame, however the fighters stand.
class NetCodeCondition_Replay : public NetCodeCondition_Local {
public:
    using NetCodeCondition_Local::NetCodeCondition_Local;

    void CheckRoundEnd(bool checkPass) override;
};

// Simulates a frame in each fixed step while the battle's play is on.
class NetCodeUpdater_Replay : public NetCodeUpdate_Base {
public:
    using NetCodeUpdate_Base::NetCodeUpdate_Base;

    void Update() override;
};

// Delivers the recorded inputs of the current round. Where the recording ends early, nobody presses anything.
class NetCodeInput_Replay : public NetCodeInput {
public:
    using NetCodeInput::NetCodeInput;

    void Reset() override;

    void ProcessInputKey() override;
};

// Ends the game with the last recorded round.
class NetCodeTCP_Replay : public NetCodeTCP_Local {
public:
    using NetCodeTCP_Local::NetCodeTCP_Local;

private:
    void PrepareRoundEnd(Scene_Multi_Duel& scene) override;
};
