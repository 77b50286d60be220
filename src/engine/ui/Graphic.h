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

    FIELDS_OF(Graphic, Component, color, receivesTaps, flipX, flipY, gradient, missing)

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
