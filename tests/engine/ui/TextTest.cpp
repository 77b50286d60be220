#include "engine/system/Application.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiInternal.h"
#include "tests/engine/Screen.h"

#include <gtest/gtest.h>

// The lines of the label without their tags, parted by bars.
static std::string LinesOf(const Text& label, float width)
{
    StyledText styled;
    ReadRichText(label.text, label.size, TagHandling::Obey, styled);
    const std::span lines = internal::Ui::LinesOf(label, width);
    if (lines.empty())
        return {};
    const std::span letters = internal::Ui::LayoutOf(label).LettersOf({0, lines.back().end});
    std::string result;
    for (const TextLayout::Line& line : lines) {
        for (size_t i = line.begin; i < line.end; ++i) {
            const size_t end = i + 1 < letters.size() ? letters[i + 1].character : styled.characters.size();
            result += styled.characters.substr(letters[i].character, end - letters[i].character);
        }
        result += '|';
    }
    result.pop_back();
    return result;
}

// With a size of 10, a line is 12.5 high.
TEST(Text, BreaksWhereALineIsFull)
{
    struct Case {
        const char* what;
        const char* text;

        // The label is as wide as this text.
        const char* width;

        const char* lines;
        float height;
    };

    const Case cases[] = {
        {"nothing", "", "0123456789", "", 0},
        {"fits exactly", "0123456789", "0123456789", "0123456789", 12.5f},
        {"breaks at the last space that fits", "one two three", "one two t", "one two|three", 25},
        {"narrow letters take less room", "ill will ill", "mmmmmm", "ill will ill", 12.5f},
        {"else inside the word", "0123456789ab cd", "0123456789", "0123456789|ab cd", 25},
        {"a long word begins its own line", "a 0123456789ab", "0123456789", "a|0123456789|ab", 37.5f},
        {"spaces at a break take no room", "0123456789   x", "0123456789", "0123456789|x", 25},
        {"line breaks", "a\n\nb\r\n", "0123456789", "a||b|", 50},
        {"Chinese", "選擇三名鬥士，出發", "選擇三名鬥士", "選擇三名|鬥士，出發", 25},
        {"Thai", "เลือกนักสู้สามคน", "เลือกนักสู้สา", "เลือกนักสู้|สามคน", 25},
        {"at a space rather than in a phrase", "ไม่สำเร็จ ตรวจสอบอีก", "ไม่สำเร็จ ตรวจสอบ", "ไม่สำเร็จ|ตรวจสอบอีก", 25},
        {"or after a comma", "對戰已取消，可以重新搜尋", "對戰已取消，可以重新", "對戰已取消，|可以重新搜尋", 25},
        {"rather than at a hyphen", "sign in by e-mail", "sign in by e-m", "sign in by|e-mail", 25},
        {"unless that takes another line", "aaa aaa-aaaa aaaaa", "aaaaaaaaaa", "aaa aaa-|aaaa aaaaa", 25},
        {"accents take none", "e\u0301e\u0301", "éé", "e\u0301e\u0301", 12.5f},
        {"an accent stays with its letter", "e\u0301e\u0301", "é", "e\u0301|e\u0301", 25},
        {"tags take no room", "<color=#ff0000>01234</color>56789", "01234 56789", "0123456789", 12.5f},
        {"a larger size", "a<size=20>b</size>c", "0123456789", "abc", 25},
        {"what only looks like a tag", "1 <2> 3</i>", "0123456789abcdef", "1 <2> 3</i>", 12.5f},
        {"an unclosed tag", "<b>ab", "0123456789", "ab", 12.5f},
        {"narrower than a letter", "ab", "", "a|b", 25},
    };
    Application::Reset();
    const Ref<Text> label = AddAt<Text>(AddCanvas()->transform, {});
    label->size = 10;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        label->text = c.width;
        const float width = label->PreferredWidth();
        label->text = c.text;
        EXPECT_EQ(LinesOf(*label, width), c.lines);
        EXPECT_FLOAT_EQ(label->PreferredHeight(width), c.height);
        label->object->Get<RectTransform>()->size.x = width;
        EXPECT_EQ(label->LineCount(), *c.lines ? 1 + std::ranges::count(std::string(c.lines), '|') : 0);
        EXPECT_EQ(LinesOf(*label, label->PreferredWidth()), LinesOf(*label, TextLayout::Unlimited));
    }
    label->text = "Please come back later";
    const float width = label->PreferredWidth() - 5;
    EXPECT_EQ(LinesOf(*label, width), "Please come back|later");
    label->align = Text::Align::Center;
    EXPECT_EQ(LinesOf(*label, width), "Please come|back later");
    label->text = "Incomprehensibilities are so";
    EXPECT_EQ(LinesOf(*label, label->PreferredWidth() - 5), "Incomprehensibilities|are so") << "no word is split";

    label->text = "one two three";
    label->wrap = false;
    EXPECT_EQ(label->PreferredHeight(10), 12.5f);
}

// With a size of 10, a line is 12.5 high.
TEST(Text, IsDrawnSmallerWhereItDoesNotFit)
{
    struct Case {
        const char* what;
        const char* text;

        // The label is as wide as this text.
        const char* width;

        float height;
        const char* lines;
        float scale;
    };

    const Case cases[] = {
        {"fits", "oo oo", "oo o", 25, "oo|oo", 1},
        {"no room for a second line", "0000 00", "0000 ", 12.5f, "0000 00", 0.69f},
        {"a long word", "0000000000", "00000000", 50, "0000000000", 0.8f},
        {"a word that is too long for small letters too", "00000000000", "00000", 50, "00000|00000|0", 1},
    };
    Application::Reset();
    const Ref<Text> label = AddAt<Text>(AddCanvas()->transform, {});
    label->size = 10;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        label->text = c.width;
        const float width = label->PreferredWidth();
        label->text = c.text;
        const float scale = internal::Ui::FitLines(*label, {width, c.height}).scale;
        EXPECT_NEAR(scale, c.scale, 0.02f);
        EXPECT_EQ(LinesOf(*label, width / scale), c.lines);
    }
}

TEST(Text, TellsWhenItIsRebuilt)
{
    const Ref<Text> label = AddAt<Text>(AddCanvas()->transform, {0, 0, 100, 100});
    int32_t told = 0, changes = 0; // changes: how often the handler still sets another text
    label->rebuilt.Add(label, [&] {
        ++told;
        if (changes > 0)
            --changes, label->text += "x";
    });

    struct Case {
        const char* what;
        void (*change)(Text&);
        int32_t changes, told;
    };

    const Case cases[] = {
        {"when it first shows", [](Text&) {}, 0, 1},
        {"not again", [](Text&) {}, 0, 0},
        {"another text, set once more by the handler", [](Text& text) { text.text = "a"; }, 1, 2},
        {"the same text", [](Text& text) { text.text = std::string(text.text); }, 0, 0},
        {"another width", [](Text& text) { text.object->Get<RectTransform>()->SetWidth(50); }, 0, 1},
        {"a handler that never rests", [](Text& text) { text.text = "b"; }, 100, 4},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        told = 0;
        changes = c.changes;
        c.change(*label);
        Application::Step();
        EXPECT_EQ(told, c.told);
    }
}
