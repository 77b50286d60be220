/*
 * Moves the clock in fixed steps and notes in which frame a timer ticks or a wait ends. The steps
 * of 0.0625 and the intervals of 0.25 are exact in binary, so no rounding error can shift a frame.
 */
#include "core/time/ToolsWaits.h"
#include "engine/system/Application.h"
#include "engine/system/Clock.h"
#include "unused/core/TickTimer.h"
#include "unused/core/ToolsWaits.h"

#include <gtest/gtest.h>

TEST(TickTimer, CallsBackUpToItsLimit)
{
    struct Case {
        const char* what;
        std::function<void(CallbackTickTimer&)> start;
        std::vector<int32_t> tickedInFrames;
    };

    // A frame lasts a quarter of the interval, and halves round to the even count.
    const Case cases[] = {
        {"never started", [](auto&) {}, {}},
        {"endless", [](auto& timer) { timer.StartInterval(0.25f); }, {3, 6, 11}},
        {"two ticks", [](auto& timer) { timer.StartInterval(0.25f, 2); }, {3, 6}},
        {"one tick at least", [](auto& timer) { timer.StartInterval(0.25f, -1); }, {3}},
        {"a timeout fires once", [](auto& timer) { timer.StartTimeout(0.25f); }, {3}},
        {"no interval", [](auto& timer) { timer.StartInterval(0); }, {}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        int32_t frame = 0;
        std::vector<int32_t> ticked;
        CallbackTickTimer timer([&](CallbackTickTimer&) { ticked.push_back(frame); });
        c.start(timer);
        // The count of ticks is the elapsed time over the interval, rounded. Frame 2 gives 0.5 and
        // rounds to 0, frame 3 gives 0.75 and ticks, and frame 6 gives 1.5 and makes 2. Frame 10
        // gives 2.5, which is still 2, so the third tick comes in frame 11.
        for (frame = 1; frame <= 12; ++frame) {
            Application::Step(0.0625);
            timer.Update();
        }
        EXPECT_EQ(ticked, c.tickedInFrames);
    }
}

TEST(Tools, AWaitCanBeInterruptedAndUsedAgain)
{
    // The limit of 100 keeps a wait that never ends from hanging the test.
    const auto framesOf = [](Ombrine::Tools::InternalWaitForSeconds& wait) {
        int32_t frames = 0;
        for (; frames < 100 && !wait.IsDone(); ++frames)
            Application::Step(0.0625);
        return frames;
    };
    Clock::SetTimeScale(0.5f);
    Ombrine::Tools::WaitForSeconds scaled(0.25f);
    Ombrine::Tools::WaitForUnscaledSeconds unscaled(0.25f);
    // The scaled wait still needs its full 8 frames after these 4, so a wait begins when it is
    // first asked and not when it is made.
    EXPECT_EQ(framesOf(unscaled), 4);
    EXPECT_EQ(framesOf(scaled), 8);
    // A finished wait starts over at the next question. The interrupt ends that new wait at once,
    // and the one after it is whole again.
    EXPECT_FALSE(scaled.IsDone());
    scaled.Interrupt();
    EXPECT_EQ(framesOf(scaled), 0);
    EXPECT_EQ(framesOf(scaled), 8);
}
