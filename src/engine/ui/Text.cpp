#include "engine/ui/Text.h"

#include "engine/assets/AssetReaders.h"
#include "engine/math/Palette.h"
#include "engine/scene/RunningList.h"
#include "engine/ui/DrawList.h"
#include "engine/ui/UiInternal.h"

#include <charconv>

#include <unicode/uchar.h>
#include <unicode/utf8.h>

namespace engine {
using internal::LayoutPass;
using internal::Ui;
REGISTER(Text);

void Text::OnAttached()
{
    Graphic::OnAttached();
    Ui::PartsBeside(*this).text = this;
}

namespace internal {
RUNNING_LIST(Text);
static constexpr float CellWidth = 0.6f, LineHeight = 1.25f, CaptionSize = 18, WidthRounding = 0.01f;

// How characters look from some place in the text on.
struct Style {
    float size;
    std::optional<Color> color;
    bool bold = false;
};

struct Letter {
    uint32_t from, to; // bytes
    uint32_t style;
    float width;
    bool isSpace, endsLine;
};

// A text without its tags.
struct Letters {
    std::vector<Letter> all;
    std::vector<Style> styles;
};

static int32_t CellsOf(UChar32 letter)
{
    if (letter < 0x300)
        return 1;
    const int32_t kind = u_charType(letter);
    if (kind == U_NON_SPACING_MARK || kind == U_ENCLOSING_MARK || kind == U_FORMAT_CHAR)
        return 0;
    const int32_t width = u_getIntPropertyValue(letter, UCHAR_EAST_ASIAN_WIDTH);
    return width == U_EA_WIDE || width == U_EA_FULLWIDTH ? 2 : 1;
}

static float Number(std::string_view text)
{
    float number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

// The styles that are open, innermost last.
struct Tags {
    struct Open {
        std::string_view name;
        Style before;
    };

    Style now;
    std::vector<Open> open;

    bool Begin(std::string_view name, std::string_view value)
    {
        Style next = now;
        if (name == "b" && value.empty())
            next.bold = true;
        else if (name == "color") {
            if (const auto color = palette::Parse(value))
                next.color = color;
        } else if (name == "size" && Number(value) >= 1 && Number(value) < 1000)
            next.size = Number(value);
        else
            return false;
        open.push_back({name, now});
        now = next;
        return true;
    }

    bool End(std::string_view name)
    {
        if (name != "b" && name != "color" && name != "size")
            return false;
        if (open.empty() || open.back().name != name)
            return true; // closes nothing, but is no text either
        now = open.back().before;
        open.pop_back();
        return true;
    }

    // The length of the tag at the start of `text`; 0 for anything else.
    size_t Read(std::string_view text)
    {
        constexpr size_t Longest = 40;
        const size_t end = text.substr(0, Longest).find('>');
        if (text.size() < 3 || text[0] != '<' || end == std::string_view::npos)
            return 0;
        const std::string_view tag = text.substr(1, end - 1);
        const size_t equals = std::min(tag.find('='), tag.size());
        const bool isTag = tag.starts_with('/')
                               ? End(tag.substr(1))
                               : Begin(tag.substr(0, equals), tag.substr(std::min(equals + 1, tag.size())));
        return isTag ? end + 1 : 0;
    }
};

static Letters Read(std::string_view text, float size, bool plain)
{
    Letters letters{{}, {{size, {}}}};
    Tags tags{{size, {}}, {}};
    for (int32_t at = 0, length = static_cast<int32_t>(text.size()); at < length;) {
        if (const size_t tag = !plain && text[at] == '<' ? tags.Read(text.substr(at)) : 0) {
            letters.styles.push_back(tags.now);
            at += static_cast<int32_t>(tag);
            continue;
        }
        const uint32_t from = at;
        UChar32 letter;
        U8_NEXT_OR_FFFD(text.data(), at, length, letter);
        if (letter == '\r')
            continue;
        const float width = letter == '\n' ? 0 : CellsOf(letter) * CellWidth * letters.styles.back().size;
        letters.all.push_back(
            {from, uint32_t(at), uint32_t(letters.styles.size() - 1), width, letter == ' ', letter == '\n'});
    }
    return letters;
}

struct Line {
    size_t from, to;
    float width, height;
};

static Line LineOf(const Letters& letters, size_t from, size_t to)
{
    Line line{from, to, 0, 0};
    for (size_t i = from; i < to; ++i) {
        line.width += letters.all[i].width;
        line.height = std::max(line.height, letters.styles[letters.all[i].style].size * LineHeight);
    }
    const size_t style = from < letters.all.size() ? letters.all[from].style : letters.styles.size() - 1;
    if (from == to)
        line.height = letters.styles[style].size * LineHeight;
    return line;
}

// Breaks at the last space that fits, else inside the word. The spaces at a break take no room.
static void BreakParagraph(const Letters& letters, size_t from, size_t end, float width, std::vector<Line>& lines)
{
    const std::vector<Letter>& all = letters.all;
    do {
        size_t to = from, space = from;
        float length = 0;
        for (; to < end; ++to) {
            if (all[to].isSpace)
                space = to;
            else if (to > from && length + all[to].width > width + WidthRounding)
                break;
            length += all[to].width;
        }
        size_t next = to;
        if (to < end && space > from)
            to = space, next = space + 1;
        if (next < end)
            while (to > from && all[to - 1].isSpace)
                --to;
        lines.push_back(LineOf(letters, from, to));
        from = next;
    } while (from < end);
}

static std::vector<Line> Break(const Letters& letters, float width)
{
    std::vector<Line> lines;
    const size_t count = letters.all.size();
    for (size_t from = 0; count > 0 && from <= count;) {
        size_t end = from;
        while (end < count && !letters.all[end].endsLine)
            ++end;
        BreakParagraph(letters, from, end, width, lines);
        from = end + 1;
    }
    return lines;
}

static constexpr float Unlimited = 1e9f;

// As much as fits of a line, up to the letter at `caret` and some that follow.
static Line PartAround(const Letters& letters, size_t caret, float width)
{
    const std::vector<Letter>& all = letters.all;
    size_t to = std::min(caret + 1, all.size()), from = to;
    float length = 0;
    while (from > 0 && length + all[from - 1].width <= width)
        length += all[--from].width;
    while (to < all.size() && length + all[to].width <= width)
        length += all[to++].width;
    return LineOf(letters, from, to);
}

static TextLine RunsOf(std::string_view text, const Letters& letters, const Line& line)
{
    TextLine result{{}, line.width, line.height};
    float x = 0;
    for (size_t i = line.from; i < line.to; ++i) {
        const Letter& letter = letters.all[i];
        const Style& style = letters.styles[letter.style];
        if (i == line.from || letter.style != letters.all[i - 1].style)
            result.runs.push_back({{}, x, style.size, 0, style.color, style.bold});
        result.runs.back().text += text.substr(letter.from, letter.to - letter.from);
        result.runs.back().width += letter.width;
        x += letter.width;
    }
    return result;
}

std::vector<TextLine> LayOutText(const Text& text, float width)
{
    std::vector<TextLine> result;
    const Letters caption = Read(text.caption, CaptionSize, true),
                  letters = Read(text.text, text.size, Ui::IsPlain(text));
    for (const Line& line : Break(caption, Unlimited))
        result.push_back(RunsOf(text.caption, caption, line));
    for (TextLine& line : result)
        line.isCaption = true;
    std::vector<Line> lines = Break(letters, text.wrap ? width : Unlimited);
    const float room = 1.25f * width; // the display squeezes it that much
    if (Ui::IsPlain(text) && lines.size() == 1 && lines[0].width > room)
        lines[0] = PartAround(letters, Ui::CaretOf(text), room);
    for (const Line& line : lines)
        result.push_back(RunsOf(text.text, letters, line));
    return result;
}

bool Ui::IsPlain(const Text& text)
{
    return text.m_plain;
}

void Ui::ShowTyped(Text& label, const std::string& text, int32_t caret)
{
    label.m_plain = true;
    label.m_caret = caret;
    label.wrap = false;
    if (label.text != text)
        label.text = text;
}

bool Ui::IsRebuilt(Text& label)
{
    Text::Built& built = label.m_built;
    const Vec2 area = Solve(*RectOf(*label.transform)).size;
    if (built.once && built.area == area && built.size == label.size && built.text == label.text &&
        built.caption == label.caption)
        return false;
    built = {label.text, label.caption, label.size, area, true};
    return true;
}

// A handler may change its label, and others with it: they are told in the next round.
void Ui::RaiseRebuilt()
{
    // The list is kept, so that a label that changes in every frame costs no allocation.
    static std::vector<Ref<Text>> rebuilt;
    for (int32_t round = 0; round < 4; ++round) {
        rebuilt.clear();
        {
            const LayoutPass pass;
            for (Text* label : Running<Text>())
                if (RectOf(*label->transform) && IsRebuilt(*label))
                    rebuilt.push_back(label);
        }
        if (rebuilt.empty())
            return;
        for (const Ref<Text>& label : rebuilt)
            if (label)
                label->rebuilt.Raise();
    }
    rebuilt.clear();
}
} // namespace internal

const Text::Measure& Text::Measured(float width) const
{
    const bool isWrapped = wrap && width < internal::Unlimited;
    Measure& measure = m_measures[isWrapped];
    if (measure.size == size && measure.plain == m_plain && (!isWrapped || measure.width == width) &&
        measure.text == text)
        return measure;
    measure = {text, size, width, m_plain};
    const internal::Letters letters = internal::Read(text, size, m_plain);
    for (const internal::Line& line : internal::Break(letters, isWrapped ? width : internal::Unlimited)) {
        ++measure.lines;
        measure.widest = std::max(measure.widest, line.width);
        measure.height += line.height;
    }
    return measure;
}

int32_t Text::LineCount() const
{
    const LayoutPass pass;
    return Measured(Ui::Solve(Ui::NeedRect(*transform)).size.x).lines;
}

float Text::PreferredWidth() const
{
    return Measured(internal::Unlimited).widest;
}

float Text::PreferredHeight(float width) const
{
    const auto captionLines = caption.empty() ? 0 : 1 + std::count(caption.begin(), caption.end(), '\n');
    return captionLines * internal::CaptionSize * internal::LineHeight + Measured(width).height;
}

// Text is measured the same in every font: a file only gives one its name.
static const bool s_readsText =
    internal::ReadsJson("font", [](internal::JsonReader&, const Json&) -> Asset* { return new Font; });
} // namespace engine
