#include "app/ui/UIManager.h"
#include "bench/Allocations.h"
#include "core/ids/lobby.h"
#include "core/ids/views.h"
#include "lobby/events/EventPageController.h"
#include "peers/Player.h"
#include "peers/StartTour.h"
#include "peers/World.h"
#include "startup/FirstScene.h"
#include "tests/support/InstalledContent.h"

#include <chrono>

#include <benchmark/benchmark.h>

// The event popup opens on the attendance page, with its first frame. "first_ms" is the first opening, which also loads
// the templates; "resting_allocations" counts ten frames of the pass page with its countdowns.
static void OpenEventPopup(benchmark::State& state)
{
    const TestFolder folder;
    peers::World world({.built = &TestContent()});
    Application::Start({.content = TestApplicationFolder(), .data = folder.path, .headless = true});
    world.StartHost();
    OpenFirstScene();
    peers::Player player;
    peers::PlayToTitle(player);
    peers::EnterLobby(player);
    player.WaitForText("Events");

    const auto openAndClose = [] {
        EventPageController::Open({}, EventPageType::Attendance, 0);
        do
            Application::Step();
        while (!peers::Player::IsOpen(eUIType::P_EventPage_canvas));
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
    Application::Reset();
}

BENCHMARK(OpenEventPopup)->Unit(benchmark::kMillisecond)->Iterations(50);
