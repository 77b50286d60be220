#pragma once
#include "app/scenes/SceneParam.h"

class GachaData;

// The argument of the reveal scene and of the result scene.
struct GachaParam : SceneParam {
    explicit GachaParam(std::shared_ptr<GachaData> gacha) : gachaData(std::move(gacha)) {}

    // Returns the gacha that a scene's argument holds, or null.
    static std::shared_ptr<GachaData> GachaOf(const SceneParam* argument)
    {
        const auto* param = dynamic_cast<const GachaParam*>(argument);
        return param ? param->gachaData : nullptr;
    }

    std::shared_ptr<GachaData> gachaData;
};
