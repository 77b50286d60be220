#include "app/ui/PopupBase.h"
#include "app/ui/UIManager.h"
#include "bench/LobbySession.h"
#include "core/ids/views.h"
#include "data/model/equipment/ControllerItemData.h"
#include "economy/controllers/ControllerItemAddStatModel.h"
#include "economy/controllers/ControllerItemManager.h"
#include "economy/controllers/SceneLobby_ControllerItemInfo.h"
#include "economy/controllers/UIView_ControllerItemInfo.h"
#include "servers/web/Account.h"
#include "servers/web/WebApi.h"

#include <benchmark/benchmark.h>

// Opens and fills the loaded view of one controller, and runs its first frame.
static void ReopenControllerDetails(benchmark::State& state)
{
    LobbySession session;
    bots::Player& player = session.player;
    const ControllerItem owned = session.backend.Web().AccountOf("P00001").controllers.at(0);
    ControllerItemManager::Instance()->AddControllerItemData(std::make_shared<GameData::ControllerItemData>(owned));
    SceneLobby_ControllerItemInfo::Open(owned.assetId);
    player.WaitFor(eUIType::V_ControllerItemInfo_canvas);

    for (auto _ : state) {
        UIManager::Instance->CloseCurrentUI();
        const Ref<UIView_ControllerItemInfo> view = OpenView<UIView_ControllerItemInfo>();
        view->SetData(ControllerItemManager::Instance()->GetControllerItemData(owned.assetId));
        view->UpdateStatPoint(ControllerItemAddStatModel(4));
        Application::Step();
    }
}

BENCHMARK(ReopenControllerDetails)->Unit(benchmark::kMicrosecond)->Iterations(200);
