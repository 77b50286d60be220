#include "app/widgets/UIDragger.h"
#include "app/widgets/UIHoldButton.h"
#include "app/widgets/UIMultiTouchEvent.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Application.h"
#include "engine/system/Input.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"

#include <gmock/gmock.h>

namespace {
// One control in the middle of a screen of 1280 by 720 pixels, on a canvas whose units are pixels.
struct TouchControls : testing::Test {
    TouchControls()
    {
        Application::Reset();
        Application::Start({.headless = true});
        SceneObject* canvas = SceneObject::Create("Canvas");
        canvas->Add<Canvas>()->referenceSize = {1280, 720};
        control = SceneObject::Create("Control", canvas->transform);
        control->Add<Image>();
    }

    ~TouchControls() override { Application::Reset(); }

    static void Touch(int32_t finger, Vec2 position, bool isDown = true)
    {
        Input::PutTouch(finger, position, isDown);
        Application::Step(0.01);
    }

    Ref<SceneObject> control;
};

TEST_F(TouchControls, AHeldButtonRepeatsFasterAndFasterOrFiresOneLongPress)
{
    int32_t frame = 0;
    std::vector<int32_t> tenths;
    control->Add<Button>()->clicked.Add(control, [&] { tenths.push_back(frame / 10); });
    UIHoldButton& hold = *control->Add<UIHoldButton>();
    hold.IsDelayDecrease = true;
    hold.DecreaseTime = 0.1f;
    hold.MinDelayTime = 0.3f;
    for (; frame < 220; ++frame)
        Touch(0, {640, 360});
    EXPECT_THAT(tenths, testing::ElementsAre(6, 11, 15, 18, 21));

    Touch(0, {640, 360}, false);
    int32_t longPresses = 0;
    hold.IsLongPressAction = true;
    hold.m_onLongPress.Add(control, [&] { ++longPresses; });
    for (frame = 0; frame < 220; ++frame)
        Touch(0, {640, 360});
    EXPECT_EQ(longPresses, 1);

    // Whoever drags the button away, as by scrolling its list, doesn't press it.
    Touch(0, {640, 360}, false);
    control->Add<UIDragger>();
    for (frame = 0; frame < 100; ++frame)
        Touch(0, {640, 360.0f + static_cast<float>(std::min(frame, 40))});
    EXPECT_EQ(longPresses, 1);
}

TEST_F(TouchControls, ADraggedObjectStopsShortOfTheEdgeAndReturnsOnANewScreen)
{
    control->Add<UIDragger>();
    const RectTransform& rect = *control->Get<RectTransform>();
    for (const Vec2 place : {Vec2{620, 360}, Vec2{640, 360}, Vec2{1279, 1}})
        Touch(0, place);
    EXPECT_NEAR(rect.position.x, 540, 0.01f);
    EXPECT_NEAR(rect.position.y, -310, 0.01f);

    Application::SetResolution(720, 1280, false);
    Application::Step();
    EXPECT_EQ(rect.position, Vec2());
}

TEST_F(TouchControls, APinchReportsOnlyItsChanges)
{
    std::vector<float> zooms;
    control->Add<UIMultiTouchEvent>()->Initialize({}, {}, [&](float spread) { zooms.push_back(spread); });
    Touch(0, {100, 100});
    for (const float x : {200, 230, 230, 210})
        Touch(1, {x, 100});
    EXPECT_THAT(zooms, testing::ElementsAre(30, -20));
}
} // namespace
