#include "engine/display/GlyphAtlas.h"

namespace engine {
GlyphAtlas::GlyphAtlas()
{
    const std::vector<uint8_t> empty(Side * Side);
    m_image.Bind();
    glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, Side, Side, 0, GL_RED, GL_UNSIGNED_BYTE, empty.data());
}

const GlyphAtlas::Entry* GlyphAtlas::Find(Glyph glyph, int32_t size, int32_t stroke, int32_t shift)
{
    const uint64_t key = uint64_t(glyph.index) << 32 | uint64_t(glyph.face) << 24 | size << 12 | stroke << 2 | shift;
    if (const auto found = m_entries.find(key); found != m_entries.end())
        return &found->second;

    // An empty pixel lies around each glyph, so that filtering takes nothing from its neighbours.
    const GlyphBitmap& bitmap = Fonts::Rasterise(glyph, size, stroke / 4.0f, shift / 4.0f);
    if (m_x + bitmap.width + 1 > Side) {
        m_x = 1;
        m_y += std::exchange(m_rowHeight, 0) + 1;
    }
    if (m_y + bitmap.height + 1 > Side)
        return nullptr;
    m_image.Bind();
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, m_x, m_y, bitmap.width, bitmap.height, GL_RED, GL_UNSIGNED_BYTE,
                    bitmap.coverage.data());

    // The bitmap's first row is its top, so it stands upside down in the texture.
    const float width = bitmap.width;
    const float height = bitmap.height;
    const Entry entry{{float(bitmap.left), bitmap.top - height, width, height},
                      {float(m_x) / Side, (m_y + height) / Side, width / Side, -height / Side}};
    m_x += bitmap.width + 1;
    m_rowHeight = std::max(m_rowHeight, bitmap.height);
    return &(m_entries[key] = entry);
}
} // namespace engine
