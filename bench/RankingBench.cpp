#include "app/scenes/SceneManager.h"
#include "app/ui/UIManager.h"
#include "bench/LobbySession.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "engine/system/Settings.h"
#include "lobby/ranking/UIPage_UserRanking.h"
#include "lobby/ranking/UIView_Ranking.h"

#include <benchmark/benchmark.h>

// The ranking is filled with 1,000 players. The time includes a copy of their list.
static void FillRanking(benchmark::State& state)
{
    LobbySession session;
    bots::Player& player = session.player;
    Settings::Set("RankingWebviewOneshot", 1);
    SceneManager::ChangeCurrentScene(SceneType::Lobby_Ranking);
    player.WaitForText("Your rank");

    std::vector<GameData::RankingData> players;
    for (int32_t rank = 1; rank <= 1000; ++rank)
        players.emplace_back(RankingInfo{.rankNo = rank, .nickName = "Rival", .accountTitleIndex = 1});
    const auto view = UIManager::Instance->FindComponent<UIView_Ranking>(eUIType::V_Ranking_canvas);
    for (auto _ : state)
        view->m_pageUserRanking->SetUserRankingList(players, nullptr);
}

BENCHMARK(FillRanking)->Unit(benchmark::kMicrosecond)->Iterations(200);
