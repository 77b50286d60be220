#pragma once
#include "engine/graphics/Material.h"
#include "engine/scene/Component.h"

// Replaces its camera's picture with a blurred still of it, as the background of a popup.
class CustomBlurEffect : public Component {
public:
    static constexpr int32_t MaxIterations = 4;

    // Takes a new still in the next drawn frame.
    void Show();

    // Is made on first use, and is null without a shader.
    Material* CurrentMaterial();

    void OnCreated() override;
    void OnStarted() override;
    void OnImage(Texture& source, Texture& target) override;
    void OnDisabled() override;
    void OnDestroyed() override;

    std::string m_curShader; // the shader's name

    // The still's size is halved this many times.
    int32_t m_nDownsample = 3;

    int32_t m_nBlurIterations = 3; // passes of the blur, at most MaxIterations
    FIELDS_OF(CustomBlurEffect, Component, m_curShader, m_nDownsample, m_nBlurIterations)

private:
    void MakeStill(const Texture& source);
    void SetCameraStill(bool isStill);

    // The blur's widths. They follow from the settings at creation, and don't change with them.
    float m_widthMod = 0;
    std::array<Vec4, MaxIterations> m_iterationOffsVecter4{};

    // The still has been made.
    bool m_isSet = false;

    // The size of the last picture, which follows the window's.
    Vec2 m_sourceSize;

    Ref<Texture> m_savedTexture;
    Ref<Material> m_curMaterial;
};
