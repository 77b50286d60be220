#pragma once
#include "app/ui/Then.h"
#include "core/ids.h"

// Opens the popup of the running events.
struct EventPageController {
    // Starts on the tab of that event, where index 0 stands for any of the type; failing that, on the first tab.
    // `updateData` runs when the popup closes.
    static void Open(Then<> updateData, EventPageType type, int32_t eventIndex);
};
