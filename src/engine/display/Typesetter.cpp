#include "engine/display/Typesetter.h"

#include "engine/math/Palette.h"
#include "engine/ui/UiInternal.h"

namespace engine {
const Typesetter::ShapedLabel& Typesetter::Shaped(const Text& label, float width)
{
    using internal::Ui;
    const Style style{label.size, width, Ui::CaretOf(label), label.wrap, label.display, Ui::IsPlain(label)};
    ShapedLabel& shaped = m_labels[label];
    if (shaped.style == style && shaped.text == label.text && shaped.caption == label.caption)
        return shaped;

    shaped.text = label.text;
    shaped.caption = label.caption;
    shaped.style = style;
    shaped.letters.clear();
    shaped.lines.clear();
    shaped.height = 0;
    for (const internal::TextLine& broken : internal::LayOutText(label, width)) {
        Line line{.height = broken.height};
        for (const internal::TextRun& run : broken.runs) {
            const Face face = label.display && !broken.isCaption ? Face::Display : run.bold ? Face::Bold : Face::Body;
            const std::optional<Color> color = broken.isCaption ? palette::Muted : run.color;
            m_shaped.clear();
            const float ems = Fonts::Shape(run.text, face, m_shaped);
            for (const ShapedGlyph& each : m_shaped)
                shaped.letters.push_back({each.glyph, each.place * run.size + Vec2{line.width, 0}, run.size, color});
            line.letterCount += m_shaped.size();
            line.width += ems * run.size;
            line.largestSize = std::max(line.largestSize, run.size);
        }
        shaped.lines.push_back(line);
        shaped.height += line.height;
    }
    return shaped;
}

std::span<const PlacedGlyph> Typesetter::Set(const Text& label, Vec2 half, float scale, Color tint)
{
    const float room = label.object->Get<RectTransform>()->LaidOutSize().x;
    const ShapedLabel& shaped = Shaped(label, room);
    const bool beginsAtTop = !label.caption.empty() || (shaped.lines.size() > 1 && shaped.height * scale > 2 * half.y);
    const float alignment = label.align == Text::Align::Left ? 0 : label.align == Text::Align::Center ? 0.5f : 1;

    m_placed.clear();
    float top = beginsAtTop ? half.y : shaped.height * scale / 2;
    for (const Line& line : shaped.lines) {
        const float lineScale = line.width > room ? scale * room / line.width : scale;
        const Vec2 start{-half.x + (2 * half.x - line.width * lineScale) * alignment,
                         top - (line.height * scale + line.largestSize * lineScale * Fonts::CapitalHeight) / 2};
        for (const Letter& letter : std::span(shaped.letters).subspan(m_placed.size(), line.letterCount)) {
            const Color color = letter.color ? palette::Faded(*letter.color, tint.a) : tint;
            m_placed.push_back({letter.glyph, start + letter.place * lineScale, letter.size * lineScale, color});
        }
        top -= line.height * scale;
    }
    return m_placed;
}

std::span<const PlacedGlyph> Typesetter::SetLine(std::string_view text, float size, float room, Color color)
{
    m_shaped.clear();
    m_placed.clear();
    const float ems = Fonts::Shape(text, Face::Body, m_shaped);
    if (ems <= 0 || room <= 0)
        return {};
    size = std::min(size, room / ems);
    for (const ShapedGlyph& each : m_shaped)
        m_placed.push_back({each.glyph, (each.place - Vec2{ems, Fonts::CapitalHeight} / 2) * size, size, color});
    return m_placed;
}
} // namespace engine
