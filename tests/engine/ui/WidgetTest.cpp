#include "engine/scene/Transform.h"
#include "engine/system/Application.h"
#include "engine/system/KeyboardLayout.h"
#include "engine/system/SystemInternal.h"
#include "engine/templates/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/DrawList.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Tween.h"
#include "engine/ui/UiInternal.h"
#include "engine/ui/Widget.h"
#include "tests/engine/Screen.h"

#include <gtest/gtest.h>

namespace {
template <class T>
Ref<T> AddWidget(Transform* parent, Rect area = {0, 0, 100, 100})
{
    const Ref<Image> face = AddAt<Image>(parent, area);
    const Ref<T> widget = face->object->Add<T>();
    widget->face = face;
    return widget;
}

// A template whose widgets call its component.
struct Controls : Component {
    std::string heard;

    void OnClickOk() { heard += "ok "; }

    void OnSwitch(bool on) { heard += on ? "on " : "off "; }

    void OnPick(int32_t entry) { heard += fmt::format("pick {} ", entry); }

    Child<Button> m_ok;
    Child<Toggle> m_switch;
    Child<Dropdown> m_choice;
    FIELDS_OF(Controls, Component, m_ok, m_switch, m_choice)
    METHODS(Controls, (OnClickOk, m_ok), (OnSwitch, m_switch), (OnPick, m_choice))
};

REGISTER(Controls);

void Type(std::string text)
{
    internal::PutText(std::move(text));
    Application::Step();
}

void Strike(Key key)
{
    Input::PutKey(key, true);
    Input::PutKey(key, false);
    Application::Step();
    Application::Step();
}
} // namespace

TEST(Widget, ButtonsWorkAndLookAsTheirState)
{
    struct Case {
        const char* what;
        void (*change)(Button& button);
        int32_t clicks;
        float red;
    };

    const Case cases[] = {
        {"as it is", [](Button&) {}, 1, 0.1f},
        {"not interactable", [](Button& button) { button.interactable = false; }, 0, 0.4f},
        {"in a group that is not",
         [](Button& button) { button.transform->Parent()->object->Add<CanvasGroup>()->interactable = false; }, 0, 0.4f},
        {"switched off", [](Button& button) { button.SetEnabled(false); }, 0, 1},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Application::Reset();
        const Ref<Button> button = AddWidget<Button>(AddCanvas()->transform);
        button->colors = {Color{0.1f}, Color{0.2f}, Color{0.3f}, Color{0.4f}};
        int32_t clicks = 0;
        button->clicked.Add(button, [&] { ++clicks; });
        c.change(*button);

        const auto red = [] {
            std::vector<internal::DrawnGraphic> drawn;
            internal::CollectGraphics(drawn);
            return drawn.at(0).tint.r;
        };
        EXPECT_EQ(red(), c.red);
        Press({50, 50});
        EXPECT_EQ(red(), c.clicks ? 0.3f : c.red);
        Press({50, 50}, false);
        EXPECT_EQ(red(), c.red);
        EXPECT_EQ(clicks, c.clicks);
        button->Press();
        EXPECT_EQ(clicks, c.clicks * 2);
    }
}

