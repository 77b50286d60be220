#pragma once
#include "app/ui/Then.h"
#include "core/ids.h"

// Opens the popup of attendance events and battle passes.
struct EventPageController {
    // `refresh` runs when the player has changed something there.
    static void Open(Then<> refresh, EventPageType type, int32_t index);
};
