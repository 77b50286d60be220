#include "app/rendering/LevelAdjustmentEffect.h"

#include "engine/display/Display.h"

REGISTER(LevelAdjustmentEffect);

void LevelAdjustmentEffect::OnEnabled()
{
    if (_shader.empty())
        return SetEnabled(false);
    _material = Material::Create(_shader);
    _material->name = "_mat_LevelAdjustmentEffect";
}

void LevelAdjustmentEffect::OnImage(Texture& source, Texture& target)
{
    if (!_material) {
        Display::Copy(source, target);
        return SetEnabled(false);
    }
    _material->Set("_InBlack", _inBlack / 255.0f);
    _material->Set("_InWhite", _inWhite / 255.0f);
    _material->Set("_Gamma", _gamma);
    _material->Set("_OutBlack", _outBlack / 255.0f);
    _material->Set("_OutWhite", _outWhite / 255.0f);
    Display::Copy(source, target, _material);
}

void LevelAdjustmentEffect::OnDisabled()
{
    Destroy(_material);
}
