#pragma once
#include "app/ui/Then.h"

// The calls about controllers, their jewels and their boxes.
class ControllerCalls {
public:
    void SendControllerLevelUpEnd(int64_t assetId, Then<> then);
};
