#include "app/startup/FirstScene.h"
#include "bench/Allocations.h"
#include "peers/Player.h"
#include "peers/StartTour.h"
#include "peers/World.h"
#include "tests/support/InstalledContent.h"

#include <benchmark/benchmark.h>

// One frame of the lobby while nobody touches it, without drawing.
static void RestingLobbyFrame(benchmark::State& state)
{
    const TestFolder folder;
    peers::World world({.built = &TestContent()});
    Application::Start({.content = TestApplicationFolder(), .data = folder.path, .headless = true});
    world.StartHost();
    OpenFirstScene();
    peers::Player player;
    peers::PlayToTitle(player);
    peers::EnterLobby(player);
    player.WaitForText("Season 1");
    player.Wait(1);

    const int64_t allocations = AllocationCount();
    for (auto _ : state)
        Application::Step();
    state.counters["allocations"] =
        benchmark::Counter(double(AllocationCount() - allocations), benchmark::Counter::kAvgIterations);
    Application::Reset();
}

BENCHMARK(RestingLobbyFrame)->Unit(benchmark::kMicrosecond)->Iterations(2000);
