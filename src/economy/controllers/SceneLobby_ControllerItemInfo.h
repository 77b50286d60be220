#pragma once
#include "app/scenes/SceneParam.h"

#include <cstdint>

// The screen of one controller.
struct SceneLobby_ControllerItemInfo {
    struct ControllerParam : SceneParam {
        int64_t AssetId = 0;
    };

    static void Open(int64_t assetId);
};