TEST(Widget, TogglesOfAGroup)
{
    struct Case {
        const char* what;
        bool allowsNone;
        void (*act)(std::array<Ref<Toggle>, 3>& toggles);
        const char* heard;
        const char* on;
    };

    // The first of three is on.
    const Case cases[] = {
        {"a tap on another one", false, [](auto&) { Tap({150, 50}); }, "0 off, 1 on, ", "010"},
        {"a tap on the last one that is on", false, [](auto&) { Tap({50, 50}); }, "", "100"},
        {"the same where none is allowed", true, [](auto&) { Tap({50, 50}); }, "0 off, ", "000"},
        {"code may switch the last one off", false, [](auto& toggles) { toggles[0]->Set(false); }, "0 off, ", "000"},
        {"all off, then one on", false,
         [](auto& toggles) {
             toggles[0]->group->AllOff();
             toggles[0]->Set(true);
         },
         "0 off, 0 on, ", "100"},
        {"the present value", false, [](auto& toggles) { toggles[0]->Set(true); }, "", "100"},
        {"quietly", false, [](auto& toggles) { toggles[2]->SetQuietly(true); }, "", "001"},
        {"one that refuses to go off", false,
         [](auto& toggles) {
             toggles[0]->changed.Add(toggles[0], [toggle = toggles[0]](bool) { toggle->Set(true); });
             toggles[1]->Set(true);
         },
         "0 off, 0 on, ", "100"},
        {"on a page that is hidden", false,
         [](auto& toggles) {
             toggles[0]->transform->Parent()->object->SetActive(false);
             toggles[1]->Set(true);
         },
         "0 off, 1 on, ", "010"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Application::Reset();
        Transform* page = AddAt<RectTransform>(AddCanvas()->transform, {0, 0, 300, 100})->transform;
        const Ref<ToggleGroup> group = page->object->Add<ToggleGroup>();
        group->allowNone = c.allowsNone;
        std::array<Ref<Toggle>, 3> toggles;
        std::string heard, on;
        for (int32_t i = 0; i < 3; ++i) {
            toggles[i] = AddWidget<Toggle>(page, {i * 100.0f, 0, 100, 100});
            toggles[i]->group = group;
            toggles[i]->changed.Add(
                group, [&heard, i](bool isOn) { heard += fmt::format("{} {}, ", i, isOn ? "on" : "off"); });
        }
        toggles[0]->SetQuietly(true);
        c.act(toggles);
        for (const Ref<Toggle>& toggle : toggles)
            on += toggle->Current() ? '1' : '0';
        EXPECT_EQ(heard, c.heard);
        EXPECT_EQ(on, c.on);
    }
}

TEST(Widget, SlidersKeepTheirLimits)
{
    const Ref<Slider> slider = AddWidget<Slider>(AddCanvas()->transform, {0, 0, 200, 40});
    slider->maximum = 10;
    slider->wholeNumbers = true;
    slider->fill = AddAt<Image>(slider->transform, {0, 0, 1, 40})->object->Get<RectTransform>();
    std::vector<float> heard;
    slider->changed.Add(slider, [&](float value) { heard.push_back(value); });

    slider->Set(12);
    slider->Set(10.2f);
    slider->SetQuietly(3);
    slider->Set(3);
    EXPECT_FLOAT_EQ(slider->fill->LaidOutSize().x, 60);
    Press({81, 20});
    Press({150, 20});
    Press({500, 20});
    Press({500, 20}, false);
    EXPECT_EQ(heard, (std::vector<float>{10, 4, 8, 10}));
}

TEST(Widget, AHandlerMaySetTheValueAgain)
{
    const Ref<Slider> slider = AddWidget<Slider>(AddCanvas()->transform);
    slider->maximum = 100;
    int32_t raised = 0;
    slider->changed.Add(slider, [&](float value) { ++raised, slider->Set(value < 50 ? 50 : value); });
    slider->Set(20);
    EXPECT_EQ(slider->Current(), 50);
    EXPECT_EQ(raised, 2);

    slider->changed.Clear();
    slider->changed.Add(slider, [&](float value) { ++raised, slider->Set(value + 1); });
    raised = 0;
    slider->Set(1); // never comes to rest: cut
    EXPECT_EQ(raised, 8);
}

TEST(Widget, ADropdownOpensAndIsChosenFrom)
{
    struct Case {
        const char* what;
        Vec2 tap;
        int32_t chosen;
    };

    const Case cases[] = {{"the second entry below it", {50, 130}, 1},
                          {"beside the list", {600, 600}, 0},
                          {"itself again", {50, 220}, 0}};
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Application::Reset();
        const Ref<Canvas> canvas = AddCanvas();
        const Ref<Dropdown> dropdown = AddWidget<Dropdown>(canvas->transform, {0, 200, 100, 40});
        dropdown->options = {"one", "two", "three"};
        Tap({50, 220});
        Application::Step(0.5);
        Tap(c.tap);
        EXPECT_EQ(dropdown->Current(), c.chosen);
        EXPECT_EQ(canvas->transform->Children().size(), 1);
        EXPECT_EQ(dropdown->object->FindBelow<Text>()->text, dropdown->options[c.chosen]);
    }
}

