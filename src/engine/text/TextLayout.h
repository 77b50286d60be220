#pragma once
#include "engine/text/Fonts.h"
#include "engine/text/RichText.h"

#include <span>

namespace engine {
// A text that is shaped and broken into lines, by which a label is measured and drawn. Lengths are in canvas units.
//
// Nothing is worked out twice: a text is shaped when it or its format changes, and broken when the width changes.
class TextLayout {
public:
    // At this width only the text's own line ends break it.
    static constexpr float Unlimited = 1e9f;

    struct Format {
        float size = 0;
        Face face = Face::Body;
        TagHandling tags = TagHandling::Obey;

        // Makes the lines about equally long instead of filling them from the first. Centred text looks best so.
        bool isBalanced = false;

        bool operator==(const Format&) const = default;
    };

    // What may begin with a glyph. A phrase begins after a space, or after a comma or the like in Chinese and Japanese.
    // In these languages and in Thai, it has several words.
    enum class Beginning : uint8_t { Nothing, Character, Word, Phrase };

    // One glyph of the text.
    struct Letter {
        Glyph glyph;

        // Where the glyph is drawn, from the pen on the baseline, with y up.
        Vec2 offset;

        // How far it moves the pen to the right.
        float advance = 0;

        float size = 0;

        // Empty: the label's own colour.
        std::optional<Color> color;

        // The place of its character in the text without tags, in bytes.
        uint32_t character = 0;

        Beginning beginning = Beginning::Nothing;
        bool isSpace = false;
        bool isLineEnd = false;
    };

    // The letters from `begin` up to `end`.
    struct Line {
        size_t begin = 0;
        size_t end = 0;
        float width = 0;
        float height = 0;
        float largestSize = 0;
    };

    void Set(std::string_view text, const Format& format);

    // The width of the longest line when only the text's own line ends break it.
    float PreferredWidth() const { return m_preferredWidth; }

    // Breaks the text between phrases, or between any words if that saves a line, or inside a word that is wider than a
    // line. The spaces at a break take no room.
    // An empty text has no lines. They hold until the next call.
    std::span<const Line> LinesAt(float width);

    struct FittedLines {
        std::span<const Line> lines;

        // By what the lines and their letters are to be multiplied.
        float scale = 1;
    };

    // Like LinesAt, but makes the text smaller, down to half its size, where it would be higher than the room or split
    // a word.
    FittedLines FitInto(Vec2 room);

    // For a text of one line that must not be broken: as much as fits around a character, which is named by its place
    // in bytes.
    std::span<const Line> LineAround(size_t character, float width);

    std::span<const Letter> LettersOf(const Line& line) const;

private:
    float ScaleFor(Vec2 room);
    void ShapeRun(const StyledText& styled, const StyledText::Run& run, size_t end);
    void MarkWords(std::string_view text);
    void Break(float width);
    void BreakParagraphs(float width);
    void BreakParagraph(size_t begin, size_t end, float width);
    size_t NextLine(size_t begin, size_t end, float width) const;
    Line LineOf(size_t begin, size_t end) const;

    std::string m_text;
    Format m_format;
    std::vector<Letter> m_letters;
    float m_preferredWidth = 0;

    std::vector<Line> m_lines;

    // The width for which `m_lines` hold. Empty: they are a part of the text.
    std::optional<float> m_brokenAt;

    // New lines begin with this or more, unless a word is too long for them.
    Beginning m_leastBeginning = Beginning::Word;

    // Whether a word is too long for the lines.
    bool m_splitsWord = false;

    // The room for which `m_fittingScale` holds.
    std::optional<Vec2> m_fittedInto;
    float m_fittingScale = 1;
};

float HeightOf(std::span<const TextLayout::Line> lines);
} // namespace engine
