#include "engine/display/Display.h"
#include "engine/physics/Physics.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/UiInternal.h"
#include "tests/engine/Screen.h"

#include <gtest/gtest.h>

namespace {
std::string s_heard;

struct TapTeller : Component, TapHandler {
    void Tell(const char* what) { s_heard += object->name + "." + what + " "; }

    void OnPointerDown(const PointerEvent&) override { Tell("down"); }

    void OnPointerUp(const PointerEvent&) override { Tell("up"); }

    void OnPointerClick(const PointerEvent&) override { Tell("click"); }
};

struct DragTeller : Component, DragHandler {
    void Tell(const char* what) { s_heard += object->name + "." + what + " "; }

    void OnBeginDrag(const PointerEvent&) override { Tell("begin"); }

    void OnDrag(const PointerEvent&) override { Tell("drag"); }

    void OnEndDrag(const PointerEvent&) override { Tell("end"); }
};

struct PictureKeeper : Component {
    void OnLateFrame() override { Display::KeepPicture(); }
};

std::string Heard()
{
    return std::exchange(s_heard, {});
}

SceneObject* AddTapped(Transform* parent, std::string name, Rect area = {0, 0, 100, 100})
{
    SceneObject* object = AddAt<Image>(parent, area, std::move(name))->object;
    object->Add<TapTeller>();
    return object;
}
} // namespace

// Two boxes lie one over the other: which one is it that the finger meets?
TEST(Pointer, MeetsTheTopmostGraphic)
{
    struct Case {
        const char* what;
        void (*arrange)(SceneObject& a, SceneObject& b);
        const char* heard;
    };

    const Case cases[] = {
        {"the later one in the tree", [](SceneObject&, SceneObject&) {}, "b.down "},
        {"moved to the end",
         [](SceneObject& a, SceneObject&) { a.FindAbove<Canvas>()->transform->SetSiblingIndex(-1); }, "a.down "},
        {"a higher sorting order", [](SceneObject& a, SceneObject&) { a.FindAbove<Canvas>()->sortingOrder = 1; },
         "a.down "},
        {"a front layer over any order",
         [](SceneObject& a, SceneObject& b) {
             b.FindAbove<Canvas>()->sortingOrder = 9;
             a.FindAbove<Canvas>()->object->SetLayerBelow(13);
         },
         "a.down "},
        {"a part of a canvas in a front layer", [](SceneObject& a, SceneObject&) { a.layer = 13; }, "a.down "},
        {"what takes no taps lets them through",
         [](SceneObject&, SceneObject& b) { b.Get<Image>()->receivesTaps = false; }, "a.down "},
        {"so does a group",
         [](SceneObject&, SceneObject& b) { b.FindAbove<Canvas>()->object->Add<CanvasGroup>()->receivesTaps = false; },
         "a.down "},
        {"what is off is not there", [](SceneObject&, SceneObject& b) { b.SetActive(false); }, "a.down "},
        {"nor is a graphic that is off", [](SceneObject&, SceneObject& b) { b.Get<Image>()->SetEnabled(false); },
         "a.down "},
        {"nor what lies beside the finger",
         [](SceneObject&, SceneObject& b) { b.Get<RectTransform>()->position.x = 60; }, "a.down "},
        {"nor what is scaled away", [](SceneObject&, SceneObject& b) { b.transform->SetLocalScale({0, 0, 0}); },
         "a.down "},
        {"an inner canvas with an order of its own",
         [](SceneObject& a, SceneObject&) {
             const Ref<Canvas> canvas = a.Add<Canvas>();
             canvas->sortingOrder = 5;
             canvas->overrideSorting = true;
         },
         "a.down "},
        {"and one without", [](SceneObject& a, SceneObject&) { a.Add<Canvas>()->sortingOrder = 5; }, "b.down "},
        {"an object with a disabled collider is passed over",
         [](SceneObject&, SceneObject& b) {
             b.transform->Parent()->object->Add<TapTeller>();
             b.Add<BoxCollider>()->SetEnabled(false);
         },
         "Canvas.down "},
        {"every handler on the object hears", [](SceneObject&, SceneObject& b) { b.Add<TapTeller>(); },
         "b.down b.down "},
        {"but those that are off",
         [](SceneObject&, SceneObject& b) { b.Add<TapTeller>(), b.Get<TapTeller>()->SetEnabled(false); }, "b.down "},
    };
    DefineLayers({{5, "UI"}, {13, "Popup"}}, {"Popup"});
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Application::Reset();
        SceneObject* a = AddTapped(AddCanvas()->transform, "a");
        SceneObject* b = AddTapped(AddCanvas()->transform, "b");
        c.arrange(*a, *b);
        Heard();
        Press({50, 50});
        EXPECT_EQ(Heard(), c.heard);
    }
}

