#include "app/widgets/CountdownText.h"
#include "app/widgets/HoldRepeater.h"
#include "app/widgets/PadToFullRows.h"
#include "engine/system/Application.h"
#include "engine/ui/Text.h"
#include "tests/ServerClock.h"

#include <gtest/gtest.h>

TEST(HoldRepeater, StepsQuickerAndQuicker)
{
    SceneObject* button = SceneObject::Create("Plus");
    std::vector<int32_t> steps; // in tenths of a second
    int32_t now = 0;
    HoldRepeater::Attach(button->transform, {button, [&] { steps.push_back(now); }});
    const Ref<HoldRepeater> repeater = button->Get<HoldRepeater>();
    repeater->OnPointerDown({});
    for (now = 1; now <= 27; ++now)
        Application::Step(0.1);
    repeater->OnPointerUp({});
    Application::Step(1);
    EXPECT_EQ(steps, (std::vector<int32_t>{0, 15, 19, 22, 24, 25, 26, 27}));
}

TEST(CountdownText, WritesOnlyWhatReadsDifferently)
{
    const Ref<Text> label = SceneObject::Create("Label")->Add<Text>();
    int64_t remaining = 3;
    int32_t written = 0, over = 0;
    const auto write = [&](int64_t seconds) {
        ++written;
        return std::to_string(seconds) + " s";
    };
    CountdownText::Start(label, [&] { return remaining; }, write, {label, [&] { ++over; }});
    Application::Step();
    Application::Step();
    EXPECT_EQ(label->text, "3 s");
    EXPECT_EQ(written, 1);

    label->object->SetActive(false);
    remaining = 2;
    Application::Step();
    label->object->SetActive(true);
    Application::Step();
    EXPECT_EQ(label->text, "2 s") << "it goes on after it was hidden";
    remaining = 0;
    Application::Step();
    Application::Step();
    EXPECT_EQ(over, 1);
}

TEST(CountdownText, EndsWhenTheServersTimeHasCome)
{
    ServerClock clock;
    const Ref<Text> label = SceneObject::Create("Label")->Add<Text>();
    bool isOver = false;
    CountdownText::StartUntil(label, DateTimeExts::ToDateTime(clock.now + 2000),
                              [](int64_t seconds) { return std::to_string(seconds); }, {label, [&] { isOver = true; }});
    EXPECT_EQ(label->text, "2");
    clock.now += 1999;
    Application::Step();
    EXPECT_EQ(label->text, "1");
    EXPECT_FALSE(isOver);
    ++clock.now;
    Application::Step();
    EXPECT_TRUE(isOver);
}

// An action opens its popup again, which stores the next action in the same place.
TEST(Then, MayBeReplacedWhileItRuns)
{
    SceneObject* screen = SceneObject::Create("Screen");
    const std::string name(100, 'x');
    std::string seen;
    Then<> action;
    action = {screen, [&, name] {
                  action = {};
                  seen = name;
              }};
    action();
    EXPECT_EQ(seen, name);
}

TEST(PadToFullRows, ShowsWholeRowsOnly)
{
    struct Case {
        size_t items, shown;
    };

    for (const Case& c : {Case{0, 10}, {3, 10}, {10, 10}, {11, 15}}) {
        std::vector<int32_t> list(c.items, 1);
        PadToFullRows(list, 5, 2);
        EXPECT_EQ(list.size(), c.shown) << c.items << " items";
    }
}
