#pragma once
#include "engine/graphics/Material.h"
#include "engine/scene/Component.h"

// Lays post-processing effects over its camera's picture.
class EffectVolume : public Component {
public:
    void OnImage(Texture& source, Texture& target) override;
    void OnDestroyed() override;

    // The names of the effects that are switched on. Bright places glow with "Bloom", and the corners are darker with
    // "Vignette". No other effect changes the picture.
    std::vector<std::string> effects;

    FIELDS_OF(EffectVolume, Component, effects)

private:
    Ref<Material> m_material;
    Ref<Texture> m_veil;
};
