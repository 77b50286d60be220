#pragma once
#include "engine/graphics/Texture.h"
#include "engine/scene/Component.h"

// The textures of one renderer for the two facings, so that letters on a mirrored body stay readable. No template has
// this component yet.
class TextureInverter : public Component {
public:
    // The renderer's name.
    std::string m_target;

    Ref<Texture> m_defaultTexture;
    Ref<Texture> m_inverseTexture; // for a fighter who faces Left
    FIELDS_OF(TextureInverter, Component, m_target, m_defaultTexture, m_inverseTexture)
};

// The textures of a model preset, which are picked by their index. No template has this component yet.
class TextureVariation : public Component {
public:
    std::vector<Ref<Texture>> textureList;
    FIELDS_OF(TextureVariation, Component, textureList)
};

// Says which of its fighter's textures an object of a skill effect wears. No template has this component yet.
class TextureVariationIndex : public Component {
public:
    int32_t Index = 0; // the place in the TextureVariation's list
    FIELDS_OF(TextureVariationIndex, Component, Index)
};
