#pragma once
#include "engine/math/Math.h"

namespace engine {
// What the properties of a renderer's first material and its overlays come to.
struct Surface {
    enum class Shading { Unlit, Smooth, Cel };

    Shading shading = Shading::Smooth;
    Color color;

    // Is laid over the colour and the texture, by its alpha.
    Color tint{1, 1, 1, 0};

    // What is added where the surface turns away from the camera.
    Vec3 rim;

    // Transparent when there is no outline.
    Color outline{0, 0, 0, 0};

    // Null unless the main texture has pixels. `uv` holds its offset and its tiling.
    const Texture* texture = nullptr;
    Rect uv{0, 0, 1, 1};

    int32_t queue = 2000;
    bool testsDepth = true;

    bool IsBlended() const { return color.a < 1 || queue >= 3000; }

    // A renderer without a material is grey, and is logged once.
    static Surface Of(const Renderer& renderer);
    static Surface Of(const Material& material);
};
} // namespace engine