// It hears no more of the tap, and what it throws ends only this call.
TEST(Pointer, AHandlerMayDestroyItsObject)
{
    struct Breaker : Component, TapHandler {
        void OnPointerDown(const PointerEvent&) override
        {
            DestroyNow(object);
            throw std::runtime_error("gone");
        }
    };

    Application::Reset();
    SceneObject* canvas = AddCanvas()->object;
    canvas->Add<TapTeller>();
    AddAt<Image>(canvas->transform, {0, 0, 100, 100})->object->Add<Breaker>();
    AddTapped(canvas->transform, "b", {100, 0, 100, 100});
    Heard();
    Tap({50, 50});
    Tap({150, 50});
    EXPECT_EQ(Heard(), "b.down b.up b.click ");
}

// A button of 100 x 100 in a list that can be dragged; another one beside it.
TEST(Pointer, TapsAndDrags)
{
    struct Case {
        const char* what;
        bool inList;
        std::vector<Vec2> way;
        const char* heard;
    };

    const Case cases[] = {
        {"a tap", true, {{50, 50}, {50, 50}}, "a.down a.up a.click "},
        {"a finger that trembles", true, {{50, 50}, {56, 56}, {50, 50}}, "a.down a.up a.click "},
        {"a drag takes the click",
         true,
         {{50, 50}, {50, 61}, {50, 50}},
         "a.down list.begin list.drag list.drag a.up list.end "},
        {"nobody drags: it goes up over the same object",
         false,
         {{50, 50}, {50, 90}, {50, 90}},
         "a.down a.up a.click "},
        {"up goes where down went", false, {{50, 50}, {150, 50}, {150, 50}}, "a.down a.up "},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Application::Reset();
        SceneObject* list = AddAt<RectTransform>(AddCanvas()->transform, {0, 0, 300, 300}, "list")->object;
        if (c.inList)
            list->Add<DragTeller>();
        AddTapped(list->transform, "a");
        AddTapped(list->transform, "b", {100, 0, 100, 100});
        Heard();
        for (size_t i = 0; i < c.way.size(); ++i)
            Press(c.way[i], i + 1 < c.way.size());
        EXPECT_EQ(Heard(), c.heard);
    }
}

// a lies over b and beside c.
TEST(Pointer, AClickIsNotForWhatHasJustComeUpUnderIt)
{
    struct Case {
        const char* what;

        // A loading screen and the busy indicator only keep taps off, and the latter can't be seen.
        bool hearsOfTaps;
        float alpha;

        // The seconds until a goes. Without them it stays.
        std::optional<double> closesAfter;

        double pause; // seconds
        Vec2 second;
        const char* heard;
    };

    const Case cases[] = {
        {"b was covered", true, 1, 0, 0.1, {90, 50}, "a.down a.up a.click b.down b.up "},
        {"b was covered by a loading screen", false, 1, 0, 0.1, {90, 50}, "b.down b.up "},
        {"b was seen under the busy indicator", false, 0, 0, 0.1, {90, 50}, "b.down b.up b.click "},
        {"b was covered until a late answer", true, 1, 2, 0.1, {90, 50}, "a.down a.up a.click b.down b.up "},
        {"b was covered for long", true, 1, 12, 0.1, {90, 50}, "a.down a.up a.click b.down b.up b.click "},
        {"b has been seen", true, 1, 0, 0.5, {90, 50}, "a.down a.up a.click b.down b.up b.click "},
        {"two clicks on a", true, 1, {}, 0.1, {90, 50}, "a.down a.up a.click a.down a.up a.click "},
        {"c was there before", true, 1, {}, 0.1, {105, 50}, "a.down a.up a.click c.down c.up c.click "},
        {"c lies elsewhere", true, 1, 0, 0.1, {150, 50}, "a.down a.up a.click c.down c.up c.click "},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Application::Reset();
        const Ref<Canvas> canvas = AddCanvas();
        AddTapped(canvas->transform, "b");
        AddTapped(canvas->transform, "c", {100, 0, 100, 100});
        SceneObject* a = AddTapped(canvas->transform, "a");
        a->Get<TapTeller>()->SetEnabled(c.hearsOfTaps);
        a->Get<Image>()->color.a = c.alpha;
        Heard();
        Tap({90, 50});
        Application::Step(c.closesAfter.value_or(0));
        a->SetActive(!c.closesAfter);
        Application::Step();
        Application::Step(c.pause);
        Tap(c.second);
        EXPECT_EQ(Heard(), c.heard);
    }
}

