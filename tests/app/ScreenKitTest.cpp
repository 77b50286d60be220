#include "app/CountdownText.h"
#include "app/HoldRepeater.h"
#include "engine/Application.h"
#include "engine/ui/Text.h"

#include <gtest/gtest.h>

TEST(HoldRepeater, StepsQuickerAndQuicker)
{
    Application::Reset();
    SceneObject* button = SceneObject::Create("Plus");
    std::vector<int32_t> steps;                     // in tenths of a second
    int32_t now = 0;
    HoldRepeater::Attach(button->transform, {button, [&] { steps.push_back(now); }});
    const Ref<HoldRepeater> repeater = button->Get<HoldRepeater>();
    repeater->OnPointerDown({});
    for (now = 1; now <= 27; ++now) Application::Step(0.1);
    repeater->OnPointerUp({});
    Application::Step(1);
    EXPECT_EQ(steps, (std::vector<int32_t>{0, 15, 19, 22, 24, 25, 26, 27}));
}

TEST(CountdownText, WritesOnlyWhatReadsDifferently)
{
    Application::Reset();
    const Ref<Text> label = SceneObject::Create("Label")->Add<Text>();
    int64_t remaining = 2;
    int32_t written = 0;
    bool isOver = false;
    CountdownText countdown;
    countdown.Start(label, label, [&] { return remaining; }, [&](int64_t seconds) { return ++written, std::to_string(seconds) + " s"; },
                    {label, [&] { isOver = true; }});
    Application::Step();
    Application::Step();
    EXPECT_EQ(label->text, "2 s");
    EXPECT_EQ(written, 1);
    remaining = 0;
    Application::Step();
    EXPECT_TRUE(isOver);
}
