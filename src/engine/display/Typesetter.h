#pragma once
#include "engine/display/DrawCache.h"
#include "engine/display/Painter.h"

#include <string>

namespace engine {
// Turns labels and names into placed glyphs. Each answer holds until the next call.
class Typesetter {
public:
    // Sets a label into a box of that half size in pixels, with `scale` pixels to a unit. Lines break as the label
    // measures them; one that is still too wide is made smaller. A label is shaped again only after it has changed.
    std::span<const PlacedGlyph> Set(const Text& label, Vec2 half, float scale, Color tint);

    // Sets one centred line, no larger than `size` pixels and no wider than `room`.
    std::span<const PlacedGlyph> SetLine(std::string_view text, float size, float room, Color color);

    void BeginFrame() { m_labels.DropDestroyed(); }

private:
    // A glyph of a label. Lengths are in units, from the start of its line's baseline.
    struct Letter {
        Glyph glyph;
        Vec2 place;
        float size = 0;
        std::optional<Color> color;
    };

    struct Line {
        size_t letterCount = 0;
        float width = 0;
        float height = 0;
        float largestSize = 0;
    };

    // Everything beside its words that decides how a label is shaped.
    struct Style {
        float size = -1;
        float width = 0;
        size_t caret = 0;
        bool wrap = false;
        bool display = false;
        bool isPlain = false;

        bool operator==(const Style&) const = default;
    };

    struct ShapedLabel {
        std::string text;
        std::string caption;
        Style style;
        std::vector<Letter> letters;
        std::vector<Line> lines;
        float height = 0;
    };

    const ShapedLabel& Shaped(const Text& label, float width);

    DrawCache<ShapedLabel> m_labels;
    std::vector<ShapedGlyph> m_shaped;
    std::vector<PlacedGlyph> m_placed;
};
} // namespace engine
