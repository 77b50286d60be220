#pragma once
#include "core/ids.h"

// Links the player's account with sign-in channels.
class SNSManager {
public:
    using Channel = ids::SNSManager_Channel;

    // Handles the tap on a channel's entry.
    static void OnClickSignIn(Channel channel);
};
