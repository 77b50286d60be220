#pragma once
#include "engine/graphics/Texture.h"
#include "engine/math/Curve.h"
#include "engine/scene/Component.h"

namespace engine {
namespace internal {
struct Ui;
}

// The base of everything that a canvas draws and the pointer can hit. It fills its object's RectTransform.
struct Graphic : Component {
    Color color;

    // When false, taps go through to what lies behind. A transparent graphic receives taps like any other.
    bool receivesTaps = true;
    bool flipX = false;
    bool flipY = false;

    // Tints the graphic from top to bottom. A gradient without keys has no effect.
    Gradient gradient;

    // The radius of the corners of a box or picture. This and the next lengths are in canvas units.
    float corner = 0;

    // How far the top of a box or picture leans to the right, as a fraction of its height.
    float slant = 0;

    // The width of the outline. It lies inside a box or picture, and around the letters of a text or an icon.
    // A box keeps its outline while `color` fades, until that is fully transparent; a CanvasGroup fades both.
    float outline = 0;
    Color outlineColor{0x1c / 255.0f, 0x18 / 255.0f, 0x26 / 255.0f, 1};

    // The height of a hard shadow below the graphic, in the outline's colour.
    float drop = 0;

    FIELDS_OF(Graphic, Component, color, receivesTaps, flipX, flipY, gradient, missing, corner, slant, outline,
              outlineColor, drop)

protected:
    void OnAttached() override;

    // The name of the placeholder that is drawn until there is a picture, or the "atlas/sprite" that is awaited.
    std::string missing;

private:
    friend struct internal::Ui;

    // How a widget tints or hides the graphic that is its face or mark. This holds for one LayoutPass.
    struct Shade {
        uint64_t pass = 0;
        Color color;
        bool isHidden = false;
    };

    mutable Shade m_shade;
};
} // namespace engine
