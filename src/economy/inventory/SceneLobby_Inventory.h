#pragma once
#include "app/scenes/SceneParam.h"

#include <cstdint>

// The screen that shows what the player owns.
struct SceneLobby_Inventory {
    struct InventoryParam : SceneParam {
        // The tab to start on: an InventoryTabType, or else a position among the visible tabs.
        int32_t Tab = 0;
    };
};
