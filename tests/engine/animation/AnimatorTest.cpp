#include "engine/animation/Animator.h"
#include "engine/assets/Assets.h"
#include "engine/base/Files.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/system/Application.h"
#include "tests/engine/Screen.h"
#include "tests/engine/TestFolder.h"

#include <gtest/gtest.h>

namespace {
// Writes down what a clip's events call.
struct ClipListener : Component {
    void OnHit(std::string text) { heard += text + " "; }

    std::string heard;
    float volume = 0;
    FIELDS_OF(ClipListener, Component, volume)
    METHODS(ClipListener, OnHit)
};

REGISTER(ClipListener);

AnimationClip* Clip(float length, bool loop, std::vector<AnimationClip::Track> tracks = {},
                    std::vector<AnimationClip::Event> events = {})
{
    auto* clip = new AnimationClip;
    clip->length = length;
    clip->loop = loop;
    clip->tracks = std::move(tracks);
    clip->events = std::move(events);
    return clip;
}

AnimationClip::Track Turn(std::string bone, float degrees)
{
    return {.object = bone, .keys = {{0, {}}, {1, {degrees, 0, 0}}}};
}

// A figure with two bones. Idle loops for 1 s, Hit takes 0.5 s and goes back to Idle; Run is a state without a clip.
struct Figure : testing::Test {
    void SetUp() override
    {
        Application::Reset();
        auto* controller = new AnimatorController;
        controller->layers = {
            {{{"Idle"}, {"Hit"}, {"Run", 0.5f}, {"Dodge"}},
             {{"any", "Dodge", "Dodge"}, {"Hit", "Idle", "end"}, {"Idle", "Run", "Run"}, {"Run", "Idle", "!Run"}}}};
        controller->parameters = {{"Run"}, {"Dodge", 0, true}};
        object = SceneObject::Create("Figure");
        spine = SceneObject::Create("Spine", object->transform)->transform;
        arm = SceneObject::Create("Arm", spine)->transform;
        arm->SetLocalPosition({0, 1, 0});
        listener = object->Add<ClipListener>();
        animator = object->Add<Animator>();
        animator->mode = Animator::Mode::ByHand;
        animator->SetController(controller);
        animator->SetClip("Idle", Clip(1, true, {Turn("Spine", 90)}));
        animator->SetClip(
            "Hit", Clip(0.5f, false,
                        {Turn("Arm", 40),
                         {.what = AnimationClip::Track::What::Position, .object = "Arm", .keys = {{0, {0, 1, 2}}}}}));
    }

