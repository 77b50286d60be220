#include "app/rendering/CustomBlurEffect.h"

#include "engine/display/Display.h"
#include "engine/graphics/Camera.h"

#include <algorithm>
#include <cmath>

REGISTER(CustomBlurEffect);

void CustomBlurEffect::OnCreated()
{
    m_widthMod = std::ldexp(1.0f, -m_nDownsample);
    for (int32_t i = 0; i < std::min(m_nBlurIterations, MaxIterations); ++i)
        m_iterationOffsVecter4[i] = {m_widthMod + i, m_widthMod - i, 0, 0};
}

void CustomBlurEffect::OnStarted()
{
    if (m_curShader.empty())
        SetEnabled(false);
}

void CustomBlurEffect::Show()
{
    m_isSet = false;
    SetCameraStill(false);
    SetEnabled(true);
}

void CustomBlurEffect::SetCameraStill(bool isStill)
{
    if (Camera* camera = object->Get<Camera>())
        camera->still = isStill;
}

Material* CustomBlurEffect::CurrentMaterial()
{
    if (!m_curMaterial && !m_curShader.empty())
        m_curMaterial = Material::Create(m_curShader);
    return m_curMaterial;
}

void CustomBlurEffect::OnImage(Texture& source, Texture& target)
{
    // A still of another shape would be distorted.
    const Vec2 size{float(source.width), float(source.height)};
    if (std::exchange(m_sourceSize, size) != size)
        m_isSet = false;
    if (!m_isSet && CurrentMaterial())
        MakeStill(source);
    Display::Copy(m_isSet && m_savedTexture ? *m_savedTexture : source, target);
    SetCameraStill(m_isSet);
}

void CustomBlurEffect::MakeStill(const Texture& source)
{
    enum Pass { Shrink, BlurVertically, BlurHorizontally };

    const int32_t halvings = std::clamp(m_nDownsample, 0, 16);
    const int32_t width = std::max(source.width >> halvings, 1);
    const int32_t height = std::max(source.height >> halvings, 1);
    Texture* still = Texture::Create(width, height);
    Texture* between = Texture::Create(width, height);
    m_curMaterial->Set("_Parameter", {m_widthMod, m_widthMod, 0, 0});
    Display::Copy(source, *still, m_curMaterial, Shrink);
    for (int32_t i = 0; i < std::min(m_nBlurIterations, MaxIterations); ++i) {
        m_curMaterial->Set("_Parameter", m_iterationOffsVecter4[i]);
        Display::Copy(*still, *between, m_curMaterial, BlurVertically);
        Display::Copy(*between, *still, m_curMaterial, BlurHorizontally);
    }
    Destroy(between);
    Destroy(m_savedTexture);
    m_savedTexture = still;
    m_isSet = true;
}

void CustomBlurEffect::OnDisabled()
{
    SetCameraStill(false);
    Destroy(std::exchange(m_curMaterial, nullptr));
}

void CustomBlurEffect::OnDestroyed()
{
    Destroy(m_savedTexture);
}
