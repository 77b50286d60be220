#include "engine/math/Random.h"
#include "engine/scene/World.h"
#include "engine/system/Clock.h"
#include "tests/engine/Teller.h"

#include <gtest/gtest.h>

namespace {
struct Runner : Component {
    void OnFixedStep() override { Tell("step"); }

    void OnFrame() override { Tell("frame"); }

    void OnLateFrame() override { Tell("late"); }

    Routine Each(std::string name, Wait (*wait)())
    {
        for (;;) {
            co_await wait();
            Tell(name);
        }
    }
};

template <int32_t Order>
struct Ordered : Component {
    static constexpr int32_t StepOrder = Order;

    void OnFixedStep() override { Tell(fmt::format("{}", Order)); }
};
} // namespace

TEST(FrameOrder, OneFrame)
{
    const Ref<Runner> runner = SceneObject::Create("")->Add<Runner>();
    runner->StartRoutine(runner->Each("end", EndOfFrame));
    runner->StartRoutine(runner->Each("next", NextFrame));
    runner->After(0, [] { Tell("call"); }, 1.0 / 60);
    World::Post([] {
        Tell("posted");
        World::Post([] { Tell("posted in the call"); });
    });
    Application::Step();
    EXPECT_EQ(Told(), "posted step frame next call late end");
    Application::Step();
    EXPECT_EQ(Told(), "posted in the call step frame next call late end");
}

TEST(FrameOrder, FixedStepsFollowUnscaledTime)
{
    struct Case {
        const char* what;
        float timeScale;
        std::vector<double> frames;
        const char* told;
    };

    const Case cases[] = {
        {"one for one", 1, {1 / 60.0, 1 / 60.0}, "step frame late step frame late"},
        {"two in a slow frame", 1, {1 / 30.0}, "step step frame late"},
        {"none in a fast one", 1, {1 / 120.0, 1 / 120.0}, "frame late step frame late"},
        {"time stands still", 0, {1 / 60.0}, "step frame late"},
        {"slow motion", 0.1f, {1 / 60.0}, "step frame late"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Application::Reset();
        Clock::SetTimeScale(c.timeScale);
        SceneObject::Create("")->Add<Runner>();
        for (double seconds : c.frames)
            Application::Step(seconds);
        EXPECT_EQ(Told(), c.told);
    }
}

TEST(FrameOrder, HalfAnHourOfFramesLosesNoStep)
{
    struct Counter : Component {
        int32_t steps = 0;
        float delta = 0, unscaled = 0;

        void OnFixedStep() override
        {
            ++steps;
            delta = Clock::Delta();
            unscaled = Clock::UnscaledDelta();
        }
    };

    Application::Reset();
    Clock::SetFixedDelta(1.0f / 60);
    Clock::SetTimeScale(0.5f);
    const Ref<Counter> counter = SceneObject::Create("")->Add<Counter>();
    for (int32_t frame = 1; frame <= 100'000; ++frame) {
        Application::Step();
        ASSERT_EQ(counter->steps, frame);
    }
    EXPECT_FLOAT_EQ(counter->delta, 0.5f / 60);
    EXPECT_FLOAT_EQ(counter->unscaled, 1.0f / 60);
    EXPECT_NEAR(Clock::RealTime(), 100'000 / 60.0, 1e-6);
    EXPECT_NEAR(Clock::Time(), 100'000 / 120.0, 1e-6);
}

// Each frame of a display comes up to two milliseconds early or late. The display and the clock part by a step in 17 s.
TEST(FrameOrder, ADisplayOfNearlySixtyFramesShowsNearlyEachStepOnce)
{
    struct Counter : Component {
        int32_t steps = 0;

        void OnFixedStep() override { ++steps; }
    };

    for (const int32_t stepsInFrame : {1, 2}) {
        SCOPED_TRACE(stepsInFrame);
        Application::Reset();
        Random dice;
        dice.Seed(1);
        const Ref<Counter> counter = SceneObject::Create("")->Add<Counter>();
        int32_t unevenFrames = 0;
        double lateness = 0;
        for (double time = 0; time < 60; time += stepsInFrame / 59.94) {
            const double before = std::exchange(lateness, dice.Range(0.0f, 0.004f));
            counter->steps = 0;
            Application::Step(stepsInFrame / 59.94 + lateness - before);
            unevenFrames += counter->steps != stepsInFrame;
        }
        EXPECT_LE(unevenFrames, 4);
    }
}

TEST(FrameOrder, LowStepOrderGoesFirst)
{
    SceneObject* object = SceneObject::Create("");
    object->Add<Runner>();
    object->Add<Ordered<5>>();
    object->Add<Ordered<-10>>();
    SceneObject* late = SceneObject::Create("");
    late->Add<Ordered<-20>>();
    Application::Step();
    EXPECT_EQ(Told(), "-20 -10 step 5 frame late");
    object->SetActive(false);
    object->SetActive(true);
    SceneObject::Create("")->Add<Ordered<-11>>();
    Application::Step();
    EXPECT_EQ(Told(), "-20 -11 -10 step 5 frame late");
}

namespace {
struct Listener : Component {
    void OnMessage(const std::string& text)
    {
        Tell(object->name + ":" + text);
        if (text == "go")
            Destroy(this);
    }
    FIELDS_OF(Listener, Component)
    METHODS(Listener, OnMessage)
};

REGISTER(Listener);
} // namespace

TEST(FrameOrder, MessagesReachTheFirstActiveObjectOfAName)
{
    SceneObject* off = SceneObject::Create("radio");
    off->Add<Listener>();
    off->SetActive(false);
    SceneObject::Create("radio")->Add<Listener>();
    SceneObject::Create("radio")->Add<Listener>();
    for (const char* object : {"radio", "nobody", "radio"})
        World::PostToObject(object, "OnMessage", "hello");
    World::PostToObject("radio", "OnNothing", "hello");
    EXPECT_EQ(Told(), "");
    Application::Step();
    EXPECT_EQ(Told(), "radio:hello radio:hello");

    off->Add<Listener>();
    off->Call("OnMessage", std::string("go")); // each hears it, although the first one goes
    EXPECT_EQ(Told(), "radio:go radio:go");
}
