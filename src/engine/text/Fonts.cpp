#include "engine/text/Fonts.h"

#include "engine/base/Log.h"

#include <algorithm>
#include <unordered_map>

#include <fontconfig/fontconfig.h>
#include <freetype/freetype.h>
#include <freetype/ftoutln.h>
#include <freetype/ftstroke.h>
#include <hb.h>
#include <unicode/utf8.h>

namespace engine {
namespace {
struct FontFile {
    // Where Debian has it, below the system's folder of fonts.
    std::string_view path;

    // How fontconfig finds it, or what is most like it, on other systems.
    const char* pattern;

    // A glyph without which a font is of no use here. HarfBuzz takes its name or, as in "uni0E01", its character.
    const char* sample = "uni0041";

    // Enlarges letters that are small for the font's size.
    float scale = 1;

    // Makes upright bold letters lean, and about as heavy as those of Face::Display.
    bool isMadeDisplay = false;
};

constexpr std::string_view EastAsianPath = "opentype/noto/NotoSansCJK-Bold.ttc";
constexpr FontFile EastAsian{EastAsianPath, "Noto Sans CJK JP:lang=ja:bold", "uni3042"};
constexpr FontFile Thai{"opentype/tlwg/Loma-Bold.otf", "Loma:lang=th:bold", "uni0E01", 1.15f};
constexpr FontFile Korean{EastAsianPath, "Noto Sans CJK KR:lang=ko:bold", "uniAC00"};
constexpr FontFile Chinese{EastAsianPath, "Noto Sans CJK TC:lang=zh-tw:bold", "uni5011"};

constexpr FontFile MadeDisplay(FontFile file)
{
    file.isMadeDisplay = true;
    return file;
}

// By Face.
constexpr FontFile FontFiles[size_t(Face::Count)] = {
    {"opentype/inter/Inter-SemiBold.otf", "Inter,Inter Variable:semibold"},
    {"opentype/inter/Inter-ExtraBold.otf", "Inter,Inter Variable:extrabold"},
    {"opentype/inter/Inter-BlackItalic.otf", "Inter,Inter Variable:black:italic"},
    {"truetype/materialdesignicons-webfont/materialdesignicons-webfont.ttf", "Material Design Icons", "gift"},
    {"truetype/dejavu/DejaVuSans-Bold.ttf", "DejaVu Sans:bold"},
    EastAsian,
    Thai,
    Korean,
    Chinese,
    MadeDisplay(EastAsian),
    MadeDisplay(Thai),
    MadeDisplay(Korean),
    MadeDisplay(Chinese),
};

hb_language_t s_language = HB_LANGUAGE_INVALID;

// One font file. When it is missing, its letters have no width.
struct OpenFont {
    std::string path;

    // Which of the file's fonts it is, as FreeType counts them.
    int number = 0;

    hb_font_t* shaper = hb_font_get_empty();
    float unitsPerEm = 1;

