#include "app/messages/TelegramCenter.h"
#include "battle/skillfx/cutscene/SimpleCutscene.h"
#include "engine/system/Application.h"
#include "engine/templates/Template.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace {
// Ten seconds, with skip points at 2 and 5, a pause at 7 in the layer "twin", and a ball that appears at 1 and rolls
// from x 0 to 8 in two seconds.
constexpr const char* RollingBall = R"({
  "components": [
    { "type": "SimpleCutscene", "duration": 10, "m_groupLoad": false, "m_board": "#Board",
      "m_layers": ["default", "twin"], "m_currentLayer": 1 }],
  "children": [
    { "name": "Board", "components": [{ "type": "SimpleCutsceneBoard", "m_preloadedSceneObjects": ["#Ball"] }] },
    { "name": "Ball" },
    { "name": "Group", "components": [{ "type": "SimpleObjectGroup" }], "children": [
      { "name": "Marks", "components": [
        { "type": "SimpleEmptyTrack" },
        { "type": "SimpleSkipItem", "fireTime": 2 },
        { "type": "SimpleSkipItem", "fireTime": 5 }] },
      { "name": "Twin", "components": [
        { "type": "SimpleEmptyTrack", "m_applyLayer": 2 },
        { "type": "SimplePause", "fireTime": 7 }] },
      { "name": "Roll", "components": [
        { "type": "SimpleObjectTrack", "m_preloadedTargetName": "Ball" },
        { "type": "EffectEnabler", "fireTime": 1 },
        { "type": "SimpleTweenPosition", "fireTime": 1, "m_duration": 2, "to": [8, 0, 0] }] }] }] })";

struct CutscenePlay : testing::Test, IHandleMessage {
    void SetUp() override
    {
        std::vector<std::string> problems;
        SceneObject* root = Instantiate(Template::Read(ParseJson(RollingBall), "RollingBall", &problems));
        ASSERT_EQ(problems, std::vector<std::string>{});
        cutscene = root->Get<SimpleCutscene>();
        ball = root->transform->Find("Ball");
        TelegramCenter::Instance()->AddObserver(this, TelegramMessage::SimpleCutscene::Finished);
        cutscene->Play();
        Application::Step();
    }

    void HandleMessage(const Telegram&) override { ++finishes; }

    static void Run(double seconds)
    {
        for (int32_t step = 0; step < std::lround(seconds * 8); ++step)
            Application::Step(0.125);
    }

    Ref<SimpleCutscene> cutscene;
    Ref<Transform> ball;
    int32_t finishes = 0;
};
} // namespace

TEST_F(CutscenePlay, RunsItsItemsAndAnnouncesItsEndOnce)
{
    EXPECT_FALSE(ball->object->IsActive());
    Run(2);
    EXPECT_TRUE(ball->object->IsActive());
    EXPECT_NEAR(ball->LocalPosition().x, 4, 0.6f);

    Run(9);
    EXPECT_EQ(finishes, 1);
    EXPECT_EQ(cutscene->state, Cutscene::State::Inactive);
    EXPECT_FALSE(ball->object->IsActive());
    EXPECT_EQ(ball->LocalPosition().x, 0);
}

TEST_F(CutscenePlay, EachSkipPointServesOnce)
{
    Run(3);
    cutscene->PartSkip();
    EXPECT_EQ(cutscene->runningTime, 5);
    cutscene->SetRunningTime(3);
    cutscene->PartSkip();
    EXPECT_EQ(cutscene->runningTime, 3);
}

TEST_F(CutscenePlay, ASkipBeforeTheFirstFrameCounts)
{
    SimpleCutscene* unplayed = Instantiate(cutscene->object)->Get<SimpleCutscene>();
    unplayed->PartSkip();
    Application::Step();
    EXPECT_EQ(unplayed->runningTime, 2);
}

TEST_F(CutscenePlay, JumpsLeaveATweenAtItsEndOrStart)
{
    cutscene->SetRunningTime(1.5f);
    EXPECT_EQ(ball->LocalPosition().x, 8);
    cutscene->SetRunningTime(0.5f);
    EXPECT_EQ(ball->LocalPosition().x, 0);
}

TEST_F(CutscenePlay, AChosenLayerPausesAndPlayResumes)
{
    cutscene->SetLayers({"twin"});
    Run(9);
    EXPECT_EQ(cutscene->state, Cutscene::State::Paused);
    EXPECT_EQ(cutscene->runningTime, 7);
    cutscene->Play();
    Run(4);
    EXPECT_EQ(finishes, 1);
}

TEST_F(CutscenePlay, CutscenesThatContainEachOtherListEveryGroupOnce)
{
    SimpleCutscene* other = Instantiate(cutscene->object)->Get<SimpleCutscene>();
    cutscene->SetChild(other);
    other->SetChild(cutscene);
    EXPECT_EQ(cutscene->TrackGroups().size(), 2u);
}