TEST(Widget, TheTemplateHearsFirst)
{
    const Ref<Controls> panel =
        Instantiate(Template::Plain(ClassOf<Controls>(), "Controls"), AddCanvas()->transform)->Get<Controls>();
    panel->m_ok->clicked.Add(panel, [&] { panel->heard += "clicked "; });
    panel->m_switch->changed.Add(panel, [&](bool) { panel->heard += "changed "; });
    panel->m_choice->options = {"a", "b"};
    panel->m_ok->Press();
    panel->m_switch->Set(true);
    panel->m_choice->Set(1);
    EXPECT_EQ(panel->heard, "ok clicked on changed pick 1 ");
}

TEST(Widget, AButtonIgnoresTapsUntilThePlayerHasSeenWhatTheyDo)
{
    const Ref<Button> button = AddWidget<Button>(AddCanvas()->transform);
    int32_t clicks = 0;
    button->clicked.Add(button, [&] { ++clicks; });
    Press({50, 50});
    button->IgnoreTaps();
    Application::Step(0.5);
    Press({50, 50}, false);
    EXPECT_EQ(clicks, 0) << "the tap was under way";
    button->IgnoreTaps();
    Tap({50, 50});
    EXPECT_EQ(clicks, 0);
    Application::Step(0.5);
    Tap({50, 50});
    EXPECT_EQ(clicks, 1);
}

TEST(Widget, TextIsTyped)
{
    const Ref<Canvas> canvas = AddCanvas();
    const Ref<TextField> field = AddWidget<TextField>(canvas->transform);
    std::string heard;
    field->selected.Add(field, [&] { heard += "selected "; });
    field->deselected.Add(field, [&] { heard += "deselected "; });
    field->submitted.Add(field, [&](const std::string& text) { heard += "submitted:" + text + " "; });
    field->validate = [](const std::string& text, int32_t position, char32_t typed) -> char32_t {
        return typed == ' ' || text.size() >= 6 ? 0 : position == 0 && typed == 'a' ? 'A' : typed;
    };
    Type("unheard");
    Tap({50, 50});
    Type("aé b");
    EXPECT_EQ(field->Current(), "Aéb");
    Strike(Key::LeftArrow);
    Strike(Key::Backspace);
    Type("<b>xyz");
    EXPECT_EQ(field->Current(), "A<b>xb");
    EXPECT_EQ(field->object->FindBelow<Text>()->text, "A<b>x|b");
    EXPECT_EQ(internal::Ui::LinesOf(*field->object->FindBelow<Text>(), 1000)[0].end, 7u) << "seven letters, no tag";
    field->isPassword = true;
    Strike(Key::Return);
    EXPECT_EQ(field->object->FindBelow<Text>()->text, "••••••");
    Tap({50, 50});
    Tap({500, 50});
    EXPECT_EQ(heard, "selected deselected submitted:A<b>xb selected deselected submitted:A<b>xb ");

    Tap({50, 50});
    field->Set(""); // by code: the next letter is the first again
    Type("a");
    EXPECT_EQ(field->Current(), "A");

    // A slow frame brings a letter and the tap on the button after it.
    const Ref<Button> button = AddAt<Image>(canvas->transform, {0, 200, 100, 100})->object->Add<Button>();
    std::string sent;
    button->clicked.Add(button, [&] { sent = field->Current(); });
    internal::PutText("b");
    Tap({50, 250});
    EXPECT_EQ(sent, "Ab");
}