    SceneObject* object = nullptr;
    Transform *spine = nullptr, *arm = nullptr;
    Ref<ClipListener> listener;
    Ref<Animator> animator;
};

TEST_F(Figure, StatesFollowPlayTimeAndParameters)
{
    struct Case {
        const char* what;
        std::function<void(Animator&)> act;
        std::string_view state;
        float time;
    };

    const Case cases[] = {
        {"starts with the first state", [](Animator&) {}, "Idle", 0},
        {"Play alone changes nothing yet", [](Animator& a) { a.Play("Hit"); }, "Idle", 0},
        {"a step of 0 makes it current", [](Animator& a) { a.Play("Hit", 0, 0.25f), a.Update(0); }, "Hit", 0.25f},
        {"a step after Play also moves it on", [](Animator& a) { a.Play("Hit"), a.Update(0.125f); }, "Hit", 0.25f},
        {"an unknown state is ignored", [](Animator& a) { a.Play("Fly"), a.Update(0.5f); }, "Idle", 0.5f},
        {"so is one on a layer that does not exist", [](Animator& a) { a.Play("Hit", 1), a.Update(0); }, "Idle", 0},
        {"a loop counts on", [](Animator& a) { a.Update(2.5f); }, "Idle", 2.5f},
        {"both speeds count, a state without a clip takes 1 s",
         [](Animator& a) { a.now.speed = 0.5f, a.Set("Run", 1), a.Update(0), a.Update(1); }, "Run", 0.25f},
        {"at its end a clip gives way", [](Animator& a) { a.Play("Hit"), a.Update(0.5f); }, "Idle", 0},
        {"thirty steps are half a second",
         [](Animator& a) {
             a.Play("Hit");
             for (int i = 0; i < 30; ++i)
                 a.Update(1 / 60.0f);
         },
         "Idle", 0},
        {"one transition an update",
         [](Animator& a) { a.Set("Run", 1), a.Update(0), a.Set("Dodge", 1), a.Set("Run", 0), a.Update(0); }, "Dodge",
         0},
        {"a trigger is used up", [](Animator& a) { a.Set("Dodge", 1), a.Update(0), a.Play("Idle"), a.Update(0); },
         "Idle", 0},
        {"a flag is not", [](Animator& a) { a.Set("Run", 1), a.Update(0), a.Play("Idle"), a.Update(0); }, "Run", 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        animator->Rebind();
        animator->now.speed = 1;
        c.act(*animator);
        EXPECT_EQ(animator->now.layers[0].state, Hash(c.state));
        EXPECT_FLOAT_EQ(animator->now.layers[0].time, c.time);
    }
}

TEST_F(Figure, EventsComeOncePerPass)
{
    const std::vector<AnimationClip::Event> events = {
        {0, "OnHit", "start"}, {0.5f, "OnHit", "half"}, {1, "OnHit", "end"}};

    struct Case {
        const char* what;
        bool loop;
        std::vector<float> steps;
        std::string heard;
    };

    const Case cases[] = {
        {"no time, no event", false, {0}, ""},
        {"up to a step's end, without what stands there", false, {0.5f}, "start "},
        {"which comes with the next one", false, {0.5f, 0.25f}, "start half "},
        {"the very end counts", false, {1}, "start half end "},
        {"and is over then", false, {1, 1, 1}, "start half end "},
        {"every round of a loop", true, {0.75f, 1.5f}, "start half end start half end start "},
        {"a round that ends with a step", true, {1, 0.25f}, "start half end start "},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        animator->SetClip("Dodge", Clip(1, c.loop, {}, events));
        animator->Play("Dodge");
        animator->Update(0);
        listener->heard.clear();
        for (float step : c.steps)
            animator->Update(step);
        EXPECT_EQ(listener->heard, c.heard);
    }
}

struct Poses {
    Quat spine, arm;
    Vec3 shoulder;
    FIELDS(Poses, spine, arm, shoulder)
};

// Whatever was played in between: a snapshot brings back every bone to the bit.
TEST_F(Figure, PoseFollowsFromTheSnapshotAlone)
{
    const auto poses = [&] { return Poses{spine->LocalRotation(), arm->LocalRotation(), arm->LocalPosition()}; };
    animator->Update(0.3f);
    const Animator::Snapshot before = animator->now;
    const Poses idle = poses();

    animator->SetClip("Idle", Clip(2, true, {Turn("Arm", 10)}));
    animator->Play("Hit");
    animator->Update(0.1f);
    EXPECT_EQ(arm->LocalPosition(), (Vec3{0, 1, 2}));
    EXPECT_EQ(spine->LocalRotation().x, 0) << "a bone that no current clip names stands as in its template";
    animator->Restore(before);
    EXPECT_EQ(Difference(poses(), idle), "");
    EXPECT_EQ(Difference(animator->now, before), "");
    EXPECT_EQ(listener->heard, "");
}

TEST_F(Figure, ClipsMoveNumbersOfComponents)
{
    animator->SetClip("Idle", Clip(1, false,
                                   {{.what = AnimationClip::Track::What::Number,
                                     .object = "Figure",
                                     .number = "ClipListener.volume",
                                     .keys = {{0, {2}}, {1, {4}}}}}));
    animator->Update(0.5f);
    EXPECT_FLOAT_EQ(listener->volume, 3);
    animator->Play("Hit");
    animator->Update(0);
    EXPECT_FLOAT_EQ(listener->volume, 3) << "it keeps its last value";
}

TEST_F(Figure, RunsByItsModeAndStartsOverWithItsObject)
{
    const auto time = [&] { return animator->now.layers[0].time; };
    animator->SetClip("Idle", nullptr);
    Application::Step(0.25);
    EXPECT_EQ(time(), 0) << "by hand";
    animator->mode = Animator::Mode::Frame;
    Application::Step(0.25);
    EXPECT_FLOAT_EQ(time(), 0.25f);
    animator->mode = Animator::Mode::FixedStep;
    Application::Step(0.25);
    EXPECT_NEAR(time(), 0.5f, 1e-5f);

    animator->SetEnabled(false);
    Application::Step(0.25);
    object->SetActive(false);
    object->SetActive(true);
    animator->SetEnabled(true);
    EXPECT_NEAR(time(), 0.5f, 1e-5f) << "switched off it keeps its place";
    object->SetActive(false);
    object->SetActive(true);
    EXPECT_EQ(time(), 0);
}

// Steps its animator itself in each fixed step.
struct Stepper : Component {
    void OnFixedStep() override { object->Get<Animator>()->Update(0.01f); }
};

TEST_F(Figure, IsNotAdvancedTwice)
{
    animator->SetClip("Idle", nullptr);
    animator->mode = Animator::Mode::FixedStep;
    object->Add<Stepper>();
    Application::Step(3.0 / 60);
    EXPECT_NEAR(animator->now.layers[0].time, 0.03f, 1e-5f);
}

// The rectangle, not the transform's own numbers, says where a UI object stands.
TEST(AnimatorOnScreen, LeavesAPanelWhereItsRectangleIs)
{
    const Ref<RectTransform> panel = AddAt<RectTransform>(AddCanvas()->transform, {100, 50, 10, 10}, "Panel");
    const Vec3 place = panel->transform->LocalPosition();
    const Ref<Animator> animator = panel->object->Add<Animator>();
    auto* controller = new AnimatorController;
    controller->layers = {{{{"Idle"}, {"Open"}}, {}}};
    animator->SetController(controller);
    animator->SetClip(
        "Open",
        Clip(1, false, {{.what = AnimationClip::Track::What::Position, .object = "Panel", .keys = {{0, {7, 0, 0}}}}}));
    animator->Update(0);
    EXPECT_EQ(panel->transform->LocalPosition(), place);
    animator->Play("Open");
    animator->Update(0);
    EXPECT_EQ(panel->transform->LocalPosition(), (Vec3{7, 0, 0}));
    animator->Rebind();
    EXPECT_EQ(panel->transform->LocalPosition(), place);
}

TEST(AnimatorFiles, GiveStatesClipsAndEvents)
{
    const TestFolder folder;
    const auto write = [&](const std::string& name, std::string_view text) {
        Files::Write(folder.path + "/resources/" + name + ".json", text);
    };
    write(
        "Control",
        R"({ "states": ["Idle", { "name": "Catch", "speed": 0.5 }], "parameters": { "Go": "trigger" }, "layers": [{ "states": ["Wink"] }],
                          "transitions": [{ "from": "any", "to": "Catch", "when": "Go" }, { "from": "Idle", "to": "Nowhere", "when": "end" }] })");
    write("Nod", R"({ "frames": 24, "keys": { "Head": [[0, 0, 0, 0], [12, 30, 0, 0]], "Head:position": [[0, 0, 0.5, 0]],
                      "Head:ClipListener.volume": [[0, 0], [24, 1.5]] },
                      "events": [{ "frame": 6, "call": "OnHit", "argument": "nod" }] })");
    write(
        "Both",
        R"({ "components": [{ "type": "ClipListener" }, { "type": "Animator", "mode": "ByHand", "controller": "@Control", "clips": { "Catch": "@Nod" } }],
                       "children": [{ "name": "Head", "components": [{ "type": "ClipListener" }] }] })");
    write("ClipsAlone", R"({ "components": [{ "type": "Animator", "clips": { "Open": "@Nod", "Close": "@Nod" } }] })");
    Application::Start({.content = folder.path, .headless = true});

    SceneObject* object = Instantiate(Resources::Load<SceneObject>("Both"));
    const Ref<Animator> animator = object->Get<Animator>();
    ASSERT_TRUE(animator);
    EXPECT_EQ(animator->LayerCount(), 2);
    EXPECT_EQ(animator->now.layers[1].state, Hash("Wink"));
    animator->Set("Go", 1);
    animator->Update(0);
    animator->Update(0.8f); // half of the clip
    const Transform* head = object->transform->Find("Head");
    EXPECT_EQ(head->LocalRotation().x, Quat::Euler(30, 0, 0).x);
    EXPECT_EQ(head->LocalPosition(), (Vec3{0, 0.5f, 0}));
    EXPECT_FLOAT_EQ(head->object->Get<ClipListener>()->volume, 0.75f);
    EXPECT_EQ(object->Get<ClipListener>()->heard, "nod ");

    const Ref<Animator> simple = Instantiate(Resources::Load<SceneObject>("ClipsAlone"))->Get<Animator>();
    EXPECT_EQ(simple->now.layers[0].state, Hash("Open"));
    simple->Play("Close");
    simple->Update(0);
    EXPECT_EQ(simple->CurrentClip()->name, "Nod");
}
} // namespace
