#include "engine/text/TextLayout.h"

#include "engine/text/LineBreaks.h"

#include <algorithm>

#include <unicode/uchar.h>
#include <unicode/utf8.h>

namespace engine {
namespace {
// A line's height, in sizes of its largest letter.
constexpr float LineHeight = 1.25f;

// What sums of floats may be too long by.
constexpr float Rounding = 0.01f;

bool IsSpace(std::string_view text, uint32_t place)
{
    UChar32 character;
    U8_NEXT_OR_FFFD(text.data(), place, text.size(), character);
    return u_isWhitespace(character);
}

// The punctuation marks of Chinese and Japanese have their space inside.
bool EndsPhrase(std::string_view text)
{
    constexpr std::string_view Ends[] = {" ", "。", "、", "，", "！", "？"};
    return std::ranges::any_of(Ends, [&](std::string_view end) { return text.ends_with(end); });
}
} // namespace

void TextLayout::Set(std::string_view text, const Format& format)
{
    if (m_format == format && m_text == text)
        return;
    m_text = text;
    m_format = format;
    m_fittedInto.reset();
    m_letters.clear();

    // It is kept, so that a label that changes in every frame costs no allocation.
    static StyledText styled;
    ReadRichText(text, format.size, format.tags, styled);
    for (size_t i = 0; i < styled.runs.size(); ++i)
        ShapeRun(styled, styled.runs[i],
                 i + 1 < styled.runs.size() ? styled.runs[i + 1].begin : styled.characters.size());
    MarkWords(styled.characters);

    Break(Unlimited);
    m_preferredWidth = 0;
    for (const Line& line : m_lines)
        m_preferredWidth = std::max(m_preferredWidth, line.width);
}

void TextLayout::ShapeRun(const StyledText& styled, const StyledText::Run& run, size_t end)
{
    static std::vector<ShapedGlyph> glyphs;
    const auto& [size, color, isBold] = run.style;
    const Face face = isBold && m_format.face == Face::Body ? Face::Bold : m_format.face;
    const std::string_view text(styled.characters.data(), end);
    for (size_t begin = run.begin; begin < end;) {
        const size_t lineEnd = std::min(text.find('\n', begin), end);
        glyphs.clear();
        Fonts::Shape(text.substr(begin, lineEnd - begin), face, glyphs);
        for (const ShapedGlyph& each : glyphs) {
            const uint32_t character = uint32_t(begin) + each.character;
            const bool isFirst = &each == &glyphs[0] || m_letters.back().character != character;
            m_letters.push_back({.glyph = each.glyph,
                                 .offset = each.offset * size,
                                 .advance = each.advance * size,
                                 .size = size,
                                 .color = color,
                                 .character = character,
                                 .beginning = isFirst ? Beginning::Character : Beginning::Nothing,
                                 .isSpace = IsSpace(text, character)});
        }
        if (lineEnd < end)
            m_letters.push_back({.size = size, .character = uint32_t(lineEnd), .isLineEnd = true});
        begin = lineEnd + 1;
    }
}

// A place inside a character, such as a ligature, has no letter and is passed over.
void TextLayout::MarkWords(std::string_view text)
{
    auto letter = m_letters.begin();
    for (const size_t place : FindLineBreaks(text)) {
        letter = std::find_if(letter, m_letters.end(), [&](const Letter& each) { return each.character >= place; });
        if (letter != m_letters.end() && letter->character == place)
            letter->beginning = EndsPhrase(text.substr(0, place)) ? Beginning::Phrase : Beginning::Word;
    }
}

std::span<const TextLayout::Line> TextLayout::LinesAt(float width)
{
    if (width + Rounding >= m_preferredWidth)
        width = Unlimited;
    if (m_brokenAt != width)
        Break(width);
    return m_lines;
}

TextLayout::FittedLines TextLayout::FitInto(Vec2 room)
{
    if (m_fittedInto != room) {
        m_fittingScale = ScaleFor(room);
        m_fittedInto = room;
    }
    return {LinesAt(room.x / m_fittingScale), m_fittingScale};
}

float TextLayout::ScaleFor(Vec2 room)
{
    constexpr float Smallest = 0.5f;

    // The gap between two lines needs no room below the last one.
    const float gap = (LineHeight - 1) * m_format.size;
    bool maySplitWords = false;
    const auto fits = [&](float scale) {
        const std::span lines = LinesAt(room.x / scale);
        const bool isTooHigh = lines.size() > 1 && (HeightOf(lines) - gap) * scale > room.y;
        return !isTooHigh && (maySplitWords || !m_splitsWord);
    };
    if (fits(1))
        return 1;

    // A word that is too long even for the smallest letters is split.
    LinesAt(room.x / Smallest);
    maySplitWords = m_splitsWord;
    if (fits(1))
        return 1;

    float scale = Smallest;
    for (float tooLarge = 1; tooLarge - scale > 0.01f;) {
        const float middle = (tooLarge + scale) / 2;
        (fits(middle) ? scale : tooLarge) = middle;
    }
    return scale;
}

void TextLayout::Break(float width)
{
    m_leastBeginning = Beginning::Word;
    BreakParagraphs(width);
    m_brokenAt = width;
    if (width == Unlimited || m_splitsWord)
        return;

    // Lines end with a phrase if that makes no more of them. So "e-mail" stays whole, too.
    const size_t count = m_lines.size();
    m_leastBeginning = Beginning::Phrase;
    BreakParagraphs(width);
    if (m_lines.size() > count || m_splitsWord) {
        m_leastBeginning = Beginning::Word;
        BreakParagraphs(width);
    }
    if (!m_format.isBalanced)
        return;

    // The narrowest lines that are no more than these.
    float tooNarrow = 0;
    while (width - tooNarrow > 1) {
        const float middle = (tooNarrow + width) / 2;
        BreakParagraphs(middle);
        (m_lines.size() > count || m_splitsWord ? tooNarrow : width) = middle;
    }
    BreakParagraphs(width);
}

void TextLayout::BreakParagraphs(float width)
{
    m_lines.clear();
    m_splitsWord = false;
    for (size_t begin = 0; !m_letters.empty() && begin <= m_letters.size();) {
        const auto end = std::find_if(m_letters.begin() + begin, m_letters.end(), std::mem_fn(&Letter::isLineEnd));
        BreakParagraph(begin, size_t(end - m_letters.begin()), width);
        begin = size_t(end - m_letters.begin()) + 1;
    }
}

void TextLayout::BreakParagraph(size_t begin, size_t end, float width)
{
    do {
        const size_t next = NextLine(begin, end, width);
        m_splitsWord |= next < end && m_letters[next].beginning < m_leastBeginning;
        size_t lineEnd = next;
        while (next < end && lineEnd > begin && m_letters[lineEnd - 1].isSpace)
            --lineEnd;
        m_lines.push_back(LineOf(begin, lineEnd));
        begin = next;
    } while (begin < end);
}

size_t TextLayout::NextLine(size_t begin, size_t end, float width) const
{
    size_t word = begin;
    size_t character = begin;
    float length = 0;
    for (size_t i = begin; i < end; ++i) {
        const Letter& letter = m_letters[i];
        if (letter.beginning >= m_leastBeginning)
            word = i;
        if (letter.beginning != Beginning::Nothing)
            character = i;
        length += letter.advance;
        if (length > width + Rounding && !letter.isSpace && character > begin)
            return word > begin ? word : character;
    }
    return end;
}

TextLayout::Line TextLayout::LineOf(size_t begin, size_t end) const
{
    // An empty line is as high as the letters around it.
    Line line{begin, end, 0, 0, m_letters[std::min(begin, m_letters.size() - 1)].size};
    for (const Letter& letter : LettersOf(line)) {
        line.width += letter.advance;
        line.largestSize = std::max(line.largestSize, letter.size);
    }
    line.height = line.largestSize * LineHeight;
    return line;
}

std::span<const TextLayout::Line> TextLayout::LineAround(size_t character, float width)
{
    if (LinesAt(Unlimited).size() != 1 || m_preferredWidth <= width)
        return m_lines;
    const auto after = std::find_if(m_letters.begin(), m_letters.end(),
                                    [&](const Letter& each) { return each.character > character; });
    size_t end = size_t(after - m_letters.begin());
    size_t begin = end;
    float length = 0;
    while (begin > 0 && length + m_letters[begin - 1].advance <= width)
        length += m_letters[--begin].advance;
    while (begin < end && m_letters[begin].beginning == Beginning::Nothing)
        length -= m_letters[begin++].advance;
    while (end < m_letters.size() && length + m_letters[end].advance <= width)
        length += m_letters[end++].advance;
    m_lines.assign(1, LineOf(begin, end));
    m_brokenAt.reset();
    return m_lines;
}

std::span<const TextLayout::Letter> TextLayout::LettersOf(const Line& line) const
{
    return std::span(m_letters).subspan(line.begin, line.end - line.begin);
}

float HeightOf(std::span<const TextLayout::Line> lines)
{
    float height = 0;
    for (const TextLayout::Line& line : lines)
        height += line.height;
    return height;
}
} // namespace engine
