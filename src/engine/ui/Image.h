#pragma once
#include "engine/ui/Graphic.h"

namespace engine {
// Shows a sprite or, without one, a box in its colour.
//
// When a template names a sprite whose atlas is not loaded, the image asks for the atlas through
// SpriteAtlas::requested each time it is enabled, until it has a sprite.
struct Image : Graphic {
    Image() { corner = 8; }

    Ref<Sprite> sprite;

    // A filled image shows only the fraction `fillAmount` of its width, from the left or, with `flipX`, from the right.
    // An icon is never cut: it shows whole, or at 0 not at all.
    bool isFilled = false;
    float fillAmount = 1; // 0 to 1

    // Makes a filled image fill like a clock instead: clockwise from the top or, with `flipX`, anticlockwise.
    bool isRadial = false;

    // Makes the rectangle as large as the sprite, one unit for a pixel. Does nothing without a sprite.
    void SetNativeSize();

    FIELDS_OF(Image, Graphic, sprite, isFilled, fillAmount, isRadial)

private:
    friend struct internal::Ui;

    void OnEnabled() override;
};

// Shows a texture that belongs to no atlas, such as a downloaded picture.
struct RawImage : Graphic {
    Ref<Texture> texture;

    // The part of the texture that is shown, in fractions of its size from the bottom left.
    Rect uv{0, 0, 1, 1};

    FIELDS_OF(RawImage, Graphic, texture, uv)
};
} // namespace engine