    // Opened when the first glyph is drawn, as a program without a window only measures.
    FT_Face outlines = nullptr;
};

FT_Library FontLibrary()
{
    static FT_Library library = nullptr;
    if (!library)
        FT_Init_FreeType(&library);
    return library;
}

std::string TextOf(const FcPattern* font, const char* member)
{
    FcChar8* text = nullptr;
    return FcPatternGetString(font, member, 0, &text) == FcResultMatch ? reinterpret_cast<const char*>(text) : "";
}

// Leaves the path empty where no font is installed at all.
OpenFont FindFont(const char* pattern)
{
    OpenFont font;
    FcPattern* wanted = FcNameParse(reinterpret_cast<const FcChar8*>(pattern));
    FcPatternAddBool(wanted, FC_VARIABLE, false);
    FcPatternAddString(wanted, "fontwrapper", reinterpret_cast<const FcChar8*>("SFNT")); // no compressed web font
    const std::string name = TextOf(wanted, FC_FAMILY);
    FcConfigSubstitute(nullptr, wanted, FcMatchPattern);
    FcDefaultSubstitute(wanted);
    FcResult result;
    if (FcPattern* found = FcFontMatch(nullptr, wanted, &result)) {
        font.path = TextOf(found, FC_FILE);
        FcPatternGetInteger(found, FC_INDEX, 0, &font.number);
        // "Inter Variable" is no other font than "Inter".
        if (const std::string other = TextOf(found, FC_FAMILY); !other.starts_with(name))
            Log::Warning("The font {} is missing. {} takes its place.", name, other);
        FcPatternDestroy(found);
    }
    FcPatternDestroy(wanted);
    return font;
}

OpenFont OpenFontFile(const FontFile& file)
{
    // Debian's place comes first, as fontconfig can take seconds to look through all fonts for the first time.
    OpenFont font{fmt::format("/usr/share/fonts/{}", file.path)};
    hb_blob_t* bytes = hb_blob_create_from_file_or_fail(font.path.c_str());
    if (!bytes) {
        font = FindFont(file.pattern);
        bytes = hb_blob_create_from_file_or_fail(font.path.c_str());
    }
    if (bytes) {
        // The upper half of the number tells a variable font's weight.
        hb_face_t* face = hb_face_create(bytes, unsigned(font.number) & 0xffff);
        font.shaper = hb_font_create(face);
        if (const unsigned instance = unsigned(font.number) >> 16)
            hb_font_set_var_named_instance(font.shaper, instance - 1);
        font.unitsPerEm = float(hb_face_get_upem(face));
        hb_face_destroy(face);
        hb_blob_destroy(bytes);
    }
    hb_codepoint_t index = 0;
    if (!hb_font_glyph_from_string(font.shaper, file.sample, -1, &index))
        Log::Error("The font {} is missing or broken", file.path);
    return font;
}

OpenFont& FontOf(Face face)
{
    static std::optional<OpenFont> fonts[size_t(Face::Count)];
    std::optional<OpenFont>& font = fonts[size_t(face)];
    if (!font)
        font = OpenFontFile(FontFiles[size_t(face)]);
    return *font;
}

// Returns 0 when the face lacks the character.
uint32_t GlyphIndexOf(Face face, char32_t character)
{
    hb_codepoint_t index = 0;
    hb_font_get_nominal_glyph(FontOf(face).shaper, character, &index);
    return index;
}

// Returns 0 for an unknown name.
uint32_t GlyphIndexOfIcon(std::string_view name)
{
    hb_codepoint_t index = 0;
    if (hb_font_get_glyph_from_name(FontOf(Face::Icons).shaper, name.data(), int(name.size()), &index))
        return index;

    // Newer versions of the font lack two icons that the screens show.
    if (name == "coin")
        return GlyphIndexOfIcon("currency-usd");
    if (name == "settings")
        return GlyphIndexOfIcon("cog");
    return 0;
}

Face FaceFor(char32_t character, Face wanted)
{
    static constexpr Face Upright[] = {Face::Symbols, Face::EastAsian, Face::Thai, Face::Korean, Face::Chinese};
    static constexpr Face Display[] = {Face::Symbols, Face::EastAsianDisplay, Face::ThaiDisplay, Face::KoreanDisplay,
                                       Face::ChineseDisplay};
    if (GlyphIndexOf(wanted, character))
        return wanted;
    for (const Face face : wanted == Face::Display ? Display : Upright)
        if (GlyphIndexOf(face, character))
            return face;
    return wanted;
}

// No language needs marks farther than this from their usual place. A name that piles up more of them would cover the
// lines above it, so the rest lie on top of each other.
constexpr float HighestStack = 0.4f; // ems

// Shapes the part of a word that has one face.
void ShapePart(std::string_view word, size_t begin, size_t end, Face face, std::vector<ShapedGlyph>& glyphs)
{
    if (begin == end)
        return;
    const OpenFont& font = FontOf(face);
    static hb_buffer_t* const buffer = hb_buffer_create();
    hb_buffer_clear_contents(buffer);
    hb_buffer_add_utf8(buffer, word.data(), int(word.size()), unsigned(begin), int(end - begin));
    hb_buffer_guess_segment_properties(buffer);
    hb_buffer_set_language(buffer, s_language);
    hb_shape(font.shaper, buffer, nullptr, 0);

    // Glyphs come in the order in which they are drawn. From right to left, that is not the order of the text.
    const bool isReversed = HB_DIRECTION_IS_BACKWARD(hb_buffer_get_direction(buffer));
    unsigned count = 0;
    const hb_glyph_info_t* shapes = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
    const float unitsPerEm = font.unitsPerEm / FontFiles[size_t(face)].scale;
    for (unsigned i = 0; i < count; ++i) {
        const Vec2 offset{places[i].x_offset / unitsPerEm,
                          std::clamp(places[i].y_offset / unitsPerEm, -HighestStack, HighestStack)};
        glyphs.push_back({{face, shapes[i].codepoint},
                          offset,
                          places[i].x_advance / unitsPerEm,
                          isReversed ? uint32_t(begin) : shapes[i].cluster});
    }
}

void ShapeWord(std::string_view word, Face face, std::vector<ShapedGlyph>& glyphs)
{
    size_t begin = 0;
    Face current = face;
    for (int32_t at = 0, length = int32_t(word.size()); at < length;) {
        const int32_t before = at;
        UChar32 character;
        U8_NEXT_OR_FFFD(word.data(), at, length, character);
        const Face needed = FaceFor(character, face);
        if (needed == current)
            continue;
        ShapePart(word, begin, before, current, glyphs);
        begin = before;
        current = needed;
    }
    ShapePart(word, begin, word.size(), current, glyphs);
}

struct WordHash {
    using is_transparent = void;

