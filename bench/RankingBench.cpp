#include "app/scenes/SceneManager.h"
#include "app/ui/UIManager.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "engine/system/Settings.h"
#include "lobby/ranking/UIPage_UserRanking.h"
#include "lobby/ranking/UIView_Ranking.h"
#include "net/NetworkManager.h"
#include "net/web/NetworkManagerWEB.h"
#include "peers/Player.h"
#include "peers/StartTour.h"
#include "peers/World.h"
#include "startup/FirstScene.h"
#include "tests/support/InstalledContent.h"

#include <benchmark/benchmark.h>

// The ranking is filled with 1,000 players. The time includes a copy of their list.
static void FillRanking(benchmark::State& state)
{
    const TestFolder folder;
    peers::World world({.built = &TestContent()});
    Application::Start({.content = TestApplicationFolder(), .data = folder.path, .headless = true});
    world.StartHost();
    OpenFirstScene();
    peers::Player player;
    peers::PlayToTitle(player);
    peers::EnterLobby(player);
    player.WaitUntil("the lobby's calls", [] { return NetworkManager::WEB()->IsIdle(); });
    Settings::Set("RankingWebviewOneshot", 1);
    SceneManager::ChangeCurrentScene(SceneType::Lobby_Ranking);
    player.WaitForText("Your rank");

    std::vector<GameData::RankingData> players;
    for (int32_t rank = 1; rank <= 1000; ++rank)
        players.emplace_back(RankingInfo{.rankNo = rank, .nickName = "Rival", .accountTitleIndex = 1});
    const auto view = UIManager::Instance->FindComponent<UIView_Ranking>(eUIType::V_Ranking_canvas);
    for (auto _ : state)
        view->m_pageUserRanking->SetUserRankingList(players, nullptr);
    Application::Reset();
}

BENCHMARK(FillRanking)->Unit(benchmark::kMicrosecond)->Iterations(200);
