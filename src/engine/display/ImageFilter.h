#pragma once
#include "engine/display/Gl.h"

namespace engine {
// Draws an image over the whole of the current viewport, through a material. See Display::Copy for the materials.
class ImageFilter {
public:
    ImageFilter();

    // `size` is that of the source, in pixels. Without a material the image is copied.
    void Draw(const gl::Image& source, Vec2 size, const Material* material, int32_t pass);

private:
    gl::Program m_copy;
    gl::Program m_levels;
    gl::Program m_blur;
    gl::Program m_veil;
};
} // namespace engine
