#include "core/ids/netcode.h"
#include "core/time/SyncClock.h"
#include "core/time/Time.h"
#include "core/time/TimeScaleCurveForAnimation.h"
#include "core/time/TimeScaler.h"
#include "core/time/TimerActiveFalse.h"
#include "core/time/ToolsWaits.h"
#include "engine/system/Application.h"

#include <gtest/gtest.h>

using SyncState = SyncSimulation_SyncState;

namespace {
// A duel over the network. Its frames pass when the test says so.
struct Duel : SyncClock {
    Duel() { m_enableSync = true, IsSync = SyncState::Success, m_fixedTime = 1 / 60.0f; }

    ~Duel() { current = m_before; }

    SyncClock* m_before = std::exchange(current, this);
};

struct Host : Component {};
} // namespace

TEST(Time, FollowsTheDuel)
{
    struct Case {
        const char* what;
        bool isDuel;
        SyncState state;
        float scale, speed, delta, unscaledDelta;
    };

    const Case cases[] = {
        {"no duel", false, SyncState::None, 0.5f, 1, 0.05f, 0.1f},
        {"no duel, battle speed", false, SyncState::None, 0.5f, 2, 0.1f, 0.2f},
        {"a simulated frame lasts its own step", true, SyncState::Success, 0.5f, 1, 1 / 120.0f, 1 / 60.0f},
        {"a simulated frame, battle speed", true, SyncState::Success, 0.5f, 2, 1 / 60.0f, 1 / 30.0f},
        {"frames that wait take no time", true, SyncState::Fail, 1, 1, 0, 0},
        {"nor do those that are undone", true, SyncState::RollBack, 1, 1, 0, 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Application::Reset();
        Duel duel;
        duel.m_enableSync = c.isDuel;
        duel.IsSync = c.state;
        Time::SetTimeScale(c.scale);
        Time::BattleSpeed = c.speed;
        Application::Step(0.1);
        duel.m_isInFrame = c.isDuel;
        EXPECT_FLOAT_EQ(Time::deltaTime(), c.delta);
        EXPECT_FLOAT_EQ(Time::unscaledDeltaTime(), c.unscaledDelta);
        EXPECT_FLOAT_EQ(Time::timeScale(), c.scale * c.speed);
    }
}

// A duel simulates sixty frames a second, and renders as many as the player has chosen.
TEST(Time, WhatADuelShowsRunsAtTheSpeedOfItsFrames)
{
    struct Simulation : Component {
        void OnFixedStep() override
        {
            SyncClock::current->CountFrame();
            inSteps += Time::deltaTime();
        }

        void OnFrame() override { inFrames += Time::deltaTime(); }

        float inSteps = 0;
        float inFrames = 0;
    };

    for (const int32_t frameRate : {30, 45, 60, 120}) {
        SCOPED_TRACE(frameRate);
        Application::Reset();
        Duel duel;
        const Ref<Simulation> simulation = SceneObject::Create("")->Add<Simulation>();
        for (int32_t frame = 0; frame < frameRate; ++frame)
            Application::Step(1.0 / frameRate);
        EXPECT_NEAR(simulation->inSteps, 1, 1e-4f);
        EXPECT_NEAR(simulation->inFrames, 1, 1e-4f);
    }
}

TEST(TimeScaler, TheNewestRequestHoldsUntilAllAreOver)
{
    std::string told;
    TimeScaler::StartScale(0.5f, 1, [&] { told += "long "; });
    TimeScaler::StartScale(0.2f, 0.5f, [&] { told += "short "; });
    const uint32_t cancelled = TimeScaler::StartScale(0.1f, 0.5f, [&] { told += "cancelled "; });
    TimeScaler::EndScale(cancelled, 1);
    TimeScaler::EndScale(cancelled, 1);
    EXPECT_FLOAT_EQ(Time::timeScale(), 0.1f);

    Application::Step(0.5);
    TimeScaler::Update();
    EXPECT_EQ(told, "short ");
    EXPECT_FLOAT_EQ(Time::timeScale(), 0.1f);
    Application::Step(0.5);
    TimeScaler::Update();
    EXPECT_EQ(told, "short long ");
    EXPECT_EQ(TimeScaler::DataCount(), 0);
    EXPECT_FLOAT_EQ(Time::timeScale(), 1);
}

TEST(TimeScaler, AnEndMayBeginTheNext)
{
    TimeScaler::StartScale(0.5f, 0.1f, [] { TimeScaler::StartScale(0.25f, 0.1f); });
    TimeScaler::StartScale(0.5f, 0.1f, [] {
        TimeScaler::RemoveAll();
        TimeScaler::StartScale(0.3f, 0.1f);
    });
    Application::Step(0.1);
    TimeScaler::Update();
    EXPECT_EQ(TimeScaler::DataCount(), 1);
    EXPECT_FLOAT_EQ(Time::timeScale(), 0.3f);
}

TEST(TimeScaler, CountsADuelsFramesAndNeverStopsThem)
{
    Duel duel;
    TimeScaler::StartScale(0, 0.5f);
    EXPECT_EQ(Time::timeScale(), 1);
    int32_t frames = 0;
    for (; TimeScaler::DataCount(); ++frames) {
        ++duel.m_currentFrame;
        TimeScaler::Update();
    }
    EXPECT_EQ(frames, 15);
}

// Frames of a duel are counted from 0 in each round.
TEST(TimeScaler, ARoundNeverBeginsInSlowMotion)
{
    Duel duel;
    duel.m_enableSync = false;
    duel.m_currentFrame = 1800;
    TimeScaler::StartScale(0.1f, 2);
    const RoutineHandle wait =
        SceneObject::Create("")->Add<Host>()->StartRoutine(Ombrine::Tools::WaitForRealSeconds(2));
    Application::Step(1);
    duel.m_enableSync = true;
    duel.m_currentFrame = 1;
    TimeScaler::Update();
    EXPECT_EQ(Time::timeScale(), 1);
    EXPECT_TRUE(wait.IsRunning());
    Application::Step(1);
    EXPECT_FALSE(wait.IsRunning());
}

TEST(WaitForRealSeconds, LastsSoManyFrames)
{
    struct Case {
        const char* what;
        bool isDuel;
        float seconds;
        int32_t frames;
    };

    const Case cases[] = {
        {"nothing to wait for", false, -1, 0},
        {"by the clock", false, 0.5f, 30},
        {"by the duel's frames, and one more", true, 0.5f, 16},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Application::Reset();
        Duel duel;
        duel.m_enableSync = c.isDuel;
        Time::SetTimeScale(0);
        const Ref<Host> host = SceneObject::Create("")->Add<Host>();
        const RoutineHandle wait = host->StartRoutine(Ombrine::Tools::WaitForRealSeconds(c.seconds));
        int32_t frames = 0;
        for (; wait.IsRunning() && frames < 100; ++frames) {
            ++duel.m_currentFrame;
            Application::Step();
        }
        EXPECT_EQ(frames, c.frames);
    }
}

TEST(WaitForRealSeconds, EndsWithTheDuel)
{
    Duel duel;
    const RoutineHandle wait =
        SceneObject::Create("")->Add<Host>()->StartRoutine(Ombrine::Tools::WaitForRealSeconds(100));
    Application::Step();
    EXPECT_TRUE(wait.IsRunning());
    duel.m_enableSync = false;
    Application::Step();
    EXPECT_FALSE(wait.IsRunning());
}

TEST(TimerActiveFalse, SwitchesItsObjectOffEachTime)
{
    for (const bool isUnscaled : {false, true}) {
        SCOPED_TRACE(isUnscaled);
        Application::Reset();
        Time::SetTimeScale(0.5f);
        const Ref<TimerActiveFalse> timer = SceneObject::Create("")->Add<TimerActiveFalse>();
        timer->time = 0.25f;
        timer->m_useUnscaledTime = isUnscaled;
        for (int32_t round = 0; round < 2; ++round) {
            timer->object->SetActive(true);
            Application::Step(0.25);
            EXPECT_EQ(timer->object->IsActive(), !isUnscaled);
            Application::Step(0.25);
            EXPECT_FALSE(timer->object->IsActive());
        }
    }
}

TEST(TimeScaleCurve, NeverLeavesTimeBent)
{
    const Ref<TimeScaleCurveForAnimation> bend = SceneObject::Create("")->Add<TimeScaleCurveForAnimation>();
    bend->curve.keys = {{0, 0}, {0.5f, 0}};
    bend->StartTimeScale();
    for (int32_t frame = 0; frame < 3; ++frame)
        Application::Step(0.25);
    EXPECT_EQ(Time::timeScale(), 1); // it stopped time altogether

    bend->StartTimeScale();
    Application::Step(0.25);
    EXPECT_EQ(Time::timeScale(), 0);
    bend->object->SetActive(false);
    EXPECT_EQ(Time::timeScale(), 1);

    // In a round, each client would bend other frames of the fight.
    Duel duel;
    bend->object->SetActive(true);
    bend->StartTimeScale();
    Application::Step(0.25);
    EXPECT_EQ(Time::timeScale(), 1);
}

TEST(TimeScaleCurve, BendsTimeUntilItsLastKey)
{
    const Ref<TimeScaleCurveForAnimation> bend = SceneObject::Create("")->Add<TimeScaleCurveForAnimation>();
    bend->curve.keys = {{0, 0.5f}, {0.5f, 0.5f}};
    bend->object->Call("StartTimeScale");
    Application::Step(0.25);
    EXPECT_FLOAT_EQ(Time::timeScale(), 0.5f);
    Application::Step(0.25); // of which half passes
    EXPECT_FLOAT_EQ(Time::timeScale(), 0.5f);
    Application::Step(0.25);
    EXPECT_FLOAT_EQ(Time::timeScale(), 1);
}
