#include "engine/display/Typesetter.h"

#include "engine/math/Palette.h"
#include "engine/ui/UiInternal.h"

namespace engine {
std::span<const PlacedGlyph> Typesetter::Set(const Text& label, Vec2 half, float scale, Color tint)
{
    using internal::Ui;
    const TextLayout& text = Ui::LayoutOf(label);
    const auto [lines, fittingScale] = Ui::FitLines(label, label.object->Get<RectTransform>()->LaidOutSize());
    scale *= fittingScale;
    const float height = HeightOf(lines) * scale;
    const bool beginsAtTop = lines.size() > 1 && height > 2 * half.y;
    const float alignment = label.align == Text::Align::Left ? 0 : label.align == Text::Align::Center ? 0.5f : 1;

    m_placed.clear();
    float top = beginsAtTop ? half.y : height / 2;
    for (const TextLayout::Line& line : lines) {
        Vec2 pen{-half.x + (2 * half.x - line.width * scale) * alignment,
                 top - (line.height + line.largestSize * Fonts::CapitalHeight) * scale / 2};
        for (const TextLayout::Letter& letter : text.LettersOf(line)) {
            m_placed.push_back({letter.glyph, pen + letter.offset * scale, letter.size * scale,
                                letter.color ? palette::Faded(*letter.color, tint.a) : tint});
            pen.x += letter.advance * scale;
        }
        top -= line.height * scale;
    }
    return m_placed;
}

std::span<const PlacedGlyph> Typesetter::SetLine(std::string_view text, float size, float room, Color color)
{
    m_shaped.clear();
    m_placed.clear();
    Fonts::Shape(text, Face::Body, m_shaped);
    float ems = 0;
    for (const ShapedGlyph& each : m_shaped)
        ems += each.advance;
    if (ems <= 0 || room <= 0)
        return {};
    size = std::min(size, room / ems);
    Vec2 pen = Vec2{ems, Fonts::CapitalHeight} * (-size / 2);
    for (const ShapedGlyph& each : m_shaped) {
        m_placed.push_back({each.glyph, pen + each.offset * size, size, color});
        pen.x += each.advance * size;
    }
    return m_placed;
}
} // namespace engine
