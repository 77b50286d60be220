#pragma once
#include "engine/math/Math.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
// Labels ask for one of the first three. Symbols and the faces below it stand in for characters that it lacks, in this
// order. For Display, the last four take the place of EastAsian to Chinese.
//
// EastAsian has the letters of Korean and Chinese too, except on systems where each language has a font of its own.
enum class Face : uint8_t {
    Body,
    Bold,
    Display,
    Icons,
    Symbols,
    EastAsian,
    Thai,
    Korean,
    Chinese,
    EastAsianDisplay,
    ThaiDisplay,
    KoreanDisplay,
    ChineseDisplay,
    Count
};

// One shape of one face.
struct Glyph {
    Face face = Face::Body;
    uint32_t index = 0;
};

// A glyph of a shaped text. Lengths are in ems.
struct ShapedGlyph {
    Glyph glyph;

    // Where it is drawn, from the pen on the baseline, with y up.
    Vec2 offset;

    // How far it moves the pen to the right.
    float advance = 0;

    // Where its character begins in the text, in bytes. A base and its accents count as one character, and so do the
    // letters of a ligature and a word that is written from right to left.
    uint32_t character = 0;
};

// How much of each pixel a glyph covers, row by row from the top.
struct GlyphBitmap {
    std::vector<uint8_t> coverage;
    int32_t width = 0;
    int32_t height = 0;

    // The top left corner, in pixels from the glyph's origin with y up.
    int32_t left = 0;
    int32_t top = 0;
};

// The installed fonts. Each is opened when it is first needed and stays open. For one that is missing, fontconfig
// chooses another.
struct Fonts {
    // The height of capital letters, in ems.
    static constexpr float CapitalHeight = 0.727f;

    // Chinese characters that Japanese, Korean and the two Chinese scripts share look different in each. Those that are
    // shaped from now on have the forms of this language, such as "ja" or "zh-tw".
    static void SetLanguage(const std::string& language);

    // Appends the glyphs of a line of UTF-8, with kerning. Nothing of it depends on a window or a size in pixels.
    static void Shape(std::string_view text, Face face, std::vector<ShapedGlyph>& glyphs);

    // The names are those that the icon font gives its glyphs. Returns nothing for an unknown one. The offset puts the
    // icon into the square from (0, 0) to (1, 1).
    static std::optional<ShapedGlyph> Icon(std::string_view name);

    // Draws a glyph that is `size` pixels to the em, thickened by `stroke` pixels and moved right by `shift`.
    // The bitmap holds until the next call.
    static const GlyphBitmap& Rasterise(Glyph glyph, int32_t size, float stroke, float shift);
};
} // namespace engine
