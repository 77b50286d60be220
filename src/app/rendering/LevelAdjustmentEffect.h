#pragma once
#include "engine/graphics/Material.h"
#include "engine/scene/Component.h"

// Maps the brightness range of its camera's picture onto another. No template has this component yet.
class LevelAdjustmentEffect : public Component {
public:
    void OnEnabled() override;
    void OnImage(Texture& source, Texture& target) override;
    void OnDisabled() override;

    // The levels run from 0 to 255.
    int32_t _inBlack = 0;
    int32_t _inWhite = 255;
    float _gamma = 1; // the exponent of the middle tones; 1 leaves them alone
    int32_t _outBlack = 0;
    int32_t _outWhite = 255;

    // Without a shader the effect disables itself.
    std::string _shader = "Hidden/VyR/FX_LevelAdjustment";

    FIELDS_OF(LevelAdjustmentEffect, Component, _inBlack, _inWhite, _gamma, _outBlack, _outWhite, _shader)

private:
    Ref<Material> _material;
};
