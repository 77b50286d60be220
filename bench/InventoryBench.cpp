#include "app/ui/ShortCutManager.h"
#include "bench/LobbySession.h"
#include "core/ids/shortcuts.h"
#include "core/ids/views.h"
#include "data/model/equipment/ControllerItemData.h"
#include "data/model/equipment/ControllerJewelData.h"
#include "economy/controllers/ControllerItemManager.h"
#include "economy/inventory/Controller_Inventory.h"
#include "economy/jewels/ControllerJewelManager.h"
#include "lobby/frame/SceneLobby_Screen.h"
#include "net/NetworkManager.h"
#include "net/web/NetworkManagerWEB.h"

#include <benchmark/benchmark.h>

// Repeats the assets until there are 2,000.
template <class Asset>
static std::vector<std::shared_ptr<Asset>> Hoard(const std::vector<std::shared_ptr<Asset>>& owned)
{
    std::vector<std::shared_ptr<Asset>> hoard;
    for (size_t i = 0; i < 2'000; ++i)
        hoard.push_back(std::make_shared<Asset>(*owned[i % owned.size()]));
    return hoard;
}

// Reads and filters 2,000 controllers and 2,000 jewels, shows the tab at the given position, and runs a frame.
static void ShowLargeInventory(benchmark::State& state)
{
    LobbySession session;
    bots::Player& player = session.player;
    ShortCutManager::ShortCut(ShortCutType::Inventory, static_cast<int32_t>(state.range(0)));
    player.WaitFor(eUIType::V_Inventory_canvas);
    player.WaitUntil("the inventory", [] { return NetworkManager::WEB()->IsIdle(); });

    ControllerItemManager& controllers = *ControllerItemManager::Instance();
    controllers.SetControllerItemDatas(Hoard(controllers.ControllerItemDatas()), /*checkLevelUp=*/false);
    ControllerJewelManager& jewels = *ControllerJewelManager::Instance();
    jewels.SetControllerJewelDatas(Hoard(jewels.ControllerJewelDatas()));

    Controller_Inventory& screen = *SceneLobby_Screen::Current<Controller_Inventory>();
    for (auto _ : state) {
        screen.ShowInventory();
        Application::Step();
    }
}

BENCHMARK(ShowLargeInventory)->Arg(0)->Arg(2)->Unit(benchmark::kMicrosecond)->Iterations(200);
