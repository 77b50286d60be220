#include "../../WithDuelClock.h"
#include "battle/combat/timers/TimerList.h"
#include "battle/combat/timers/TimerManager.h"
#include "core/ids/core.h"
#include "unused/battle/TimerAdvanced.h"

#include <gtest/gtest.h>

namespace {
void StepTimers(int32_t frames)
{
    for (int32_t i = 0; i < frames; ++i) {
        ++SyncClock::current->m_currentFrame;
        TimerManager::Instance()->LocalUpdate();
    }
}

using Timers = WithDuelClock;
} // namespace

TEST_F(Timers, FiresOncePastItsTargetAndAgainAfterARestore)
{
    int32_t calls = 0;
    TimerList timers([&](TimerType type) { calls += type == TimerType::Roll; });
    timers.Add(TimerType::Roll);
    timers.Start(TimerType::Roll, 1);
    StepTimers(4);
    EXPECT_EQ(calls, 0);

    TimerList::Snapshot saved;
    timers.Save(saved);
    StepTimers(3);
    EXPECT_EQ(calls, 1);
    timers.Restore(saved);
    StepTimers(1);
    EXPECT_EQ(calls, 2);
}

TEST_F(Timers, ARollbackStopsOnlyNormalTimersThatWereSetLater)
{
    Timer atThatFrame(false), later(false), always(true);
    StepTimers(5);
    atThatFrame.SetTimer(9);
    StepTimers(1);
    later.SetTimer(9);
    always.SetTimer(9);
    SyncClock::current->m_currentFrame = 5;
    TimerManager::Instance()->RemovePredictionTimer();
    EXPECT_TRUE(atThatFrame.IsStarted());
    EXPECT_FALSE(later.IsStarted());
    EXPECT_TRUE(always.IsStarted());
}

TEST_F(Timers, JoinsTheManagerAgainWhenItIsSet)
{
    Timer timer(false);
    timer.SetTimer(9);
    TimerManager::Instance()->RemoveAll();
    StepTimers(2);
    EXPECT_EQ(timer.GetRemainTime(), 9);
    timer.SetTimer(9);
    StepTimers(2);
    EXPECT_EQ(timer.GetRemainTime(), 8.5f);
}

TEST_F(Timers, TheAdvancedOneRoundsHalfSecondsToEven)
{
    TimerAdvanced timer;
    std::vector<float> reportedAt;
    timer.SetTimer(9, nullptr, [&](int32_t) { reportedAt.push_back(timer.GetFields().m_elapsedTime); });
    StepTimers(11);
    EXPECT_EQ(reportedAt, (std::vector<float>{0.75f, 1.5f, 2.75f}));
}
