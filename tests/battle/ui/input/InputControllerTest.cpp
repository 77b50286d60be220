#include "battle/ui/input/InputControllerIKS.h"
#include "battle/ui/input/UIActionButton.h"
#include "battle/ui/input/UIJoystick.h"
#include "core/ids/controls.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Application.h"

#include <gtest/gtest.h>

namespace {
template <class T>
Ref<T> MakeControl()
{
    return SceneObject::Create("Control")->Add<T>();
}

TEST(InputController, AConsumedActionWaitsForAnotherActionOrARelease)
{
    Application::Start({.headless = true});
    const Ref<InputControllerIKS> controller = MakeControl<InputControllerIKS>();
    UIActionButton* button = controller->ReceiveButton();
    const auto isAvailableAfter = [&](AnimationState action) {
        controller->SetIKSData({.animationState = action});
        const bool isAvailable = button->isAvailable();
        button->isDirty = true;
        return isAvailable;
    };
    EXPECT_TRUE(isAvailableAfter(AnimationState::Skill01));
    EXPECT_FALSE(isAvailableAfter(AnimationState::Skill01));
    EXPECT_TRUE(isAvailableAfter(AnimationState::Skill02));
    EXPECT_FALSE(isAvailableAfter(AnimationState::None));
    EXPECT_TRUE(isAvailableAfter(AnimationState::Skill02));
}

TEST(InputController, ARollGoesTheWayThatTheStickLeansMost)
{
    using Direction = InputController::Direction;
    const std::pair<Vec2, Direction> cases[] = {
        {{0, 0}, Direction::None}, {{1, 1}, Direction::Right},    {{-1, 0.5f}, Direction::Left},
        {{0, 1}, Direction::Up},   {{0.3f, -1}, Direction::Down},
    };
    for (const auto& [stick, direction] : cases)
        EXPECT_EQ(InputController::GetRollDirection(stick), direction) << stick.x << ", " << stick.y;
}

TEST(TouchControls, AComboButtonLetsGoByItself)
{
    Application::Start({.headless = true});
    const Ref<UIComboButton> button = MakeControl<UIComboButton>();
    button->OnPress(true);
    int32_t frames = 0;
    for (; button->Pressed() && frames < 60; ++frames)
        Application::Step();
    EXPECT_EQ(frames, 6);
}

TEST(TouchControls, TheKnobStaysOnItsAxisAndWithinReach)
{
    Application::Start({.headless = true});
    const Ref<UIJoystick> stick = MakeControl<UIJoystick>();
    stick->m_dragType = JoystickDragType::Holizontal;
    stick->OnPointerDown({});
    stick->OnDrag({.delta = {-400, 300}});
    EXPECT_FLOAT_EQ(stick->DirJoggle.x, -5);
    EXPECT_EQ(stick->DirJoggle.y, 0);
    stick->OnPointerUp({});
    EXPECT_FALSE(stick->IsInput(0.3f, 0.3f));
}

TEST(TouchControls, AReleasedStickStaysReleasedUntilTheFingerMovesIt)
{
    struct Case {
        const char* what;
        void (*release)(UIJoystick&);
    };

    const Case cases[] = {
        {"the finger lifts", [](UIJoystick& stick) { stick.OnPointerUp({}); }},
        {"the pad is hidden", [](UIJoystick& stick) { stick.object->SetActive(false); }},
        {"a round starts", [](UIJoystick& stick) { stick.OnPress(false); }},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Application::Reset();
        Application::Start({.headless = true});
        const Ref<UIJoystick> stick = MakeControl<UIJoystick>();
        stick->transform->SetPosition({300, 200, 0});
        stick->OnPointerDown({});
        stick->OnDrag({.delta = {-20, 0}});
        EXPECT_LT(stick->DirJoggle.x, 0);

        c.release(*stick);
        EXPECT_EQ(stick->DirJoggle, Vec2());
        EXPECT_FALSE(stick->IsInput(0.3f, 0.3f));

        // A finger that is still down goes on from the centre.
        stick->object->SetActive(true);
        stick->OnDrag({.delta = {10, 0}});
        EXPECT_FLOAT_EQ(stick->DirJoggle.x, 1);
        EXPECT_FLOAT_EQ(stick->DirJoggle.y, 0);
    }
}
} // namespace
