#pragma once
#include "engine/display/Painter.h"

namespace engine {
// Turns labels and names into placed glyphs. Each answer holds until the next call.
class Typesetter {
public:
    // Sets a label into a box of that half size in pixels, with `scale` pixels to a unit. A text that is too long for
    // the box is made smaller.
    std::span<const PlacedGlyph> Set(const Text& label, Vec2 half, float scale, Color tint);

    // Sets one centred line, no larger than `size` pixels and no wider than `room`.
    std::span<const PlacedGlyph> SetLine(std::string_view text, float size, float room, Color color);

private:
    std::vector<ShapedGlyph> m_shaped;
    std::vector<PlacedGlyph> m_placed;
};
} // namespace engine
