#include "engine/system/Application.h"
#include "engine/ui/DrawList.h"
#include "engine/ui/Text.h"
#include "tests/engine/Screen.h"

#include <gtest/gtest.h>

// With a size of 10: a cell is 6 wide, a line 12.5 high.
TEST(Text, IsMeasuredInCells)
{
    struct Case {
        const char* what;
        const char* text;
        float width;
        const char* lines;
        float preferred, height;
    };

    const Case cases[] = {
        {"nothing", "", 60, "", 0, 0},
        {"fits exactly", "0123456789", 60, "0123456789", 60, 12.5f},
        {"breaks at the last space that fits", "one two three", 60, "one two|three", 78, 25},
        {"else inside the word", "0123456789ab cd", 60, "0123456789|ab cd", 90, 25},
        {"a long word begins its own line", "a 0123456789ab", 60, "a|0123456789|ab", 84, 37.5f},
        {"spaces at a break take no room", "0123456789   x", 60, "0123456789|x", 84, 25},
        {"line breaks", "a\n\nb\n", 60, "a||b|", 6, 50},
        {"wide characters take two cells", "漢字漢字漢字", 60, "漢字漢字漢|字", 72, 25},
        {"accents take none", "e\u0301e\u0301", 60, "e\u0301e\u0301", 12, 12.5f},
        {"tags take no room", "<color=#ff0000>01234</color><b>56789</b>", 60, "0123456789", 60, 12.5f},
        {"a larger size", "a<size=20>b</size>c", 60, "abc", 24, 25},
        {"what only looks like a tag", "1 <2> 3</i>", 600, "1 <2> 3</i>", 66, 12.5f},
        {"an unclosed tag", "<b>ab", 60, "ab", 12, 12.5f},
        {"narrower than a letter", "ab", 1, "a|b", 12, 25},
    };
    Application::Reset();
    const Ref<Text> label = AddAt<Text>(AddCanvas()->transform, {});
    label->size = 10;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        label->text = c.text;
        std::string lines;
        for (const internal::TextLine& line : internal::LayOutText(*label, c.width)) {
            for (const internal::TextRun& run : line.runs)
                lines += run.text;
            lines += '|';
        }
        if (!lines.empty())
            lines.pop_back();
        EXPECT_EQ(lines, c.lines);
        EXPECT_FLOAT_EQ(label->PreferredWidth(), c.preferred);
        EXPECT_FLOAT_EQ(label->PreferredHeight(c.width), c.height);
        label->object->Get<RectTransform>()->size.x = c.width;
        EXPECT_FLOAT_EQ(label->LineCount() * 12.5f, c.what == std::string("a larger size") ? 12.5f : c.height);
    }
    label->text = "one two three";
    label->wrap = false;
    EXPECT_EQ(label->PreferredHeight(60), 12.5f);
    label->caption = "Caption";
    EXPECT_EQ(label->PreferredHeight(60), 12.5f + 22.5f);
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
