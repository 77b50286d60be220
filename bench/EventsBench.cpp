#include "app/ui/UIManager.h"
#include "bench/Allocations.h"
#include "bench/LobbySession.h"
#include "core/ids/lobby.h"
#include "core/ids/views.h"
#include "lobby/events/EventPageController.h"

#include <chrono>

#include <benchmark/benchmark.h>

// The event popup opens on the attendance page, with its first frame. "first_ms" is the first opening, which also loads
// the templates; "resting_allocations" counts ten frames of the pass page with its countdowns.
static void OpenEventPopup(benchmark::State& state)
{
    LobbySession session;
    bots::Player& player = session.player;

    const auto openAndClose = [] {
        EventPageController::Open({}, EventPageType::Attendance, 0);
        do
            Application::Step();
        while (!bots::Player::IsOpen(eUIType::P_EventPage_canvas));
        UIManager::Instance->SendEscapeKeyEvent();
    };
    const auto start = std::chrono::steady_clock::now();
    openAndClose();
    state.counters["first_ms"] =
        std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
    for (auto _ : state)
        openAndClose();

    EventPageController::Open({}, EventPageType::BattlePass, 0);
    player.WaitForText("This week");
    player.Wait(1);
    const int64_t allocations = AllocationCount();
    for (int32_t frame = 0; frame < 10; ++frame)
        Application::Step();
    state.counters["resting_allocations"] = double(AllocationCount() - allocations);
}

BENCHMARK(OpenEventPopup)->Unit(benchmark::kMillisecond)->Iterations(50);
