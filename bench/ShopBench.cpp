#include "app/ui/UIManager.h"
#include "bench/LobbySession.h"
#include "core/ids/views.h"
#include "economy/shop/ShopManager.h"
#include "net/NetworkManager.h"
#include "net/web/NetworkManagerWEB.h"

#include <ctime>

#include <benchmark/benchmark.h>

namespace {
double ThreadMilliseconds()
{
    timespec now;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return double(now.tv_sec) * 1e3 + double(now.tv_nsec) / 1e6;
}

// Returns the main thread's work from the wish to shop until the goods show, and goes back to the lobby. The frames in
// which it only waits for replies and transitions are counted too.
double VisitShop(bots::Player& player)
{
    const double start = ThreadMilliseconds();
    ShopManager::Instance()->OpenShopView(0);
    player.WaitFor(eUIType::V_Shop_canvas);
    player.WaitForText("550 Diamonds");
    const double spent = ThreadMilliseconds() - start;

    // The back key is ignored while a call is under way.
    player.WaitUntil("the shop's calls", [] { return NetworkManager::WEB()->IsIdle(); });
    player.Back();
    player.WaitFor(eUIType::V_Lobby_canvas);
    player.WaitUntil("the lobby's calls", [] { return NetworkManager::WEB()->IsIdle(); });
    return spent;
}

// Opens the shop from the lobby, without drawing. The counter is the first visit, the time that of a later one.
void OpenShop(benchmark::State& state)
{
    LobbySession session;
    bots::Player& player = session.player;

    state.counters["first_ms"] = VisitShop(player);
    for (auto _ : state)
        state.SetIterationTime(VisitShop(player) / 1e3);
}
} // namespace

BENCHMARK(OpenShop)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(10);
