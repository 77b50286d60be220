#include "app/ui/UIManager.h"
#include "bench/LobbySession.h"
#include "core/ids/shortcuts.h"
#include "core/ids/views.h"
#include "data/model/account/MyInfo.h"
#include "economy/fighters/CharacterCardManager.h"
#include "lobby/fighters/CharacterInfoShortcut.h"
#include "lobby/fighters/UIView_FighterInfo.h"

#include <benchmark/benchmark.h>

// Opening a fighter's information again, and one frame of it without drawing. The change of scene is left out.
static void ReopenFighterInfo(benchmark::State& state)
{
    LobbySession session;
    bots::Player& player = session.player;
    const auto card = MyInfo::CharacterCardManager()->GetCharacterCard(1);
    CharacterInfoShortcut::ChangeScene(card, ShortCutType::FighterStatus);
    player.WaitFor(eUIType::V_FighterInfo_canvas);

    const auto view = UIManager::Instance->FindComponent<UIView_FighterInfo>();
    for (auto _ : state) {
        view->SetActive(false);
        view->Initialize();
        view->OnChangedFighter(card);
        view->SetMasteryData();
        Application::Step();
    }
}

BENCHMARK(ReopenFighterInfo)->Unit(benchmark::kMillisecond)->Iterations(100);
