#include "app/messages/MessageDispatcher.h"
#include "app/messages/TelegramCenter.h"
#include "app/scenes/SceneBase.h"
#include "app/scenes/SceneFactory.h"
#include "app/scenes/SceneManager.h"
#include "app/ui/UIManager.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "net/NetworkManager.h"
#include "tests/support/InstalledContent.h"

#include <gtest/gtest.h>

namespace {
// Writes down what the manager does with it.
struct TracedScene : SceneBase {
    TracedScene(std::string& trace, std::string name) : trace(trace), name(std::move(name)) {}

    void Enter(SceneParamPtr args) override
    {
        const auto* number = dynamic_cast<SceneValueParam<int32_t>*>(args.get());
        trace += "+" + name + (number ? std::to_string(number->value) : "") + " ";
        LoadManager::Instance()->AddLoadAssetScene("2.LobbyScene");
        StartLoading();
    }

    bool IsInGameScene() const override { return name == "battle"; }

    void Terminate() override { trace += "-" + name + " "; }

    void OnRelease() override { trace += "released "; }

    void EscapeEvent() override
    {
        if (IsInGameScene())
            trace += "paused ";
        else
            DefaultEscapeEvent(SceneType::Lobby);
    }

    void HandleMessage(const Telegram&) override { trace += "heard "; }

    std::string& trace;
    std::string name;
};

struct SceneStack : testing::Test, IHandleMessage {
    static constexpr SceneType Lobby = SceneType::Lobby;
    static constexpr SceneType Profile = SceneType::Lobby_Profile;
    static constexpr SceneType Ranking = SceneType::Lobby_Ranking;
    static constexpr SceneType Battle = SceneType::Lobby_SkillPreview;

    SceneStack()
    {
        StartWithInterface();
        const std::pair<SceneType, std::string> scenes[] = {
            {Lobby, "lobby"}, {Profile, "profile"}, {Ranking, "ranking"}, {Battle, "battle"}};
        for (const auto& scene : scenes) {
            realMakers.emplace_back(scene.first, SceneFactory::MakerOf(scene.first));
            SceneFactory::Register(scene.first,
                                   [this, scene] { return std::make_shared<TracedScene>(trace, scene.second); });
        }
        TelegramCenter::Instance()->AddObserver(this, TelegramMessage::Scene::OnInGameScene);
        TelegramCenter::Instance()->AddObserver(this, TelegramMessage::Scene::OnOutGameScene);
        Go(Lobby);
    }

    ~SceneStack() override
    {
        for (const auto& [type, maker] : realMakers)
            SceneFactory::Register(type, maker);
    }

    void HandleMessage(const Telegram& telegram) override
    {
        trace += telegram.message == TelegramMessage::Scene::OnInGameScene ? "in " : "out ";
    }

    static SceneParamPtr Number(int32_t value) { return std::make_shared<SceneValueParam<int32_t>>(value); }

    // Steps until the transition has ended, and returns what has happened since the last call.
    std::string Settle()
    {
        for (int32_t frame = 0; frame < 100 && SceneManager::IsEnteringScene(); ++frame)
            Application::Step();
        EXPECT_FALSE(SceneManager::IsEnteringScene());
        EXPECT_FALSE(UIManager::Instance->bShowLoadingScreen());
        return std::exchange(trace, "");
    }

    std::string Go(SceneType type, SceneParamPtr args = nullptr)
    {
        SceneManager::ChangeCurrentScene(type, true, LoadingTipType::None, args);
        return Settle();
    }

    std::string GoBack(SceneType fallback, SceneParamPtr args = nullptr)
    {
        SceneManager::ChangePreviousScene(fallback, true, LoadingTipType::None, args);
        return Settle();
    }

