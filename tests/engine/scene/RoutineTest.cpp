#include "engine/scene/World.h"
#include "engine/system/Clock.h"
#include "tests/engine/Teller.h"

#include <gtest/gtest.h>

namespace {
// Tells when the routine's locals go.
struct Local {
    const char* name;

    ~Local() { Tell(name); }
};

struct Worker : Component {
    // What a screen does at the end of its wait, however it ends.
    struct Busy {
        Ref<Worker> worker;

        ~Busy() { Tell(worker ? "free " + worker->object->name : "lost"); }
    };

    Routine WaitBusy()
    {
        const Busy busy{this};
        co_await Seconds(1);
    }

    Routine Count(int32_t frames, std::string name)
    {
        const Local local{"gone"};
        for (int32_t i = 0; i < frames; ++i) {
            Tell(fmt::format("{}{}", name, i));
            co_await NextFrame();
        }
        Tell("end");
    }

    Routine Short()
    {
        Tell("short");
        co_return;
    }

    Routine Fail()
    {
        co_await NextFrame();
        throw std::runtime_error("on purpose");
    }

    Routine Outer(Ref<Worker> other)
    {
        const Local local{"outer gone"};
        co_await Short();
        co_await other->Count(2, "inner");
        Tell("after inner");
        co_await NextFrame();
        Tell("outer end");
    }

    Routine Careful()
    {
        try {
            co_await Fail();
        } catch (const std::runtime_error&) {
            Tell("caught");
        }
    }

    Routine Careless()
    {
        const Local local{"careless gone"};
        co_await Fail();
        Tell("never");
    }

    Routine Share()
    {
        try {
            co_await shared;
            Tell("shared");
        } catch (const std::logic_error&) {
            Tell("refused");
        }
    }

    Routine StopsItself()
    {
        const Local local{"gone"};
        StopRoutines();
        Tell("still here");
        co_await NextFrame();
        Tell("never");
    }

    Routine EndsItself()
    {
        const Local local{"gone"};
        DestroyNow(this);
        Tell("still here");
        co_await NextFrame();
        Tell("never");
    }

    Routine StopsInCondition()
    {
        const Local local{"gone"};
        co_await Until([&] {
            StopRoutines();
            return local.name != nullptr;
        });
        Tell("never");
    }

    Routine WaitFor(std::shared_ptr<Operation> operation)
    {
        bool asked = false;
        co_await Until([&] { return std::exchange(asked, true); });
        Tell("asked twice");
        co_await Until(operation);
        Tell("done");
        co_await Until(std::shared_ptr<Operation>());
        Tell("null is done");
        try {
            co_await Until([]() -> bool { throw std::runtime_error("on purpose"); });
        } catch (const std::runtime_error&) {
            Tell("caught");
        }
    }

    RoutineHandle handle;
    Routine shared;
};

Ref<Worker> MakeWorker()
{
    return SceneObject::Create("worker")->Add<Worker>();
}

void Steps(int32_t count)
{
    for (; count > 0; --count) {
        Tell("|");
        Application::Step();
    }
}
} // namespace

