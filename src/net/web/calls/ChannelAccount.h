#pragma once
#include "core/time/DateTime.h"
#include "data/model/profile/AccountIconViewData.h"

// The game account that a sign-in channel already holds, as it is shown before the player switches to it.
struct ChannelAccount {
    std::string nickname;
    DateTime lastConnectTime;
    int32_t accountLevel = 0;
    int32_t maxAccountLevel = 0;
    int32_t characterIndex = 0;
    AccountIconViewData icon;
    AccountIconViewData frame;
};