    std::string trace;
    std::vector<std::pair<SceneType, SceneFactory::Maker>> realMakers;
};

TEST_F(SceneStack, GoingBackEntersWithTheSavedArguments)
{
    EXPECT_EQ(Go(Lobby), "");
    EXPECT_EQ(Go(Profile, Number(1)), "-lobby released +profile1 ");
    Go(Ranking);
    EXPECT_EQ(SceneManager::ScenePath(), "27,9,4");
    EXPECT_TRUE(SceneManager::IsPreviousScene(Profile));
    EXPECT_EQ(GoBack(Lobby, Number(2)), "-ranking +profile1 ") << "the arguments are meant for another scene";
    Go(Ranking);
    EXPECT_EQ(GoBack(Profile, Number(2)), "-ranking +profile2 ");

    SceneManager::ProcessBackButton();
    EXPECT_EQ(Settle(), "-profile +lobby ");
    EXPECT_EQ(GoBack(Ranking), "-lobby released +ranking ") << "with nothing to go back to, the fallback is entered";
    EXPECT_EQ(SceneManager::ScenePath(), "27");
}

TEST_F(SceneStack, TheBackKeyDoesNotReachASceneThatIsStillToBeEntered)
{
    SceneManager::ChangeCurrentScene(Battle);
    SceneManager::ProcessBackButton();
    EXPECT_EQ(Settle(), "-lobby released in +battle ");

    SceneManager::ProcessBackButton();
    EXPECT_EQ(Settle(), "paused ");
}

TEST_F(SceneStack, ABattleIsAnnouncedAndGetsAFreshEngineScene)
{
    EXPECT_EQ(Go(Battle), "-lobby released in +battle ");
    EXPECT_EQ(World::ActiveScene(), "2.LobbyScene") << "although it was the active one before";

    SceneManager::ClearScene();
    SceneManager::UpdateCurrentScene(Battle, true, LoadingTipType::None, Number(2));
    EXPECT_EQ(Settle(), "-battle released in +battle2 ");
    EXPECT_EQ(SceneManager::escapeSceneType(), Lobby);
    EXPECT_EQ(Go(Lobby), "-battle released out +lobby ");
    EXPECT_EQ(Go(Profile), "-lobby released +profile ");
}

TEST_F(SceneStack, AChangeDuringATransitionOvertakesIt)
{
    SceneManager::ChangeCurrentScene(Battle, true, LoadingTipType::None, Number(1));
    SceneManager::ChangePreviousScene(Lobby);
    SceneManager::ChangeCurrentScene(Profile, true, LoadingTipType::None, Number(2));
    EXPECT_EQ(Settle(), "-lobby released in -battle released out +profile2 ");
    EXPECT_EQ(World::ActiveScene(), "2.LobbyScene");
}

TEST_F(SceneStack, ATypeWithoutASceneChangesNothing)
{
    EXPECT_THROW(SceneManager::ChangeCurrentScene(SceneType::Single_DuelMatch), std::runtime_error);
    EXPECT_EQ(Settle(), "");
    EXPECT_EQ(SceneManager::ScenePath(), "4");
}

TEST_F(SceneStack, AKickWaitsForTheEndOfTheBattle)
{
    Go(Battle);
    SceneManager::KickUser(/*kickImmediately=*/false, /*kickedAllUser=*/false);
    EXPECT_FALSE(NetworkManager::IsReceivedUserKick);
    EXPECT_FALSE(UIManager::Instance->IsOpenUI(eUIType::P_SystemPopup));
    Go(Lobby);
    for (int32_t frame = 0; frame < 10; ++frame)
        Application::Step();
    EXPECT_TRUE(UIManager::Instance->IsOpenUI(eUIType::P_SystemPopup));
}

struct ConsumingHandler : Component, IHandleMessage2 {
    bool HandleMessage(const Telegram& telegram) override { return telegram.dataBool; }
};

TEST_F(SceneStack, HandlersHearATelegramBeforeTheScene)
{
    const Ref<ConsumingHandler> handler = SceneObject::Create("Handler")->Add<ConsumingHandler>();
    SceneManager::currentScene()->AddHandler(handler);
    MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::UI::InitUI, true);
    EXPECT_EQ(trace, "");
    MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::UI::InitUI, false);
    EXPECT_EQ(trace, "heard ");

    Destroy(handler);
    Application::Step();
    MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::UI::InitUI, true);
    EXPECT_EQ(trace, "heard heard ");
}

TEST_F(SceneStack, TheArkCarriesObjectsOverOneLoad)
{
    const Ref<SceneObject> passenger = SceneObject::Create("Passenger");
    SceneManager::Embark(passenger.Get());
    Go(Battle);
    ASSERT_TRUE(passenger);
    SceneManager::DisembarkAll();
    Application::Step();
    EXPECT_TRUE(passenger);
    Go(Lobby);
    EXPECT_FALSE(passenger);
}
} // namespace
