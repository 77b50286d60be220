#pragma once
#include "core/ids.h"
#include "core/ids/lobby.h"
#include "core/patterns/Singleton.h"

// Names the terms of a reward for linking a sign-in channel. No such reward is offered, so the manager has no state.
class ConnectToChannelRewardManager : public Singleton<ConnectToChannelRewardManager> {
public:
    // What makes the offer appear.
    using OpenConditionMainType = ids::ConnectToChannelRewardManager_OpenConditionMainType;

    // To whom it is made.
    using ConnectUserType = ids::ConnectToChannelRewardManager_ConnectUserType;
};
