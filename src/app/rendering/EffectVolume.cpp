#include "app/rendering/EffectVolume.h"

#include "engine/display/Display.h"

#include <algorithm>

REGISTER(EffectVolume);

void EffectVolume::OnImage(Texture& source, Texture& target)
{
    enum Pass { Gather, Blend };

    const auto isOn = [this](std::string_view effect) { return std::ranges::find(effects, effect) != effects.end(); };
    if (Display::IsFast() || (!isOn("Bloom") && !isOn("Vignette")))
        return Display::Copy(source, target);
    if (!m_veil) {
        m_material = Material::Create("Veil");
        m_veil = Texture::Create(128, 72);
    }
    m_material->Set("_Bloom", isOn("Bloom") ? 0.18f : 0.0f);
    m_material->Set("_Vignette", isOn("Vignette") ? 0.2f : 0.0f);
    Display::Copy(source, *m_veil, m_material, Gather);
    Display::Copy(*m_veil, target, m_material, Blend);
}

void EffectVolume::OnDestroyed()
{
    Destroy(m_material);
    Destroy(m_veil);
}