TEST(Widget, AMarkedTextGivesWayToWhatIsTyped)
{
    struct Case {
        const char* what;
        Key key;
        const char* typed;
        const char* value;
    };

    const Case cases[] = {
        {"typed over", Key::None, "7", "7"},
        {"typed over with Shift", Key::LeftShift, "7", "7"},
        {"no letter that is allowed", Key::None, "-", "150"},
        {"Backspace", Key::Backspace, "", ""},
        {"Delete", Key::Delete, "", ""},
        {"left", Key::LeftArrow, "7", "7150"},
        {"right", Key::RightArrow, "7", "1507"},
        {"Home", Key::Home, "7", "7150"},
        {"End", Key::End, "7", "1507"},
    };
    const Ref<TextField> field = AddWidget<TextField>(AddCanvas()->transform);
    field->validate = [](const std::string&, int32_t, char32_t typed) { return typed == '-' ? 0 : typed; };
    field->selected.Add(field, [&] { field->SelectAll(); });
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        field->Set("150");
        Tap({50, 50});
        Strike(c.key);
        Type(c.typed);
        EXPECT_EQ(field->Current(), c.value);
        Tap({500, 50});
    }

    // A double click leaves the mark. A later tap takes it away.
    Tap({50, 50});
    Tap({50, 50});
    Type("8");
    EXPECT_EQ(field->Current(), "8");
    Tap({500, 50});
    Tap({50, 50});
    Application::Step(0.5);
    Tap({50, 50});
    Type("9");
    EXPECT_EQ(field->Current(), "89");
}

// A Dvorak keyboard has V where a US one has the full stop.
TEST(Widget, TextIsPastedWhereTheKeyboardHasV)
{
    KeyboardLayout::Put({{{Key('s'), U'o'}, {Key('v'), U'k'}, {Key::Period, U'v'}}});
    const Ref<Canvas> canvas = AddCanvas();
    const Ref<TextField> field = AddWidget<TextField>(canvas->transform);
    Application::SetClipboard("pasted");
    Tap({50, 50});
    Input::PutKey(Key::LeftControl, true);
    Strike(Key('v'));
    EXPECT_EQ(field->Current(), "");
    Strike(Key::Period);
    EXPECT_EQ(field->Current(), "pasted");
}

TEST(Widget, ATextThatIsTooLongShowsThePartAroundTheCaret)
{
    const Ref<Canvas> canvas = AddCanvas();
    const Ref<TextField> field = AddWidget<TextField>(canvas->transform);
    const Ref<Text> label = AddAt<Text>(field->transform, {0, 0, 100, 30});
    const auto shown = [&] {
        Application::Step();
        const TextLayout::Line line = internal::Ui::LinesOf(*label, 100)[0];
        EXPECT_LE(line.width, 100);
        EXPECT_GT(line.width, 70);
        return std::pair(line.begin, line.end);
    };
    Tap({50, 50});
    Type("0123456789012345678901234567890");
    EXPECT_EQ(shown().second, 32u) << "the caret is the last letter";
    Strike(Key::Home);
    EXPECT_EQ(shown().first, 0u);
    for (int32_t i = 0; i < 15; ++i)
        Strike(Key::RightArrow);
    const auto [begin, end] = shown();
    EXPECT_LT(begin, 15u);
    EXPECT_GT(end, 15u);
}

TEST(Tween, MovesAndTells)
{
    struct Case {
        const char* what;
        Tween::Style style;
        float delay;
        bool forward;
        int32_t frames;
        float alpha;
        bool isPlaying;
        int32_t finished;
    };

    const Case cases[] = {
        // from 0 to 8 within eight frames
        {"half way", Tween::Style::Once, 0, true, 4, 4, true, 0},
        {"to its end", Tween::Style::Once, 0, true, 8, 8, false, 1},
        {"back", Tween::Style::Once, 0, false, 6, 2, true, 0},
        {"after a delay", Tween::Style::Once, 0.5f, true, 6, 2, true, 0},
        {"round and round", Tween::Style::Loop, 0, true, 10, 2, true, 0},
        {"to and fro", Tween::Style::PingPong, 0, true, 11, 5, true, 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Application::Reset();
        const Ref<CanvasGroup> group = AddCanvas()->object->Add<CanvasGroup>();
        const Ref<Tween> tween = group->object->Add<Tween>();
        int32_t finished = 0;
        tween->finished.Add(tween, [&] { ++finished; });
        tween->what = Tween::What::Alpha;
        tween->style = c.style;
        tween->delay = c.delay;
        tween->to.x = 8;
        tween->Play(c.forward);
        for (int32_t i = 0; i < c.frames; ++i)
            Application::Step(0.125);
        EXPECT_NEAR(group->alpha, c.alpha, 1e-4f);
        EXPECT_EQ(tween->IsPlaying(), c.isPlaying);
        EXPECT_EQ(finished, c.finished);
    }
}
