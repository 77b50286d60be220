#include "engine/animation/Timeline.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Application.h"

#include <gtest/gtest.h>

namespace {
std::string s_heard;

struct Shot : TimelineEvent {
    void Trigger() override { s_heard += object->name + "! "; }

    void Reverse() override { s_heard += object->name + "? "; }
};

struct Fade : TimelineAction {
    void Trigger() override { s_heard += "["; }

    void UpdateTime(float time, float) override { s_heard += fmt::format("{} ", time); }

    void SetTime(float time) override { s_heard += fmt::format("={} ", time); }

    void End() override { s_heard += "] "; }

    void ReverseEnd() override { s_heard += "<"; }

    void ReverseTrigger() override { s_heard += "> "; }
};

struct Pose : ActorEvent {
    void Trigger(SceneObject& actor) override { s_heard += actor.name + "! "; }

    void Reverse(SceneObject& actor) override { s_heard += actor.name + "? "; }
};

struct Cast : ActorTrack {
    std::vector<Ref<SceneObject>> Actors() override { return {SceneObject::Create("Ann"), SceneObject::Create("Bob")}; }
};

template <class T>
Ref<T> Place(std::string name, float time, Component* below)
{
    const Ref<T> item = SceneObject::Create(name, below->transform)->Add<T>();
    item->fireTime = time;
    return item;
}

TEST(Timeline, HappensInTheOrderOfTimeThereAndBack)
{
    struct Case {
        const char* what;
        std::vector<float> times;
        bool jumps;
        std::string heard;
    };

    const Case cases[] = {
        {"nothing happens before time leaves 0", {0}, false, ""},
        {"an event comes with its time", {1, 2, 3}, false, "start! ask! [0.5 "},
        {"an action runs, and ends with its last moment", {2, 3, 3.5f, 4}, false, "start! ask! [0.5 late! 1 ] "},
        {"one long step misses nothing", {9}, false, "start! ask! [late! ] last! "},
        {"and takes it back the other way round",
         {9, 0},
         false,
         "start! ask! [late! ] last! last? <late? > ask? start? "},
        {"back into an action", {9, 3}, false, "start! ask! [late! ] last! last? <late? 0.5 "},
        {"a jump sets the time inside", {3}, true, "start! ask! [=0.5 "},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Application::Reset();
        const Ref<Track> track = SceneObject::Create("Track")->Add<Track>();
        Place<Shot>("last", 8, track);
        Place<Shot>("ask", 2, track);
        Place<Fade>("fade", 2.5f, track)->duration = 1;
        Place<Shot>("late", 3.25f, track);
        Place<Shot>("start", 0, track);
        s_heard.clear();
        for (float time : c.times)
            c.jumps ? track->SetTime(time) : track->UpdateTrack(time, 1);
        EXPECT_EQ(s_heard, c.heard);
    }
}

TEST(Timeline, CutscenePlaysItsTracksToTheEnd)
{
    const Ref<Cutscene> cutscene = SceneObject::Create("Cutscene")->Add<Cutscene>();
    const Ref<TrackGroup> group = SceneObject::Create("Group", cutscene->transform)->Add<TrackGroup>();
    const Ref<Track> second = SceneObject::Create("Second", group->transform)->Add<Track>();
    const Ref<Cast> first = SceneObject::Create("First", group->transform)->Add<Cast>();
    second->ordinal = 2;
    Place<Shot>("shot", 0.5f, second);
    Place<Pose>("pose", 0.5f, first);
    cutscene->duration = 1;
    s_heard.clear();
    const Subscription finished = cutscene->finished.Subscribe([] { s_heard += "finished"; });

    cutscene->Play();
    Application::Step(0.25);
    group->Delay(0.25f);
    Application::Step(0.25);
    cutscene->Pause();
    Application::Step(0.25);
    EXPECT_EQ(s_heard, "");
    cutscene->Play();
    Application::Step(0.25);
    EXPECT_EQ(s_heard, "Ann! Bob! shot! ");
    Application::Step(0.25);
    EXPECT_EQ(s_heard, "Ann! Bob! shot! finished");
    EXPECT_EQ(cutscene->state, Cutscene::State::Inactive);
    EXPECT_EQ(cutscene->runningTime, 0);
}

struct Call : TimelineEvent {
    void Trigger() override { call(*Owner()); }

    std::function<void(Cutscene&)> call;
};

TEST(Timeline, EventsComeOnceWhoeverMovesTheCutscene)
{
    const auto play = [](Cutscene& cutscene, double seconds) {
        cutscene.Play();
        Application::Step(seconds);
    };

    struct Case {
        const char* what;
        std::function<void(Cutscene&)> item, act;
        std::string heard;
    };

    const Case cases[] = {
        {"an item stops it", [](Cutscene& c) { c.Stop(); },
         [&](Cutscene& c) { play(c, 0.75), play(c, 1), Application::Step(1); }, "one! "},
        {"an item jumps back", [](Cutscene& c) { c.SetRunningTime(0.25f); },
         [&](Cutscene& c) { play(c, 0.75), play(c, 1), play(c, 0.125); }, "one! one? "},
        {"it jumps before it plays", [](Cutscene&) {}, [&](Cutscene& c) { c.SetRunningTime(0.75f), play(c, 0.125); },
         "one! "},
        {"it is stopped while it is hidden", [](Cutscene&) {},
         [&](Cutscene& c) {
             play(c, 0.75), c.object->SetActive(false), c.Stop(), c.object->SetActive(true), play(c, 0.125);
         },
         "one! "},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Application::Reset();
        const Ref<Cutscene> cutscene = SceneObject::Create("Cutscene")->Add<Cutscene>();
        const Ref<TrackGroup> group = SceneObject::Create("Group", cutscene->transform)->Add<TrackGroup>();
        const Ref<Track> first = SceneObject::Create("First", group->transform)->Add<Track>();
        const Ref<Track> second = SceneObject::Create("Second", group->transform)->Add<Track>();
        Place<Call>("call", 1, first)->call = c.item;
        Place<Shot>("one", 0.5f, second);
        Place<Shot>("two", 1.5f, second);
        s_heard.clear();
        c.act(*cutscene);
        EXPECT_EQ(s_heard, c.heard);
    }
}
} // namespace