// The player still sees a while b waits for its pictures.
TEST(Pointer, AClickIsNotForWhatHasJustComeIntoSight)
{
    Application::Reset();
    const Ref<Canvas> canvas = AddCanvas();
    AddTapped(canvas->transform, "b");
    SceneObject* a = AddTapped(canvas->transform, "a");
    Heard();
    Tap({90, 50});
    a->SetActive(false);
    const Ref<PictureKeeper> keeper = canvas->object->Add<PictureKeeper>();
    for (int32_t frame = 0; frame < 10; ++frame)
        Application::Step(0.05);
    keeper->SetEnabled(false);
    Application::Step(0.1);
    Tap({90, 50});
    EXPECT_EQ(Heard(), "a.down a.up a.click b.down b.up ");
}

TEST(Pointer, ATapIsNotForWhatCantBeSeenYet)
{
    Application::Reset();
    const Ref<Canvas> canvas = AddCanvas();
    AddTapped(canvas->transform, "a");
    const Ref<PictureKeeper> keeper = canvas->object->Add<PictureKeeper>();
    Application::Step();
    Heard();
    Tap({50, 50});
    EXPECT_EQ(Heard(), "");
    keeper->SetEnabled(false);
    Application::Step();
    Tap({50, 50});
    EXPECT_EQ(Heard(), "a.down a.up a.click ");
}

// The first tap came while the screen still showed something else there.
TEST(Pointer, ARepeatedTapPressesNoFinalButtonThatHasJustComeIntoSight)
{
    Application::Reset();
    const Ref<Canvas> canvas = AddCanvas();
    const Ref<Button> button = AddAt<Image>(canvas->transform, {0, 0, 100, 100})->object->Add<Button>();
    button->isFinal = true;
    int32_t presses = 0;
    button->clicked.Add(button, [&] { ++presses; });
    const Ref<PictureKeeper> keeper = canvas->object->Add<PictureKeeper>();
    Application::Step();
    Tap({50, 50});
    keeper->SetEnabled(false);
    Application::Step(0.1);
    Tap({50, 50});
    EXPECT_EQ(presses, 0);
    Application::Step(1);
    Tap({50, 50});
    EXPECT_EQ(presses, 1);
}

// Nothing can be pressed any more where the first click was.
TEST(Pointer, AClickIsNotForWhatHasJustComeUpBesideTheLastOne)
{
    Application::Reset();
    const Ref<Canvas> canvas = AddCanvas();
    SceneObject* a = AddTapped(canvas->transform, "a");
    Heard();
    Tap({90, 50});
    DestroyNow(a);
    AddTapped(canvas->transform, "b", {100, 0, 100, 100});
    Tap({105, 50});
    EXPECT_EQ(Heard(), "a.down a.up a.click b.down b.up ");
}

// Its first click uncovers the button.
TEST(Pointer, ASlowDoubleClickPressesNoFinalButton)
{
    for (const auto& [pause, expected] : {std::pair(0.6, 0), std::pair(1.1, 1)}) {
        SCOPED_TRACE(pause);
        Application::Reset();
        const Ref<Canvas> canvas = AddCanvas();
        const Ref<Button> button = AddAt<Image>(canvas->transform, {0, 0, 100, 100})->object->Add<Button>();
        button->isFinal = true;
        int32_t presses = 0;
        button->clicked.Add(button, [&] { ++presses; });
        SceneObject* a = AddTapped(canvas->transform, "a");
        Tap({50, 50});
        a->SetActive(false);
        Application::Step();
        Application::Step(pause);
        Press({50, 50});
        EXPECT_EQ(internal::Ui::IsPressed(*button->object), expected > 0) << "it shows whether the tap counts";
        Press({50, 50}, false);
        EXPECT_EQ(presses, expected);
    }
}

// b can be seen under the busy indicator all the time.
TEST(Pointer, WhoeverClicksOnAndOnWhileTheProgramIsBusyPressesOnce)
{
    Application::Reset();
    const Ref<Canvas> canvas = AddCanvas();
    AddTapped(canvas->transform, "b");
    Heard();
    const Ref<Image> busy = AddAt<Image>(canvas->transform, {0, 0, 100, 100});
    busy->color.a = 0;
    for (const bool isBusy : {false, true, false}) {
        busy->object->SetActive(isBusy);
        Tap({50, 50});
    }
    EXPECT_EQ(Heard(), "b.down b.up b.click b.down b.up ");
}