TEST(Routine, StartsWaitsAndEnds)
{
    struct Case {
        const char* what;
        void (*run)(Worker& worker);
        const char* told;
    };

    const Case cases[] = {
        {"runs to its first wait inside the call", [](Worker& w) { w.StartRoutine(w.Count(2, "")); },
         "0 | 1 | end gone |"},
        {"on an inactive object it does nothing",
         [](Worker& w) {
             w.object->SetActive(false);
             w.StartRoutine(w.Short());
         },
         "| | |"},
        {"on a disabled component it runs",
         [](Worker& w) {
             w.SetEnabled(false);
             w.StartRoutine(w.Short());
         },
         "short | | |"},
        {"ends with its object switched off",
         [](Worker& w) {
             w.StartRoutine(w.Count(2, ""));
             w.object->SetActive(false);
             w.object->SetActive(true);
         },
         "0 gone | | |"},
        {"goes on while its component is off",
         [](Worker& w) {
             w.StartRoutine(w.Count(1, ""));
             w.SetEnabled(false);
         },
         "0 | end gone | |"},
        {"ends by its handle",
         [](Worker& w) {
             RoutineHandle handle = w.StartRoutine(w.Count(2, ""));
             Tell(handle.IsRunning() ? "runs" : "ended");
             handle.Stop();
             handle.Stop();
             Tell(handle.IsRunning() ? "runs" : "ended");
         },
         "0 runs gone ended | | |"},
        {"ends with its component",
         [](Worker& w) {
             w.StartRoutine(w.Count(2, ""));
             Destroy(&w);
         },
         "0 gone | | |"},
        {"stops itself: runs on to its next wait", [](Worker& w) { w.StartRoutine(w.StopsItself()); },
         "still here gone | | |"},
        {"stops itself in a condition", [](Worker& w) { w.StartRoutine(w.StopsInCondition()); }, "| gone | |"},
        {"ends its component: runs on to its next wait", [](Worker& w) { w.StartRoutine(w.EndsItself()); },
         "still here gone | | |"},
        {"awaits others", [](Worker& w) { w.StartRoutine(w.Outer(&w)); },
         "short inner0 | inner1 | end gone after inner | outer end outer gone"},
        {"goes on when the awaited one's component is gone",
         [](Worker& w) {
             const Ref<Worker> other = MakeWorker();
             w.StartRoutine(w.Outer(other));
             Destroy(other);
         },
         "short inner0 gone | after inner | outer end outer gone |"},
        {"ends with the component whose member function it is",
         [](Worker& w) {
             const Ref<Worker> other = MakeWorker();
             w.StartRoutine(other->Count(3, ""));
             Destroy(other);
         },
         "0 gone | | |"},
        {"its locals go while its component can still be used",
         [](Worker& w) {
             w.StartRoutine(w.WaitBusy());
             DestroyNow(w.object);
             const Ref<Worker> other = MakeWorker();
             other->StartRoutine(other->WaitBusy());
             Destroy(other);
         },
         "free worker free worker | | |"},
        {"does not begin when that component has gone",
         [](Worker& w) {
             const Ref<Worker> other = MakeWorker();
             Routine count = other->Count(3, "");
             Destroy(other);
             w.StartRoutine(std::move(count));
         },
         "| | |"},
        {"awaited by two at once: an error for the second",
         [](Worker& w) {
             w.shared = w.Count(2, "");
             w.StartRoutine(w.Share());
             w.StartRoutine(w.Share());
         },
         "0 refused | 1 | end gone shared |"},
        {"all locals go, those of awaited ones first", [](Worker& w) { w.StartRoutine(w.Outer(&w)).Stop(); },
         "short inner0 gone outer gone | | |"},
        {"an error reaches the awaiting one", [](Worker& w) { w.StartRoutine(w.Careful()); }, "| caught | |"},
        {"an error ends only its routine",
         [](Worker& w) {
             w.StartRoutine(w.Careless());
             w.StartRoutine(w.Count(1, ""));
         },
         "0 | careless gone end gone | |"},
        {"waits for conditions",
         [](Worker& w) {
             auto operation = std::make_shared<Operation>();
             w.After(0, [operation] { operation->done = true; });
             w.StartRoutine(w.WaitFor(operation));
         },
         "| | asked twice | done"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Application::Reset();
        const Ref<Worker> worker = MakeWorker();
        c.run(*worker);
        Steps(3);
        EXPECT_EQ(Told(), c.told);
        Application::Reset();
        Told();
    }
}

namespace {
struct Sleeper : Component {
    Routine Wait(engine::Wait (*wait)(double), double seconds)
    {
        co_await wait(seconds);
        Tell(fmt::format("{}", Clock::FrameCount()));
    }
};
} // namespace

// Sixty frames of 1/60 s are one second, whatever the sums of floating-point numbers say.
TEST(Routine, WaitsEndInTheirFrame)
{
    struct Case {
        const char* what;
        Wait (*wait)(double);
        double seconds;
        float timeScale;
        const char* frame;
    };

    const Case cases[] = {
        {"a second", Seconds, 1, 1, "60"},
        {"a second of half speed", Seconds, 1, 0.5f, "120"},
        {"a second that never passes", Seconds, 1, 0, ""},
        {"a real second", RealSeconds, 1, 0, "60"},
        {"a moment", Seconds, 0.001, 1, "1"},
        {"no time", Seconds, 0, 1, "0"},
        {"less than no time", RealSeconds, -1, 1, "0"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Application::Reset();
        Clock::SetTimeScale(c.timeScale);
        const Ref<Sleeper> sleeper = SceneObject::Create("")->Add<Sleeper>();
        sleeper->StartRoutine(sleeper->Wait(c.wait, c.seconds));
        for (int32_t i = 0; i < 130; ++i)
            Application::Step();
        EXPECT_EQ(Told(), c.frame);
    }
}

TEST(Routine, DelayedCalls)
{
    struct Case {
        const char* what;
        void (*run)(Worker& worker);
        const char* told;
    };

    const Case cases[] = {
        {"never inside the call", [](Worker& w) { w.After(0, [] { Tell("now"); }); }, "| now | |"},
        {"again and again", [](Worker& w) { w.After(1.0 / 60, [] { Tell("now"); }, 1.0 / 60); }, "| now | now | now"},
        {"until it stops itself",
         [](Worker& w) {
             w.handle = w.After(
                 0,
                 [&w, text = std::string("a text that lies on the heap")] {
                     w.handle.Stop();
                     Tell(text);
                 },
                 1.0 / 60);
         },
         "| a text that lies on the heap | |"},
        {"lives through switching off and stopped routines",
         [](Worker& w) {
             w.After(0, [] { Tell("now"); });
             w.StopRoutines();
             w.object->SetActive(false);
         },
         "| now | |"},
        {"ends with its component",
         [](Worker& w) {
             w.After(0, [] { Tell("never"); });
             Destroy(&w);
         },
         "| | |"},
        {"on a transform, ends with the object",
         [](Worker& w) {
             w.transform->After(0.03, [] { Tell("never"); });
             Destroy(w.object);
         },
         "| | |"},
        {"one that throws",
         [](Worker& w) {
             w.After(0, [] { throw std::runtime_error("on purpose"); });
             w.After(0, [] { Tell("now"); });
         },
         "| now | |"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Application::Reset();
        c.run(*MakeWorker());
        Steps(3);
        EXPECT_EQ(Told(), c.told);
    }
}
