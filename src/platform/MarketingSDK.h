#pragma once
#include "core/ids.h"

// Reports the player's milestones to the marketing attribution service.
struct MarketingSDK {
    using Event = ids::MarketingSDK_Event;

    static void SendAppEvent(Event event);
};