    size_t operator()(std::string_view word) const { return std::hash<std::string_view>()(word); }
};

using ShapedWords = std::unordered_map<std::string, std::vector<ShapedGlyph>, WordHash, std::equal_to<>>;

// The words of each face that have been shaped.
ShapedWords s_words[size_t(Face::Count)];

// Shaping a word takes microseconds, and most texts are made of words that have been seen before.
// The glyphs hold until the next call.
const std::vector<ShapedGlyph>& ShapedWord(std::string_view word, Face face)
{
    // A long "word" is a sentence in a script without spaces, and seldom comes again.
    constexpr size_t LongestKept = 48;
    constexpr size_t MostWords = 4096;
    if (word.size() > LongestKept) {
        static std::vector<ShapedGlyph> sentence;
        sentence.clear();
        ShapeWord(word, face, sentence);
        return sentence;
    }
    ShapedWords& known = s_words[size_t(face)];
    if (const auto found = known.find(word); found != known.end())
        return found->second;
    if (known.size() >= MostWords)
        known.clear();
    std::vector<ShapedGlyph>& glyphs = known[std::string(word)];
    ShapeWord(word, face, glyphs);
    return glyphs;
}

void MakeDisplay(FT_Outline& outline, float size)
{
    constexpr float Weight = 0.025f; // ems
    FT_Outline_Embolden(&outline, FT_Pos(size * Weight * 64));
    constexpr FT_Fixed One = 0x10000;
    const FT_Matrix matrix{.xx = One, .xy = FT_Fixed(0.165f * One), .yx = 0, .yy = One};
    FT_Outline_Transform(&outline, &matrix);
}

void Thicken(FT_Glyph& glyph, float stroke)
{
    static FT_Stroker stroker = nullptr;
    if (!stroker)
        FT_Stroker_New(FontLibrary(), &stroker);
    FT_Stroker_Set(stroker, FT_Fixed(stroke * 64), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
    FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
}

void CopyBitmap(const FT_BitmapGlyphRec& drawn, GlyphBitmap& bitmap)
{
    bitmap.width = int32_t(drawn.bitmap.width);
    bitmap.height = int32_t(drawn.bitmap.rows);
    bitmap.left = drawn.left;
    bitmap.top = drawn.top;
    for (int32_t y = 0; y < bitmap.height; ++y) {
        const uint8_t* row = drawn.bitmap.buffer + y * drawn.bitmap.pitch;
        bitmap.coverage.insert(bitmap.coverage.end(), row, row + bitmap.width);
    }
}
} // namespace

void Fonts::SetLanguage(const std::string& language)
{
    const hb_language_t chosen = hb_language_from_string(language.data(), int(language.size()));
    if (std::exchange(s_language, chosen) != chosen)
        std::ranges::fill(s_words, ShapedWords());
}

void Fonts::Shape(std::string_view text, Face face, std::vector<ShapedGlyph>& glyphs)
{
    for (size_t begin = 0; begin < text.size();) {
        const size_t space = std::min(text.find(' ', begin), text.size());
        const size_t end = std::min(text.find_first_not_of(' ', space), text.size());
        for (ShapedGlyph glyph : ShapedWord(text.substr(begin, end - begin), face)) {
            glyph.character += uint32_t(begin);
            glyphs.push_back(glyph);
        }
        begin = end;
    }
}

std::optional<ShapedGlyph> Fonts::Icon(std::string_view name)
{
    // The icons hang below the baseline by an eighth of their square.
    constexpr float Descent = 0.125f;
    const uint32_t index = GlyphIndexOfIcon(name);
    if (!index)
        return {};
    return ShapedGlyph{{Face::Icons, index}, {0, Descent}};
}

const GlyphBitmap& Fonts::Rasterise(Glyph glyph, int32_t size, float stroke, float shift)
{
    static GlyphBitmap bitmap;
    bitmap.coverage.clear();
    bitmap.width = 0;
    bitmap.height = 0;

    OpenFont& font = FontOf(glyph.face);
    if (!font.outlines)
        FT_New_Face(FontLibrary(), font.path.c_str(), font.number, &font.outlines);
    const FT_Face face = font.outlines;
    const FT_Int32 hinting = glyph.face == Face::Icons ? FT_LOAD_NO_HINTING : FT_LOAD_TARGET_LIGHT;
    const FontFile& file = FontFiles[size_t(glyph.face)];
    const auto scaledSize = FT_F26Dot6(float(size) * file.scale * 64);
    if (!face || FT_Set_Char_Size(face, 0, scaledSize, 0, 0) ||
        FT_Load_Glyph(face, glyph.index, FT_LOAD_NO_BITMAP | hinting))
        return bitmap;
    if (file.isMadeDisplay)
        MakeDisplay(face->glyph->outline, float(size));
    FT_Outline_Translate(&face->glyph->outline, FT_Pos(shift * 64), 0);
    FT_Glyph shape = nullptr;
    if (FT_Get_Glyph(face->glyph, &shape))
        return bitmap;
    if (stroke > 0)
        Thicken(shape, stroke);
    if (FT_Glyph_To_Bitmap(&shape, FT_RENDER_MODE_NORMAL, nullptr, true) == 0)
        CopyBitmap(*reinterpret_cast<FT_BitmapGlyph>(shape), bitmap);
    FT_Done_Glyph(shape);
    return bitmap;
}
} // namespace engine
