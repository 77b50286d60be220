#pragma once
#include "engine/display/Gl.h"
#include "engine/text/Fonts.h"

#include <unordered_map>

namespace engine {
// One texture with the glyphs that have been drawn, packed in rows.
class GlyphAtlas {
public:
    static constexpr int32_t Side = 2048;
    static constexpr int32_t LargestSize = 384;
    static constexpr float WidestStroke = 63;

    struct Entry {
        // The glyph's box, in pixels from its origin.
        Rect box;

        // The same box in the texture, in fractions of its side.
        Rect uv;
    };

    GlyphAtlas();

    // Adds the glyph when it is new. `stroke` and `shift` count in quarters of a pixel.
    // Returns null when the atlas is full.
    const Entry* Find(Glyph glyph, int32_t size, int32_t stroke, int32_t shift);

    const gl::Image& Image() const { return m_image; }

private:
    gl::Image m_image;
    std::unordered_map<uint64_t, Entry> m_entries;

    // The next free place, and the height of the row that is being filled.
    int32_t m_x = 1;
    int32_t m_y = 1;
    int32_t m_rowHeight = 0;
};
} // namespace engine
