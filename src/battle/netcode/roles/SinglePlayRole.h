#pragma once
// The strategies of the lobby's skill preview: the battle is stepped, but nobody gives input and no round ends.
#include "battle/netcode/loop/NetCodeAction.h"
#include "battle/netcode/loop/NetCodeCondition.h"
#include "battle/netcode/loop/NetCodeInput.h"
#include "battle/netcode/loop/NetCodeTCP.h"
#include "battle/netcode/loop/NetCodeUpdate.h"

// Switches the sync without touching the fighters or the random numbers.
class NetCodeAction_SinglePlay : public NetCodeAction_Base {
public:
    using NetCodeAction_Base::NetCodeAction_Base;

    void SetEnableSyncState(bool state) override { netCode->m_enableSync = state; }
};

// Simulates a frame in each fixed step while the sync is on and two fighters are there.
class NetCodeUpdate_SinglePlay : public NetCodeUpdate_Base {
public:
    using NetCodeUpdate_Base::NetCodeUpdate_Base;

    void Update() override
    {
        if (netCode->m_enableSync && HasTwoFighters())
            SimulateNextFrame();
    }
};

using NetCodeCondition_SinglePlay = NetCodeCondition;
using NetCodeInput_SinglePlay = NetCodeInput;
using NetCodeTCP_SinglePlay = NetCodeTCP;
