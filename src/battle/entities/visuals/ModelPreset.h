#pragma once
#include "battle/Fwd.h"
#include "engine/scene/Component.h"

// The looks that a fighter can wear.
class ModelPreset : public Component {
public:
    // Gives the renderers below `meshRoot` the materials of the current preset.
    void SetMaterial(Transform* meshRoot);
};
