#include "core/text/TextTruncExt.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Application.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

#include <gtest/gtest.h>

namespace {
// A label with room for ten digits in each of its lines.
struct Label {
    explicit Label(int32_t lines)
    {
        Application::Reset();
        SceneObject* canvas = SceneObject::Create("canvas");
        canvas->Add<Canvas>();
        text = SceneObject::Create("label", canvas->transform)->Add<Text>();
        text->size = 10;
        text->object->Get<RectTransform>()->size = {66, 12.5f * lines};
        shortener = text->object->Add<TextTruncExt>();
    }

    std::string Show(std::string whole)
    {
        text->text = std::move(whole);
        Application::Step();
        return text->text;
    }

    Ref<Text> text;
    Ref<TextTruncExt> shortener;
};
} // namespace

TEST(TextTruncExt, ShortensWhatDoesNotFit)
{
    struct Case {
        const char* what;
        int32_t lines;
        const char* text;
        const char* shown;
    };

    const Case cases[] = {
        {"it fits", 1, "0123456789", "0123456789"},
        {"five letters too long, and the dots", 1, "0123456789abcde", "0123456..."},
        {"tags take no room and stay", 1, "<color=#ffffff>0123456789abcde</color>",
         "<color=#ffffff>0123456</color>..."},
        {"whole letters", 1, "ééééééééééééééé", "éééééééé..."},
        {"three letters for the dots, wide ones too", 1, "가나다라마바사아", "가나다라..."},
        {"two lines", 2, "0123456789 0123456789 0123456789", "0123456789 01234567..."},
        {"nothing but tags", 1, "<b></b>", "<b></b>"},
        {"nothing", 1, "", ""},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        EXPECT_EQ(Label(c.lines).Show(c.text), c.shown);
    }
}

TEST(TextTruncExt, TheWholeTextComesBackWithTheRoom)
{
    Label label(1);
    EXPECT_EQ(label.Show("0123456789abcde"), "0123456...");
    label.text->object->Get<RectTransform>()->size.x = 54;
    Application::Step();
    EXPECT_EQ(label.text->text, "01234...");
    label.text->object->Get<RectTransform>()->size.x = 110;
    Application::Step();
    EXPECT_EQ(label.text->text, "0123456789abcde");
}

TEST(TextTruncExt, ATapShowsOrCopiesTheWholeText)
{
    std::string told;
    TextTruncExt::ShowTooltip = [&](Transform*, Vec2, const std::string& text) { told = text; };
    TextTruncExt::ShowNotice = [&](std::string_view, float seconds) { told = std::to_string(seconds); };
    Label label(1);
    label.Show("short");
    label.shortener->OnPointerClick({});
    EXPECT_EQ(told, "");
    label.Show("0123456789abcde");
    label.shortener->OnPointerClick({});
    EXPECT_EQ(told, "0123456789abcde");

    label.shortener->IsTouchCopy = true;
    label.shortener->OnPointerClick({});
    EXPECT_EQ(told, std::to_string(2.0f));
    EXPECT_EQ(Application::Clipboard(), "0123456789abcde");
    TextTruncExt::ShowTooltip = nullptr;
    TextTruncExt::ShowNotice = nullptr;
}
